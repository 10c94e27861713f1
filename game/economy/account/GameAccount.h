#pragma once

// The player's save: one record, and a view for each of its areas. A change is in the record at once, and on the
// device after the next `RequestSave(true, false)`; `RequestSave(true, true)` sends it to the cloud as well.
//
// A newer cloud save replaces the account as a whole and frees the old one. So ask `ActiveAccountService` for it at
// each use, or take it anew at `ActiveGameAccountChanged`.
//
// Whoever uses a view includes its header: so a change to one concerns nobody else.

#include <memory>

#include "game/economy/account/CurrencyInventory.h"
#include "services/account/BaseGameAccount.h"

namespace Veskar::Game::Services::Analytics {
class PersistentTelemetry;
}

namespace Veskar::Mirel::Game {

class ArenaAccountProgression;
class GearAccountInventory;
class PlayTimeTracker;
class RateAppAccountState;
class SquadUpgradeState;
class UnlockedFeaturesState;

using Framework::Account::BaseData;

class GameAccount final : public Framework::Account::BaseGameAccount<BaseData> {
    struct Views;
    const std::unique_ptr<Views> _views;

public:
    static constexpr const char* CreatedDateKey = "account_created_date";  // among its dates

    GameAccount(Framework::Account::IAccountService& accountService, std::shared_ptr<BaseData> data);
    ~GameAccount() override;

    /// Commits the record, and gives it.
    std::shared_ptr<BaseData> PrepareForSave();

    CurrencyInventory Inventory{*this};
    Game::GearAccountInventory& GearAccountInventory;
    Game::ArenaAccountProgression& ArenaAccountProgression;
    Veskar::Game::Services::Analytics::PersistentTelemetry& PersistentTelemetry;
    Game::UnlockedFeaturesState& UnlockedFeaturesState;
    Game::RateAppAccountState& RateAppAccountState;
    Game::SquadUpgradeState& SquadUpgradeState;
    Game::PlayTimeTracker& PlayTimeTracker;

private:
    void LinkAccess() override;
};

}  // namespace Veskar::Mirel::Game
