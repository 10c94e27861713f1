#pragma once

// A player's items, and the transactions that no server has confirmed: the content of "inventory.data".

#include "engine/base/OrderedMap.h"
#include "engine/base/Ref.h"
#include "gmsdk/inventory/CatalogModules.h"

namespace Veskar::Inventory {

class ItemManager;

enum class ModuleMetaDataType { Undefined, Accumulation };
ORVANE_ENUM(ModuleMetaDataType, Undefined, Accumulation)

struct AccumulationMetaData {
    DateTime TimerStart() const;
    void SetTimerStart(DateTime start) { TimerStartTimestamp = start.UnixSeconds(); }

    ModuleMetaDataType Type = ModuleMetaDataType::Accumulation;
    std::uint64_t TimerStartTimestamp = 0;  // Unix seconds; 0 before it has started
    ORVANE_MEMBERS(AccumulationMetaData, (), Type, TimerStartTimestamp)
    static void Describe(RulesOf<AccumulationMetaData>& rules);
};

class ItemInstance {
public:
    explicit ItemInstance(std::string definitionId = {});

    /// From the manager in the static locator, and null without one. Good until the next catalogue is loaded.
    const ItemDefinition* Definition() const;
    /// As the player sees it, with what has accrued. Reading starts a timer that has not started.
    int Quantity();
    void SetQuantity(int quantity);
    AccumulationMetaData& StartedAccumulation();
    void MergeMetaData(const ItemInstance& source, bool fullOverride);

    std::int64_t ID;  // tenths of a second since 1970 at its making, so not unique
    std::string DefinitionID;
    int RawQuantity = 0;
    std::vector<AccumulationMetaData> ModulesMeta;
    ORVANE_MEMBERS(ItemInstance, (), ID, DefinitionID, RawQuantity, ModulesMeta)
    static void Describe(RulesOf<ItemInstance>& rules);
};

/// Only one from `ItemManager::NewTransaction` can be performed, and only once.
class InventoryTransactionBuilder {
public:
    InventoryTransactionBuilder& Give(const std::string& itemId, int quantity);
    InventoryTransactionBuilder& Take(const std::string& itemId, int quantity);
    /// All or nothing.
    [[nodiscard]] bool TryPerform(std::vector<std::string>& errors);
    /// Given less taken, by definition id; those that are taken come first.
    OrderedMap<std::string, std::int64_t> NetAmounts() const;

    OrderedMap<std::string, int> GiveTable;
    OrderedMap<std::string, int> TakeTable;
    ORVANE_MEMBERS(InventoryTransactionBuilder, (), GiveTable, TakeTable)
    static void Describe(RulesOf<InventoryTransactionBuilder>& rules);

private:
    friend class ItemManager;
    Ref<ItemManager> _manager;
};

/// What went to the server without an answer, and so may be there.
struct OpenPush {
    int Version = 0;                           // that the items were to have
    int TransactionCount = 0;                  // so many of the oldest pending ones went along
    OrderedMap<std::string, int> RawQuantity;  // by definition id
    ORVANE_MEMBERS(OpenPush, (), Version, TransactionCount, RawQuantity)

    bool operator==(const OpenPush&) const = default;
};

struct InventoryState {
    /// The first of this definition, or null.
    std::shared_ptr<ItemInstance> Find(std::string_view definitionId) const;
    std::shared_ptr<ItemInstance> FindOrAdd(const std::string& definitionId);

    /// For a server that now holds the items of this push. What has been won or spent since stays pending.
    void Settle(const OpenPush& push);

    std::vector<std::shared_ptr<ItemInstance>> ItemList;
    std::vector<InventoryTransactionBuilder> Transactions;  // oldest first
    std::vector<OpenPush> OpenPushes;
    bool WasTampered = false;
    ORVANE_MEMBERS(InventoryState, (), ItemList, Transactions, OpenPushes)
    static void Describe(RulesOf<InventoryState>& rules);
};

}  // namespace Veskar::Inventory
