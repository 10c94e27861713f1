#include "game/economy/saving/GameAccountService.h"

#include "engine/device/Device.h"
#include "game/economy/account/GearAccountInventory.h"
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
    std::shared_ptr<BaseData> data = co_await _playerStateService.LoadRemoteAsync();
    if (!self || !data) co_return false;

    LinkAccount(std::move(data));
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
    std::optional<MergeOperation> conflict = co_await _playerStateService.CheckForMergeOperationAsync();
    if (self && !conflict) TryLoadAccount();
    co_return conflict;
}

Task<> GameAccountService::ApplyMergeAsync() {
    const Ref self(this);
    co_await _playerStateService.ResolveConflictAsync();
    if (self) TryLoadAccount();
}

/// Either place is enough to keep what was earned, so neither waits for the other to work.
Task<bool> GameAccountService::Store(std::shared_ptr<BaseData> data, bool local, bool remote) {
    if (IsOvertaken()) co_return false;

    const Ref self(this);
    std::exception_ptr refusal;
    try {
        if (local) _playerStateService.SaveLocal(data);
    } catch (...) {
        refusal = std::current_exception();
        remote = true;  // the cloud takes what the disk refuses
    }
    const bool isInCloud = remote && co_await _playerStateService.SaveRemoteAsync(std::move(data));
    if (remote && !isInCloud && self) OnCloudMissed.Raise();
    if (refusal && !isInCloud) std::rethrow_exception(refusal);
    co_return isInCloud || !remote;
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
