#pragma once

// The levels of the leader and the troopers: what they have unlocked, what the next one costs, and its purchase. It
// never saves; whoever buys a level does.
//
// Loading adds the modifiers of all bought levels, so clear the stat modifiers first. The scene that makes the service
// shares it with analytics, and gives a run the troopers' states:
//
//     auto upgrades = std::make_shared<SquadUpgradeService>(
//         *Assets::Load<SquadUpgradeGlobalData>(SquadUpgradeGlobalData::ResourcePath), accounts, modifiers, analytics);
//     analytics.SetSquadUpgradeService(upgrades);
//     upgrades->FillTransitionData(transition);

#include <memory>
#include <vector>

#include "engine/base/Event.h"
#include "framework/service/IService.h"
#include "game/arena/troopers/SquadMemberUpgradeState.h"
#include "game/arena/troopers/SquadUpgradeData.h"

namespace Veskar::Game::Services::Analytics {
struct IGameEvents;
}
namespace Veskar::Mirel::Game {
class ActiveAccountService;
class GameAccount;
struct GameTransitionData;
}  // namespace Veskar::Mirel::Game

namespace Veskar::Mirel::Game::Squads::Upgrades {

struct SquadMember {
    const SquadMemberUpgradeData* Data = nullptr;
    std::shared_ptr<SquadMemberUpgradeState> State;
};

class SquadUpgradeService final : public Framework::Service::IService, public Referable {
public:
    /// There has to be an active account. Loads it, and applies its levels.
    SquadUpgradeService(const SquadUpgradeGlobalData& globalData, ActiveAccountService& accounts,
                        Stats::StatModifierSystem& statModifierSystem,
                        Veskar::Game::Services::Analytics::IGameEvents& events);

    /// Makes new states from the account that is active now, and serves that account until the next load.
    void LoadExistingUpgrades(bool applyUpgrades);

    const SquadUpgradeGlobalData& GetSquadUpgradeGlobalData() const { return _globalData; }
    /// In the order of the data, the leader and the locked included.
    const std::vector<SquadMember>& GetAllAvailableSquads() const { return _availableSquads; }
    /// All but the leader.
    std::vector<TrooperUpgrades> GetTrooperDataUpgrades() const;
    /// Writes what a run needs of the squad: the troopers' states, its largest size and the rate of its tokens.
    void FillTransitionData(GameTransitionData& transition) const;

    /// An absent condition is not met.
    bool IsUpgradeConditionMet(const ISquadUpgradeCondition* condition) const;
    bool HasUnlockedSquadMember(const SquadMemberUpgradeData& data) const;
    bool HasSquadReachedMaxLevel(const SquadMemberUpgradeData& data, const SquadMemberUpgradeState& state) const;
    /// Price and tokens of the next level.
    bool HasSquadLevelUpResources(const SquadMemberUpgradeData& data, const SquadMemberUpgradeState& state) const;
    /// There is a next level that gives something, it is within the player's means, and its condition is met.
    bool CanUpgradeSquadMember(const SquadMemberUpgradeData& data, const SquadMemberUpgradeState& state) const;

    /// `state` is the member's in `GetAllAvailableSquads`. A refusal warns, and changes nothing.
    [[nodiscard]] bool TryUpgradeSquadMember(const SquadMemberUpgradeData& data, SquadMemberUpgradeState& state);

private:
    bool IsListed(const SquadMemberUpgradeData& data, const SquadMemberUpgradeState& state) const;
    void PayForLevel(const SquadMemberUpgradeData& data, int level);
    void ApplySquadUpgrades(const IUpgradeProvider* provider, SquadMemberUpgradeState& state);
    void RefreshSquadsUnlockStatus();
    void OnCurrencyChanged(CurrencyType currency, std::int64_t quantity);

    const SquadUpgradeGlobalData& _globalData;
    ActiveAccountService& _accounts;
    Stats::StatModifierSystem& _statModifierSystem;
    Veskar::Game::Services::Analytics::IGameEvents& _events;

    std::shared_ptr<GameAccount> _account;  // shared, as analytics may still ask after a cloud save has replaced it
    Subscription _currencyChanges = Subscription::None;
    std::vector<SquadMember> _availableSquads;
};

}  // namespace Veskar::Mirel::Game::Squads::Upgrades

namespace Veskar::Mirel::Game {
using Squads::SquadUpgradeGlobalData;
using Squads::Upgrades::SquadUpgradeService;
}  // namespace Veskar::Mirel::Game
