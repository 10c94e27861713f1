/*
 * Turns the squad levels saved in the active account into live member states, and sells the next
 * level of a member. Loading pairs each member's data with a fresh state; the other methods read
 * those pairs. A purchase checks the state against that list, pays from the account's inventory,
 * applies the upgrade, and only then raises the level in the account and copies it to the state.
 * Between loads, the inventory's change event keeps the token counts in the states current, and
 * the unlock flags are worked out again after a load or a purchase.
 */
#include "game/progress/upgrades/SquadUpgradeService.h"

#include <algorithm>

#include "engine/base/Casts.h"
#include "engine/base/Format.h"
#include "framework/logging/LogUtils.h"
#include "game/economy/account/ActiveAccountService.h"
#include "game/economy/account/ArenaAccountProgression.h"
#include "game/economy/account/SquadUpgradeState.h"
#include "game/economy/events/GameEvents.h"
#include "game/economy/events/IGameEvents.h"
#include "game/progress/run/GameTransitionData.h"

namespace Veskar::Mirel::Game::Squads::Upgrades {
namespace {

namespace Analytics = Veskar::Game::Services::Analytics;
using Framework::Logging::LogUtils;

// A weapon provider counts only when its weapon is set; an ability or stat provider counts as it
// is, and a provider of another kind does not. Both the check before a purchase and the applying
// of a level rely on this one test.
bool IsUsable(const IUpgradeProvider* provider) {
    if (const auto* weapon = As<WeaponUpgradeProvider>(provider)) return weapon->Weapon != nullptr;
    return As<AbilityUpgradeProvider>(provider) || As<StatUpgradeProvider>(provider);
}

// Spent amounts are reported as negatives. The tokens fill one of two parameters and the other
// gets 0: 5 leader tokens give -5 and 0, while 5 of another currency give 0 and a text of the
// currency, a colon and -5.
Analytics::CurrencySpentTelemetry TelemetryOf(const SquadMemberUpgradeData& data, UpgradeAmount price,
                                              UpgradeAmount tokens) {
    using Telemetry = Analytics::CurrencySpentTelemetry;
    const bool areLeaderTokens = tokens.Currency == CurrencyType::LeaderToken;
    const JsonValue memberTokens = Format("{0}:{1}", tokens.Currency, -tokens.Amount);
    const JsonValue parameters = JsonValue::Object({
        {Telemetry::k_SquadLeaderTokensSpent, areLeaderTokens ? -tokens.Amount : 0},
        {Telemetry::k_SquadMemberTokensSpent, areLeaderTokens ? JsonValue(0) : memberTokens},
    });
    return Telemetry("squad_upgrade", price.Currency, -price.Amount, "upgraded: " + data.DisplayName, 1, parameters);
}

}  // namespace

SquadUpgradeService::SquadUpgradeService(const SquadUpgradeGlobalData& globalData, ActiveAccountService& accounts,
                                         Stats::StatModifierSystem& statModifierSystem, Analytics::IGameEvents& events)
    : _globalData(globalData), _accounts(accounts), _statModifierSystem(statModifierSystem), _events(events) {
    // No account is held yet, so this first load has no subscription to remove.
    LoadExistingUpgrades(true);
}

void SquadUpgradeService::LoadExistingUpgrades(bool applyUpgrades) {
    // The subscription belongs to the inventory of the account held so far, so it has to go before
    // _account is replaced. Otherwise a change in the old inventory would still overwrite token
    // counts in the states of the new one.
    if (_account) _account->Inventory.RemoveDelegate(_currencyChanges);
    _account = _accounts.ActiveAccount();
    _currencyChanges = _account->Inventory.AddDelegate(
        this,
        [this](CurrencyType currency, std::int64_t quantity, auto&&...) { OnCurrencyChanged(currency, quantity); });

    _availableSquads.clear();
    for (const SquadMemberUpgradeData* data : _globalData.SquadMemberUpgrades) {
        if (!data) continue;  // a broken reference, which the loader has reported

        // A new object for each load: whoever kept a state from an earlier load still holds it,
        // but IsListed no longer accepts it for a purchase.
        const auto state = std::make_shared<SquadMemberUpgradeState>();
        state->SquadId = data->SquadId;
        state->Level = _account->SquadUpgradeState.GetSquadIdLevelOrDefault(data->SquadId);
        state->TokenAmount = _account->Inventory.GetQuantity(data->GetTokenType());
        _availableSquads.push_back({data, state});

        // Without applyUpgrades the stat modifiers are left alone, and the new states also get no
        // abilities or weapon from their levels, since ApplySquadUpgrades is what sets these.
        if (!applyUpgrades) continue;
        for (const IUpgradeProvider* provider : data->GetAllUpgradesForLevel(state->Level))
            ApplySquadUpgrades(provider, *state);
    }
    // This waits until the list is complete, because a level condition may be met by a member that
    // comes later in the data.
    RefreshSquadsUnlockStatus();
}

std::vector<TrooperUpgrades> SquadUpgradeService::GetTrooperDataUpgrades() const {
    std::vector<TrooperUpgrades> troopers;
    // Members whose target is not trooper data, or whose trooper is not set, are left out, so an
    // index here need not match one in _availableSquads.
    for (const auto& [data, state] : _availableSquads) {
        const auto* target = As<TrooperDataUpgradeableTarget>(data->UpgradeTarget);
        if (target && target->TrooperData) troopers.push_back({target->TrooperData, state});
    }
    return troopers;
}

void SquadUpgradeService::FillTransitionData(GameTransitionData& transition) const {
    transition.SquadMemberUpgrades = GetTrooperDataUpgrades();
    transition.MaxSquadSize = _globalData.MaxSquadSize;
    transition.TokenRewardSeconds = _globalData.TokenRewardSeconds;
}

bool SquadUpgradeService::IsUpgradeConditionMet(const ISquadUpgradeCondition* condition) const {
    // One member that meets the level condition is enough. Each is offered with its own id and
    // level, and the condition decides whether that is the member it means.
    if (const auto* level = As<SquadMemberLevelCondition>(condition)) {
        return std::ranges::any_of(_availableSquads, [level](const SquadMember& member) {
            return level->IsConditionMet(member.State->SquadId, member.State->Level);
        });
    }
    if (const auto* arena = As<RequiredArenaIndexCondition>(condition))
        return arena->IsConditionMet(_account->ArenaAccountProgression.GetMaxUnlockedArena());
    // A condition of a kind not handled here counts as not met, so a new kind stays closed until
    // it gets its own branch.
    return As<NoCondition>(condition) != nullptr;
}

bool SquadUpgradeService::HasUnlockedSquadMember(const SquadMemberUpgradeData& data) const {
    return IsUpgradeConditionMet(data.UnlockCondition.get());
}

bool SquadUpgradeService::HasSquadReachedMaxLevel(const SquadMemberUpgradeData& data,
                                                  const SquadMemberUpgradeState& state) const {
    // A saved level above the data's maximum also counts as reached, as when levels have been
    // taken out of the data.
    return state.Level >= data.GetMaxLevel();
}

bool SquadUpgradeService::HasSquadLevelUpResources(const SquadMemberUpgradeData& data,
                                                   const SquadMemberUpgradeState& state) const {
    const UpgradeAmount price = data.GetUpgradeCostForLevel(state.Level + 1);
    const UpgradeAmount tokens = data.GetSquadTokenCostForLevel(state.Level + 1);
    const CurrencyInventory& inventory = _account->Inventory;
    // When both costs draw on one currency they must be covered together: a price of 100 and 50
    // tokens need 150, though 100 would pass two separate checks. The sum is widened to 64 bits
    // before the addition, so it cannot overflow an int.
    if (price.Currency == tokens.Currency)
        return inventory.GetQuantity(price.Currency) >= std::int64_t{price.Amount} + tokens.Amount;
    return inventory.GetQuantity(price.Currency) >= price.Amount &&
           inventory.GetQuantity(tokens.Currency) >= tokens.Amount;
}

bool SquadUpgradeService::CanUpgradeSquadMember(const SquadMemberUpgradeData& data,
                                                const SquadMemberUpgradeState& state) const {
    // This comes first because the checks below ask the data for level + 1, which does not exist
    // for a member at the maximum.
    if (HasSquadReachedMaxLevel(data, state)) return false;

    const SquadUpgradeLevel& next = data.GetUpgradeLevel(state.Level + 1);
    return IsUsable(next.SquadUpgrade.get()) && HasSquadLevelUpResources(data, state) &&
           IsUpgradeConditionMet(next.UpgradeCondition.get());
}

// All checks run before the first change, as nothing below them is rolled back. After that the
// order is payment, upgrade, reward, level.
bool SquadUpgradeService::TryUpgradeSquadMember(const SquadMemberUpgradeData& data, SquadMemberUpgradeState& state) {
    if (!IsListed(data, state) || !CanUpgradeSquadMember(data, state)) {
        LogUtils::WarningLog("[Squad] Unable to Level up Squad Member");
        return false;
    }

    // Kept in a local because the price, the upgrade and the reward must all be those of the same
    // new level, while state.Level still holds the old one.
    const int level = state.Level + 1;
    PayForLevel(data, level);
    ApplySquadUpgrades(data.GetUpgradeLevel(level).SquadUpgrade.get(), state);
    if (const UpgradeAmount reward = data.GetRewardForLevel(level); reward.Amount > 0)
        _account->Inventory.ModifyQuantity(reward.Currency, reward.Amount, {CurrencyChangeReason::Award});

    // The account does the counting and the state takes over its result, so the two agree after
    // the purchase.
    state.Level = _account->SquadUpgradeState.IncrementSquadMemberLevel(data.SquadId);
    // The new level may meet the unlock condition of another member.
    RefreshSquadsUnlockStatus();
    return true;
}

// A state from before the last load may be behind the account, and would buy a level at the price of an earlier one.
bool SquadUpgradeService::IsListed(const SquadMemberUpgradeData& data, const SquadMemberUpgradeState& state) const {
    // Both are compared by address, so an equal copy of a listed state is refused too.
    return std::ranges::any_of(_availableSquads, [&](const SquadMember& member) {
        return member.Data == &data && member.State.get() == &state;
    });
}

void SquadUpgradeService::PayForLevel(const SquadMemberUpgradeData& data, int level) {
    const UpgradeAmount price = data.GetUpgradeCostForLevel(level);
    const UpgradeAmount tokens = data.GetSquadTokenCostForLevel(level);
    // Price and tokens are taken off one after the other, even when they share a currency, and a
    // single event then reports both.
    for (const auto& [currency, amount] : {price, tokens})
        _account->Inventory.ModifyQuantity(currency, -amount, {CurrencyChangeReason::Spend});
    _events.SendEvent(Analytics::CurrencySpentEvent(TelemetryOf(data, price, tokens)));
}

void SquadUpgradeService::ApplySquadUpgrades(const IUpgradeProvider* provider, SquadMemberUpgradeState& state) {
    // The data may have changed since the level was bought; that must not keep the game from starting.
    if (!IsUsable(provider)) {
        LogUtils::ErrorLog(Format("[Squad] A level of {0} has no usable upgradeProvider", state.SquadId));
        return;
    }

    LogUtils::DebugLog(Format("[Squad] Applying upgrades {0} to {1}", provider->GetDisplayText(), state.SquadId));
    // Abilities add up over the levels, but a weapon replaces the one before it, so the last
    // weapon applied is the one that stays.
    if (const auto* ability = As<AbilityUpgradeProvider>(provider))
        state.UnlockedAbilities.insert(ability->AbilityUnlock);
    else if (const auto* stats = As<StatUpgradeProvider>(provider))
        _statModifierSystem.ModifyStat(stats->Modifiers);
    else if (const auto* weapon = As<WeaponUpgradeProvider>(provider))
        state.WeaponUpgrade = weapon->Weapon;
}

void SquadUpgradeService::RefreshSquadsUnlockStatus() {
    for (const auto& [data, state] : _availableSquads) {
        // A leader's flag is left as it is; for the others it follows the condition both ways and
        // can go back to false.
        if (!data->IsLeader()) state->IsUnlocked = HasUnlockedSquadMember(*data);
    }
}

void SquadUpgradeService::OnCurrencyChanged(CurrencyType currency, std::int64_t quantity) {
    for (const auto& [data, state] : _availableSquads) {
        // The quantity is the new total, not the difference, so it is assigned. The loop goes on
        // after a match because members may share a token type.
        if (data->GetTokenType() == currency) state->TokenAmount = static_cast<int>(quantity);
    }
}

}  // namespace Veskar::Mirel::Game::Squads::Upgrades
