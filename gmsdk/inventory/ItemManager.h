#pragma once

// One player's items. Quantities change only through transactions, which are checked against the catalogue, applied
// whole, kept as pending and saved. A failed load is logged and never thrown; after one that found a damaged file,
// every look-up throws `InventoryTamperedException`. Items find their rules through the manager in the static locator.

#include "engine/base/Cancellation.h"
#include "framework/locator/ServiceManager.h"
#include "gmsdk/inventory/OfflineInventoryProvider.h"

namespace Veskar::Inventory {

class ItemManager final : public Core::Services::IService, public Referable {
public:
    ItemManager(std::string playerId, bool ignoreTampering,
                std::shared_ptr<Core::FileManagement::IFileSystem> fileSystem);
    ItemManager(std::shared_ptr<IInventoryProvider> provider, bool ignoreTampering)
        : _inventoryProvider(std::move(provider)), _ignoresTampering(ignoreTampering) {}

    bool IsReady() const { return _inventoryState && _catalogState; }
    bool TamperDetected() const;
    bool UnrecoverableTamperDetected() const { return _criticalTamper || (!_ignoresTampering && TamperDetected()); }

    Task<> ReloadData();
    Task<> ReloadCatalog();
    Task<> ReloadInventory();
    Task<> ResetCatalogToDefault();
    Task<> ResetInventoryToDefault();
    Task<> WaitForPendingTransactionsCompleteAsync() {
        return _inventoryProvider->WaitForPendingTransactionsCompleteAsync();
    }

    const std::shared_ptr<InventoryState>& GetInventoryState() const { return _inventoryState; }
    const std::shared_ptr<CatalogState>& GetCatalogState() const { return _catalogState; }
    IInventoryProvider& GetInventoryProvider() const { return *_inventoryProvider; }
    void SetInventoryState(std::shared_ptr<InventoryState> state);
    /// Until the next load there are no items, and transactions fail.
    void UnloadInventory();

    /// Each is null when there is none, or nothing is loaded.
    const ItemDefinition* FetchDefinition(std::string_view definitionId) const;
    std::shared_ptr<ItemInstance> FetchInstanceMatchingDefinition(std::string_view definitionId) const;
    std::shared_ptr<ItemInstance> FetchInstanceMatchingDefinition(const ItemDefinition& definition) const {
        return FetchInstanceMatchingDefinition(definition.ID);
    }
    std::shared_ptr<ItemInstance> FetchInstance(std::int64_t instanceId) const;

    InventoryTransactionBuilder NewTransaction();
    [[nodiscard]] bool TryAddItem(const std::string& itemId, int quantity, std::vector<std::string>& errors) {
        return NewTransaction().Give(itemId, quantity).TryPerform(errors);
    }
    [[nodiscard]] bool TryRemoveItem(const std::string& itemId, int quantity, std::vector<std::string>& errors) {
        return NewTransaction().Take(itemId, quantity).TryPerform(errors);
    }

    void HandleUpdate(float) override {}

    /// With the quantity before: after a transaction, and when an item has grown.
    Event<ItemInstance&, int> InventoryChanged;
    Event<> InventoryLoaded;
    Event<> CatalogLoaded;

private:
    friend class InventoryTransactionBuilder;
    std::vector<std::string> PerformTransaction(const InventoryTransactionBuilder& transaction);
    void TamperingTest() const;
    void KeepLoadFailure(const char* message);
    void ResetTracking();
    static Task<> TrackItem(Ref<ItemManager> manager, std::shared_ptr<ItemInstance> item,
                            AccumulationModule accumulation, CancellationToken token);

    std::shared_ptr<IInventoryProvider> _inventoryProvider;
    bool _ignoresTampering;
    std::shared_ptr<InventoryState> _inventoryState;
    std::shared_ptr<CatalogState> _catalogState;
    std::exception_ptr _criticalTamper;
    CancellationSource _tracking;
};

}  // namespace Veskar::Inventory
