#pragma once

// What the `ItemManager` loads and saves through when there is a server. A save is in the file at once, and is pushed
// 300 ms later with whatever has changed meanwhile. Transactions stay pending in the file until the server is known to
// have them: whatever it holds by then, they are added to it. A push that fails is not repeated before the next save or
// load, unless the server may have acted on it or was ahead.

#include "engine/base/Tasks.h"
#include "gmsdk/inventory/OfflineInventoryProvider.h"
#include "gmsdk/transport/InventoryModels.h"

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
    Task<State> LoadInventory() override;
    /// The state becomes what the player holds.
    Task<> SaveInventory(State newState) override;
    /// Leaves an empty one: a missing file would be taken for a loss, and the server's items would come back.
    void DeleteInventory() override;
    Task<> WaitForPendingTransactionsCompleteAsync() override;
    /// Writes the file, and has nothing pushed.
    void SaveLocalInventory(const Inventory::InventoryState& newState);
    InventoryProcessQueueResult LastSaveInventoryProcessQueueResult() const { return _lastSaveResult; }

    /// What the player holds from now on, or null. Nothing is written, or due to be pushed.
    void Hold(State state);

    // For a push.
    /// Takes over the server's items with what is pending on top, and gives them.
    Task<State> Adopt(State fetched, int version);
    /// Before the request goes out, as it may arrive though no answer comes.
    void BeginPush(const DataModel::InventoryRequestModel& request);
    /// The server has the items, under this version; or it has refused them.
    void EndPush(std::optional<int> version);

private:
    enum class PushEnd { Done, ToBeRepeated };

    /// The live state, which may be ahead of a file that the disk has refused.
    State LoadInventoryFile(const std::string& playerId) override;
    Task<> FetchAndMerge();
    void SetLive(State state);
    void Store(int version);
    void SchedulePush();
    Task<InventoryProcessQueueResult> ProcessQueue();
    Task<> RunQueue();
    Task<PushEnd> Push();

    ServiceProviders::GMInventoryService& _inventoryService;
    State _live;  // null until it is loaded
    bool _isPushDue = false;
    bool _queueIsBeingProcessed = false;
    double _lastEnqueueTime = 0;  // running time
    InventoryProcessQueueResult _lastSaveResult = InventoryProcessQueueResult::None;
    TaskGate _exchangeGate;  // a load during a push would take that push for another device's
};

}  // namespace Veskar::GameManager::Extensions
