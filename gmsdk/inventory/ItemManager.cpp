#include "gmsdk/inventory/ItemManager.h"

#include "engine/base/Tasks.h"
#include "framework/debug/DebugManager.h"
#include "gmsdk/transport/Exceptions.h"
#include "services/files/ResourceLoader.h"

namespace Veskar::Inventory {

ItemManager::ItemManager(std::string playerId, bool ignoreTampering,
                         std::shared_ptr<Core::FileManagement::IFileSystem> fileSystem)
    : ItemManager(
          std::make_shared<OfflineInventoryProvider>(std::move(playerId), std::move(fileSystem),
                                                     std::make_shared<Veskar::FileManagement::OrvaneResourceLoader>()),
          ignoreTampering) {}

bool ItemManager::TamperDetected() const {
    return _criticalTamper || (_inventoryState && _inventoryState->WasTampered) ||
           (_catalogState && _catalogState->WasTampered);
}

void ItemManager::TamperingTest() const {
    if (UnrecoverableTamperDetected()) throw InventoryTamperedException(_criticalTamper != nullptr, _criticalTamper);
}

Task<> ItemManager::ReloadData() {
    co_await ReloadCatalog();
    co_await ReloadInventory();
}

Task<> ItemManager::ReloadCatalog() {
    try {
        _catalogState = co_await _inventoryProvider->LoadCatalog();
        ResetTracking();
        CatalogLoaded.Raise();
    } catch (const std::exception&) {
        KeepLoadFailure("Exception on ReloadCatalog()");
    }
}

Task<> ItemManager::ReloadInventory() {
    try {
        SetInventoryState(co_await _inventoryProvider->LoadInventory());
    } catch (const std::exception&) {
        KeepLoadFailure("Exception on ReloadInventory()");
    }
}

void ItemManager::KeepLoadFailure(const char* message) {
    try {
        throw;
    } catch (const InventoryTamperedException& tampered) {
        _criticalTamper = tampered.InnerException;
    } catch (const GameManager::Exceptions::GMAPIException&) {
        // A server that fails says nothing about the files.
    } catch (const std::exception&) {
        _criticalTamper = std::current_exception();
    }
    Core::Debug::DebugManager::GetDebug("Veskar.Inventory.ItemManager")->Error(message, std::current_exception());
}

Task<> ItemManager::ResetCatalogToDefault() {
    _inventoryProvider->DeleteCatalog();
    co_await ReloadCatalog();
}

Task<> ItemManager::ResetInventoryToDefault() {
    _inventoryProvider->DeleteInventory();
    co_await ReloadInventory();
}

void ItemManager::SetInventoryState(std::shared_ptr<InventoryState> state) {
    _inventoryState = std::move(state);
    ResetTracking();
    InventoryLoaded.Raise();
}

void ItemManager::UnloadInventory() {
    _inventoryState = nullptr;
    _criticalTamper = nullptr;
    ResetTracking();
}

const ItemDefinition* ItemManager::FetchDefinition(std::string_view definitionId) const {
    TamperingTest();
    return _catalogState ? _catalogState->Find(definitionId) : nullptr;
}

std::shared_ptr<ItemInstance> ItemManager::FetchInstanceMatchingDefinition(std::string_view definitionId) const {
    TamperingTest();
    return _inventoryState ? _inventoryState->Find(definitionId) : nullptr;
}

std::shared_ptr<ItemInstance> ItemManager::FetchInstance(std::int64_t instanceId) const {
    TamperingTest();
    if (!_inventoryState) return nullptr;
    for (const auto& item : _inventoryState->ItemList) {
        if (item->ID == instanceId) return item;
    }
    return nullptr;
}

InventoryTransactionBuilder ItemManager::NewTransaction() {
    InventoryTransactionBuilder transaction;
    transaction._manager = Ref<ItemManager>(*this);
    return transaction;
}

std::vector<std::string> ItemManager::PerformTransaction(const InventoryTransactionBuilder& transaction) {
    TamperingTest();
    if (!IsReady()) return {"The inventory is not loaded"};

    const auto changes = transaction.NetAmounts();
    const auto isTake = [&](const std::string& id, std::int64_t change) {
        return transaction.TakeTable.contains(id) && (change < 0 || !transaction.GiveTable.contains(id));
    };
    std::vector<std::string> errors;
    for (const auto& [id, change] : changes) {
        const ItemDefinition* definition = FetchDefinition(id);
        const auto item = _inventoryState->Find(id);
        if (!definition)
            errors.push_back("Item " + id + " is undefined");
        else if (!item && isTake(id, change))
            errors.push_back("Player does not have item " + id);
        else
            definition->ValidateAmountChange(item ? item->Quantity() : 0, change, errors);
    }
    if (!errors.empty()) return errors;

    // No quantity falls below zero, and what stays pending is what really happened.
    InventoryTransactionBuilder applied;
    std::vector<std::pair<std::shared_ptr<ItemInstance>, int>> changed;
    for (const auto& [id, change] : changes) {
        const auto held = _inventoryState->Find(id);
        const std::int64_t before = held ? held->Quantity() : 0;
        if (before == 0 && change < 0) continue;
        const int after = std::max(0, Saturated(before + change));
        changed.emplace_back(_inventoryState->FindOrAdd(id), before).first->SetQuantity(after);
        isTake(id, change) ? applied.Take(id, Saturated(before - after)) : applied.Give(id, Saturated(after - before));
    }
    if (changed.empty()) return {};

    _inventoryState->Transactions.push_back(std::move(applied));
    static_cast<void>(_inventoryProvider->SaveInventory(_inventoryState));
    for (const auto& [item, before] : changed) InventoryChanged.Raise(*item, before);
    return {};
}

void ItemManager::ResetTracking() {
    std::exchange(_tracking, {}).Cancel();
    if (!IsReady()) return;
    for (const auto& item : _inventoryState->ItemList) {
        const ItemDefinition* definition = _catalogState->Find(item->DefinitionID);
        const AccumulationModule* accumulation = definition ? definition->Accumulation() : nullptr;
        if (accumulation && accumulation->Rate >= 1)
            static_cast<void>(TrackItem(Ref<ItemManager>(*this), item, *accumulation, _tracking.Token()));
    }
}

// Only signals: a quantity is worked out when it is read.
Task<> ItemManager::TrackItem(Ref<ItemManager> manager, std::shared_ptr<ItemInstance> item,
                              AccumulationModule accumulation, CancellationToken token) {
    while (manager && !token.IsCancelled() && !Core::Services::ServiceManager::Get<ItemManager>()) co_await NextFrame();
    while (manager && !token.IsCancelled()) {
        const auto wait = accumulation.TimeToNextIncrement(*item);
        co_await Delay(wait ? std::max(wait->TotalSeconds(), 0.001) : accumulation.Rate * 60.0, token);
        if (wait && manager) manager->InventoryChanged.Raise(*item, item->Quantity() - 1);
    }
}

}  // namespace Veskar::Inventory
