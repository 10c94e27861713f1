#include "game/economy/saving/GameAccountService.h"

#include "engine/device/Device.h"
#include "game/economy/energy/EnergyData.h"
#include "game/economy/events/GameEvents.h"
#include "game/economy/events/IGameEvents.h"
#include "game/economy/gear/GearGlobalData.h"
#include "services/timeservice/ITimeProvider.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr const char* k_androidStoreInstallName = "com.android.vending";
constexpr int k_startingGold = 5000;

}  // namespace

bool GameAccountService::IsFlaggedQA() {
    return Device::StoreName() != k_androidStoreInstallName && Device::GetInstallMode() != InstallMode::Store;
}

GameAccount* GameAccountService::TryLoadAccount() {
    std::shared_ptr<BaseData> data = _playerStateService.LoadLocalAsync().Result();
    return data ? &LinkAccount(std::move(data)) : nullptr;
}

Task<bool> GameAccountService::TryLoadRemoteAccountAsync() {
    const Ref self(this);
    std::shared_ptr<BaseData> data = co_await ReloadOnFailure(_playerStateService.LoadRemoteAsync());
    if (!self || !data) co_return false;

    RequestSave(LinkAccount(std::move(data)), true, false);
    co_return true;
}

GameAccount& GameAccountService::CreateNewAccount() {
    {
        // A listener that saves must not store the account half-filled.
        const SaveBatch oneSave(*this);
        GameAccount& account = LinkAccount(std::make_shared<BaseData>());
        PopulateInitialCurrencyInventory(account.Inventory);
        PopuplateInitialGearInventory(account.GearAccountInventory);
        RequestSave(account, true, false);
    }
    _analyticsService.SendEvent(Veskar::Game::Services::Analytics::FirstLaunchEvent());
    return *ActiveAccount();
}

GameAccount& GameAccountService::LinkAccount(std::shared_ptr<BaseData> data) {
    const auto account = std::make_shared<GameAccount>(*this, std::move(data));
    SetAccountCreationData(*account);
    SetActiveAccount(account);
    return *account;
}

Task<std::optional<MergeOperation>> GameAccountService::CheckForRemoteConflictAsync() {
    const Ref self(this);
    std::optional<MergeOperation> conflict =
        co_await ReloadOnFailure(_playerStateService.CheckForMergeOperationAsync());
    if (self && !conflict) TryLoadAccount();
    co_return conflict;
}

Task<> GameAccountService::ApplyMergeAsync() {
    const Ref self(this);
    co_await ReloadOnFailure(_playerStateService.ResolveConflictAsync());
    if (!self) co_return;

    GameAccount* merged = TryLoadAccount();
    if (!merged) throw InvalidOperationError("The merge has left no account.");
    co_await RequestSave(*merged, true, true);
}

/// A commit that fails may have put the cloud's copy on the device all the same. Under that copy's tag, any other
/// account would overwrite it.
template <class T>
Task<T> GameAccountService::ReloadOnFailure(Task<T> taking) {
    const Ref self(this);
    try {
        co_return co_await taking;
    } catch (...) {
        if (self) TryLoadAccount();
        throw;
    }
}

Task<bool> GameAccountService::Store(std::shared_ptr<BaseData> data, bool local, bool remote) {
    if (local) _playerStateService.SaveLocal(data);
    if (!remote) co_return true;
    co_return co_await _playerStateService.SaveRemoteAsync(std::move(data));
}

void GameAccountService::SetAccountCreationData(GameAccount& account) {
    if (!account.Dates().GetValueOrDefault(GameAccount::CreatedDateKey).IsSet())
        account.Dates().Set(GameAccount::CreatedDateKey, _timeProvider.UtcNow());
}

void GameAccountService::PopulateInitialCurrencyInventory(CurrencyInventory& inventory) const {
    const CurrencyTransactionInfo reason(CurrencyChangeReason::NewAccount);
    inventory.SetQuantity(CurrencyType::Gold, k_startingGold, reason);
    inventory.SetQuantity(CurrencyType::Energy, std::max(_energyData.DataModel.DefaultEnergyAmount, 0), reason);
}

void GameAccountService::PopuplateInitialGearInventory(GearAccountInventory& inventory) const {
    GearPieceStates gear;
    for (const GearPieceData* piece : _gearGlobalData.DefaultGear->GearPieceData) {
        gear.push_back(std::make_shared<GearPieceState>(GearPieceState{
            .GearId = piece->GearId, .Level = 1, .IsEquipped = piece->GearType == GearPieceType::Weapon}));
    }
    inventory.ModifyAccountGear(gear);
}

}  // namespace Veskar::Mirel::Game
