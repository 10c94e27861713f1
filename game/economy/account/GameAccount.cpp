#include "game/economy/account/GameAccount.h"

namespace Veskar::Mirel::Game {

GameAccount::GameAccount(Framework::Account::IAccountService& accountService, std::shared_ptr<BaseData> data)
    : BaseGameAccount(accountService, std::move(data), "GameAccount") {}

std::shared_ptr<BaseData> GameAccount::PrepareForSave() {
    _data->PrepareForSave();
    return _data;
}

void GameAccount::LinkAccess() {
    PersistentTelemetry = Veskar::Game::Services::Analytics::PersistentTelemetry(Strings());
}

}  // namespace Veskar::Mirel::Game
