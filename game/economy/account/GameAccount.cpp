#include "game/economy/account/GameAccount.h"

#include "game/economy/account/ArenaAccountProgression.h"
#include "game/economy/account/GearAccountInventory.h"
#include "game/economy/account/PersistentTelemetry.h"
#include "game/economy/account/PlayTimeTracker.h"
#include "game/economy/account/RateAppAccountState.h"
#include "game/economy/account/SquadUpgradeState.h"
#include "game/economy/account/UnlockedFeaturesState.h"

namespace Veskar::Mirel::Game {

struct GameAccount::Views {
    GameAccount& Account;
    Game::GearAccountInventory Gear{Account};
    Game::ArenaAccountProgression Arenas{Account};
    Veskar::Game::Services::Analytics::PersistentTelemetry Telemetry{Account.Strings()};
    Game::UnlockedFeaturesState Features{Account};
    Game::RateAppAccountState Rating{Account};
    Game::SquadUpgradeState Squad{Account};
    Game::PlayTimeTracker PlayTime{Account};
};

GameAccount::GameAccount(Framework::Account::IAccountService& accountService, std::shared_ptr<BaseData> data)
    : BaseGameAccount(accountService, std::move(data), "GameAccount"),
      _views(new Views{*this}),
      GearAccountInventory(_views->Gear),
      ArenaAccountProgression(_views->Arenas),
      PersistentTelemetry(_views->Telemetry),
      UnlockedFeaturesState(_views->Features),
      RateAppAccountState(_views->Rating),
      SquadUpgradeState(_views->Squad),
      PlayTimeTracker(_views->PlayTime) {}

GameAccount::~GameAccount() = default;

std::shared_ptr<BaseData> GameAccount::PrepareForSave() {
    _data->PrepareForSave();
    return _data;
}

void GameAccount::LinkAccess() {
    PersistentTelemetry = Veskar::Game::Services::Analytics::PersistentTelemetry(Strings());
}

}  // namespace Veskar::Mirel::Game
