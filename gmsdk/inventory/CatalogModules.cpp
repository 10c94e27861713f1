#include "gmsdk/inventory/CatalogModules.h"

#include "engine/base/Clock.h"
#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "engine/base/StoredTime.h"
#include "engine/json/Json.h"
#include "gmsdk/inventory/InventoryState.h"

namespace Veskar::Inventory {
namespace {

std::int64_t TicksOfMinutes(int minutes) {
    return minutes * TimeSpan::TicksPerMinute;
}

// A clock that was turned back takes no items away.
std::int64_t TicksAccrued(ItemInstance& item, int rate) {
    const DateTime now = Clock::UtcNow();
    AccumulationMetaData& timer = item.StartedAccumulation();
    if (IsFromFastClock(timer.TimerStart(), TimeSpan(TicksOfMinutes(rate)), now)) timer.SetTimerStart(now);
    return std::max<std::int64_t>(0, (now - timer.TimerStart()).Ticks());
}

}  // namespace

void BaseModule::Describe(RulesOf<BaseModule>& rules) {
    rules.Member(&BaseModule::Type).AsName();
    rules.ClassBy("Type")
        .Case<MinValueModule>(ModuleType::Min)
        .Case<MaxValueModule>(ModuleType::Max)
        .Case<ComponentViewModule>(ModuleType::ComponentView)
        .Case<AccumulationModule>(ModuleType::Accumulation);
}

std::optional<std::string> MinValueModule::ValidateChange(int originalValue, std::int64_t change) const {
    if (originalValue + change >= Value) return {};
    return Format("Player has {0} of this item and taking {1} would make it fall behind minimum allowed value of {2}",
                  originalValue, -change, Value);
}

std::optional<std::string> MaxValueModule::ValidateChange(int originalValue, std::int64_t change) const {
    if (originalValue + change <= Value) return {};
    return Format("Player has {0} of this item and adding {1} would exceed maximum allowed value of {2}", originalValue,
                  change, Value);
}

int AccumulationModule::GetModifiedQuantity(ItemInstance& item, int rawQuantity, std::optional<int> cap) const {
    const std::int64_t grown = Rate < 1 ? 0 : TicksAccrued(item, Rate) / TicksOfMinutes(Rate);
    return std::min(Saturated(rawQuantity + grown), cap.value_or(INT32_MAX));
}

void AccumulationModule::OnRawQuantitySet(ItemInstance& item, int oldRawQuantity, std::optional<int> cap) const {
    const bool wasGrowing = Rate >= 1 && GetModifiedQuantity(item, oldRawQuantity, cap) != cap;
    const TimeSpan progress(wasGrowing ? TicksAccrued(item, Rate) % TicksOfMinutes(Rate) : 0);
    item.StartedAccumulation().SetTimerStart(Clock::UtcNow() - progress);
}

std::optional<TimeSpan> AccumulationModule::TimeToNextIncrement(ItemInstance& item) const {
    const ItemDefinition* definition = item.Definition();
    if (Rate < 1 || (definition && definition->MaxValue() == item.Quantity())) return {};
    return TimeSpan(TicksOfMinutes(Rate) - TicksAccrued(item, Rate) % TicksOfMinutes(Rate));
}

std::optional<DateTime> AccumulationModule::NextIncrementTime(ItemInstance& item) const {
    const auto wait = TimeToNextIncrement(item);
    return wait ? std::optional(Clock::LocalNow() + *wait) : std::nullopt;
}

ItemDefinition::ItemDefinition(std::string id, std::vector<std::shared_ptr<BaseModule>> modules)
    : ID(std::move(id)), _modules(std::move(modules)) {
    CheckModules();
}

void ItemDefinition::Describe(RulesOf<ItemDefinition>& rules) {
    rules.Member(&ItemDefinition::_modules).Named("Modules");
    rules.AfterRead(&ItemDefinition::CheckModules);
}

void ItemDefinition::CheckModules() {
    std::erase(_modules, nullptr);
    const auto accumulates = [](const auto& module) { return module->Type == ModuleType::Accumulation; };
    if (std::count_if(_modules.begin(), _modules.end(), accumulates) > 1)
        throw ArgumentError("modules", "More than 1 QuantityModifier modules simultaneously is not supported");
}

std::optional<int> ItemDefinition::MinValue() const {
    const auto* module = GetModule<MinValueModule>();
    return module ? std::optional(module->Value) : std::nullopt;
}

std::optional<int> ItemDefinition::MaxValue() const {
    const auto* module = GetModule<MaxValueModule>();
    return module ? std::optional(module->Value) : std::nullopt;
}

bool ItemDefinition::InitializeItem(ItemInstance& item) const {
    if (!Accumulation() || !item.ModulesMeta.empty()) return false;
    item.StartedAccumulation();
    return true;
}

void ItemDefinition::ValidateAmountChange(int originalValue, std::int64_t change,
                                          std::vector<std::string>& errors) const {
    for (const auto& module : _modules) {
        if (const auto refusal = module->ValidateChange(originalValue, change))
            errors.push_back("Error changing " + ID + " amount: " + *refusal);
    }
}

void ItemDefinition::EnsureQuantityConstraints(ItemInstance& item) const {
    for (const auto& module : _modules) {
        const int quantity = item.Quantity();
        const int allowed = module->EnsureQuantityConstraints(quantity);
        if (allowed != quantity) item.SetQuantity(allowed);
    }
}

const ItemDefinition* CatalogState::Find(std::string_view id) const {
    for (const ItemDefinition& definition : DefinitionList) {
        if (definition.ID == id) return &definition;
    }
    return nullptr;
}

}  // namespace Veskar::Inventory
