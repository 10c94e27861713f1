#include "gmsdk/inventory/InventoryState.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/json/Json.h"
#include "gmsdk/inventory/ItemManager.h"

namespace Veskar::Inventory {

DateTime AccumulationMetaData::TimerStart() const {
    return DateTime::UnixEpoch().AddSeconds(static_cast<double>(TimerStartTimestamp));
}

void AccumulationMetaData::Describe(RulesOf<AccumulationMetaData>& rules) {
    rules.Member(&AccumulationMetaData::Type).AsName().Required();
    rules.AfterRead([](const AccumulationMetaData& meta) {
        if (meta.Type != ModuleMetaDataType::Accumulation) throw ArgumentOutOfRangeError("Type");
    });
}

ItemInstance::ItemInstance(std::string definitionId)
    : ID(Clock::UtcNow().UnixMilliseconds() / 100), DefinitionID(std::move(definitionId)) {}

void ItemInstance::Describe(RulesOf<ItemInstance>& rules) {
    rules.Member(&ItemInstance::RawQuantity).Named("Quantity");
    rules.Member(&ItemInstance::ModulesMeta).Named("modulesMeta");
}

const ItemDefinition* ItemInstance::Definition() const {
    const auto* manager = Core::Services::ServiceManager::Get<ItemManager>();
    return manager ? manager->FetchDefinition(DefinitionID) : nullptr;
}

int ItemInstance::Quantity() {
    const ItemDefinition* definition = Definition();
    if (!definition || !definition->Accumulation()) return RawQuantity;
    return definition->Accumulation()->GetModifiedQuantity(*this, RawQuantity, definition->MaxValue());
}

void ItemInstance::SetQuantity(int quantity) {
    const ItemDefinition* definition = Definition();
    const int old = std::exchange(RawQuantity, quantity);
    if (definition && definition->Accumulation())
        definition->Accumulation()->OnRawQuantitySet(*this, old, definition->MaxValue());
}

AccumulationMetaData& ItemInstance::StartedAccumulation() {
    AccumulationMetaData& meta = ModulesMeta.empty() ? ModulesMeta.emplace_back() : ModulesMeta.front();
    if (meta.TimerStartTimestamp == 0) meta.SetTimerStart(Clock::UtcNow());
    return meta;
}

void ItemInstance::MergeMetaData(const ItemInstance& source, bool fullOverride) {
    if (!source.ModulesMeta.empty() && (fullOverride || ModulesMeta.empty())) ModulesMeta = source.ModulesMeta;
}

void InventoryTransactionBuilder::Describe(RulesOf<InventoryTransactionBuilder>& rules) {
    rules.Member(&InventoryTransactionBuilder::GiveTable).Named("+");
    rules.Member(&InventoryTransactionBuilder::TakeTable).Named("-");
}

InventoryTransactionBuilder& InventoryTransactionBuilder::Give(const std::string& itemId, int quantity) {
    GiveTable[itemId] = Saturated(std::int64_t{GiveTable[itemId]} + quantity);
    return *this;
}

InventoryTransactionBuilder& InventoryTransactionBuilder::Take(const std::string& itemId, int quantity) {
    TakeTable[itemId] = Saturated(std::int64_t{TakeTable[itemId]} + quantity);
    return *this;
}

OrderedMap<std::string, std::int64_t> InventoryTransactionBuilder::NetAmounts() const {
    OrderedMap<std::string, std::int64_t> net;
    for (const auto& [id, amount] : TakeTable) net[id] -= amount;
    for (const auto& [id, amount] : GiveTable) net[id] += amount;
    return net;
}

bool InventoryTransactionBuilder::TryPerform(std::vector<std::string>& errors) {
    ItemManager* manager = _manager.Get();
    _manager = nullptr;
    if (manager)
        errors = manager->PerformTransaction(*this);
    else
        errors = {"Transaction has already been executed or was created improperly"};
    return errors.empty();
}

void InventoryState::Describe(RulesOf<InventoryState>& rules) {
    rules.Member(&InventoryState::OpenPushes).OmitDefault();
    rules.AfterRead([](InventoryState& state) { std::erase(state.ItemList, nullptr); });
}

void InventoryState::Settle(const OpenPush& push) {
    const std::size_t count = std::clamp<std::size_t>(push.TransactionCount, 0, Transactions.size());
    Transactions.erase(Transactions.begin(), Transactions.begin() + count);
    OpenPushes.clear();
}

std::shared_ptr<ItemInstance> InventoryState::Find(std::string_view definitionId) const {
    for (const auto& item : ItemList) {
        if (item->DefinitionID == definitionId) return item;
    }
    return nullptr;
}

std::shared_ptr<ItemInstance> InventoryState::FindOrAdd(const std::string& definitionId) {
    const auto held = Find(definitionId);
    return held ? held : ItemList.emplace_back(std::make_shared<ItemInstance>(definitionId));
}

}  // namespace Veskar::Inventory
