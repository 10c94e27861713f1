#pragma once

// The player's save: one record, and a view for each of its areas. A change is in the record at once, and on the
// device after the next `RequestSave(true, false)`; `RequestSave(true, true)` sends it to the cloud as well.
//
// A newer cloud save replaces the account as a whole and frees the old one. So ask `ActiveAccountService` for it at
// each use, or take it anew at `ActiveGameAccountChanged`.

#include "game/economy/account/ArenaAccountProgression.h"
#include "game/economy/account/CurrencyInventory.h"
#include "game/economy/account/GearAccountInventory.h"
#include "game/economy/account/PersistentTelemetry.h"
#include "game/economy/account/PlayTimeTracker.h"
#include "game/economy/account/RateAppAccountState.h"
#include "game/economy/account/SquadUpgradeState.h"
#include "game/economy/account/UnlockedFeaturesState.h"
#include "services/account/BaseGameAccount.h"

namespace Veskar::Mirel::Game {

using Framework::Account::BaseData;

class GameAccount final : public Framework::Account::BaseGameAccount<BaseData> {
public:
    static constexpr const char* CreatedDateKey = "account_created_date";  // among its dates

    GameAccount(Framework::Account::IAccountService& accountService, std::shared_ptr<BaseData> data);

    /// Commits the record, and gives it.
    std::shared_ptr<BaseData> PrepareForSave();

    CurrencyInventory Inventory{*this};
    Game::GearAccountInventory GearAccountInventory{*this};
    Game::ArenaAccountProgression ArenaAccountProgression{*this};
    Veskar::Game::Services::Analytics::PersistentTelemetry PersistentTelemetry{Strings()};
    Game::UnlockedFeaturesState UnlockedFeaturesState{*this};
    Game::RateAppAccountState RateAppAccountState{*this};
    Game::SquadUpgradeState SquadUpgradeState{*this};
    Game::PlayTimeTracker PlayTimeTracker{*this};

private:
    void LinkAccess() override;
};

}  // namespace Veskar::Mirel::Game
