#pragma once

// What the `ItemManager` loads and saves through when there is a server. A save is in the file at once, and is pushed
// 300 ms later with whatever has changed meanwhile. Transactions stay pending in the file until the server has accepted
// them. A push that fails is not repeated before the next save or load.

#include <deque>

#include "engine/base/Tasks.h"
#include "gmsdk/inventory/OfflineInventoryProvider.h"

namespace Veskar::GameManager::ServiceProviders {
class GMInventoryService;
}

namespace Veskar::GameManager::Extensions {

class GMInventoryProvider final : public Inventory::OfflineInventoryProvider {
public:
    using State = std::shared_ptr<Inventory::InventoryState>;

    enum class InventoryProcessQueueResult { None, Working, AlreadyProcessing, NothingToProcess, QueueProcessed };

    GMInventoryProvider(std::string playerId, ServiceProviders::GMInventoryService& inventoryService,
                        std::shared_ptr<IFileSystem> fileSystem);

    Task<std::shared_ptr<Inventory::CatalogState>> LoadCatalog() override;
    /// A server that is ahead of the version last seen wins, and what was pending is dropped.
    Task<State> LoadInventory() override;
    Task<> SaveInventory(State newState) override;
    Task<> WaitForPendingTransactionsCompleteAsync() override;
    /// Writes the file, and queues nothing.
    void SaveLocalInventory(const Inventory::InventoryState& newState);
    InventoryProcessQueueResult LastSaveInventoryProcessQueueResult() const { return _lastSaveResult; }

    /// Takes over the server's items with what is pending on top, and gives a copy to send.
    Task<State> MergeForPush(State fetched, int version);
    void EmptyQueue() { _updateQueue.clear(); }

private:
    enum class PushEnd { Done, Conflict };

    Task<> FetchAndMerge();
    void Adopt(const State& merged, int version);
    void EnqueueStateIfDiffersFromTheLast(State state);
    Task<InventoryProcessQueueResult> ProcessQueue();
    Task<> RunQueue();
    Task<PushEnd> ProcessQueueWorker();
    void Confirm(const State& pushed);

    ServiceProviders::GMInventoryService& _inventoryService;
    std::deque<State> _updateQueue;  // live states: each is copied only as it leaves
    bool _queueIsBeingProcessed = false;
    double _lastEnqueueTime = 0;  // running time
    InventoryProcessQueueResult _lastSaveResult = InventoryProcessQueueResult::None;
    TaskGate _exchangeGate;  // a load during a push would take that push for another device's
};

}  // namespace Veskar::GameManager::Extensions
