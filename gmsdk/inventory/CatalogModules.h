#pragma once

// The catalogue: what kinds of item there are, each with the modules that give it its rules.

#include <algorithm>
#include <memory>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/json/Json.h"

namespace Veskar::Inventory {

class ItemInstance;

/// Sums of quantities stop at the ends of their range.
constexpr int Saturated(std::int64_t sum) {
    return static_cast<int>(std::clamp<std::int64_t>(sum, INT32_MIN, INT32_MAX));
}

enum class ModuleType { Undefined, Min, Max, ComponentView, Accumulation };
ORVANE_ENUM(ModuleType, Undefined, Min, Max, ComponentView, Accumulation)

/// Allows everything and changes nothing.
struct BaseModule {
    explicit BaseModule(ModuleType type = ModuleType::Undefined) : Type(type) {}
    virtual ~BaseModule() = default;

    /// Why the change is refused; none when it is allowed.
    virtual std::optional<std::string> ValidateChange(int, std::int64_t) const { return {}; }
    virtual int EnsureQuantityConstraints(int value) const { return value; }

    ModuleType Type;
    ORVANE_MEMBERS(BaseModule, (), Type)
    static void Describe(RulesOf<BaseModule>& rules);
};

struct MinValueModule : BaseModule {
    explicit MinValueModule(int value = INT32_MIN) : BaseModule(ModuleType::Min), Value(value) {}
    std::optional<std::string> ValidateChange(int originalValue, std::int64_t change) const override;
    int EnsureQuantityConstraints(int value) const override { return std::max(value, Value); }

    int Value;
    ORVANE_MEMBERS(MinValueModule, (BaseModule), Value)
};

struct MaxValueModule : BaseModule {
    explicit MaxValueModule(int value = INT32_MAX) : BaseModule(ModuleType::Max), Value(value) {}
    std::optional<std::string> ValidateChange(int originalValue, std::int64_t change) const override;
    int EnsureQuantityConstraints(int value) const override { return std::min(value, Value); }

    int Value;
    ORVANE_MEMBERS(MaxValueModule, (BaseModule), Value)
};

struct ComponentViewModule : BaseModule {
    explicit ComponentViewModule(JsonValue value = {})
        : BaseModule(ModuleType::ComponentView), Value(std::move(value)) {}

    /// None without a value.
    template <class T>
    std::optional<T> GetTypedValue() const {
        return Value.IsNull() ? std::nullopt : FromJsonValue<T>(Value);
    }

    JsonValue Value;
    ORVANE_MEMBERS(ComponentViewModule, (BaseModule), Value)
};

/// One more item every `Rate` minutes of the device's clock, up to `cap`. A rate below 1 has no growth.
struct AccumulationModule : BaseModule {
    explicit AccumulationModule(int rate = 0) : BaseModule(ModuleType::Accumulation), Rate(rate) {}

    int GetModifiedQuantity(ItemInstance& item, int rawQuantity, std::optional<int> cap) const;
    /// The raw quantity now holds what had accrued: the timer keeps only the progress towards the next one.
    void OnRawQuantitySet(ItemInstance& item, int oldRawQuantity, std::optional<int> cap) const;
    /// None at the maximum, and without growth.
    std::optional<TimeSpan> TimeToNextIncrement(ItemInstance& item) const;
    std::optional<DateTime> NextIncrementTime(ItemInstance& item) const;

    int Rate;
    ORVANE_MEMBERS(AccumulationModule, (BaseModule), Rate)
};

class ItemDefinition {
public:
    ItemDefinition() = default;
    /// Throws `ArgumentError` for more than one accumulation.
    ItemDefinition(std::string id, std::vector<std::shared_ptr<BaseModule>> modules);

    template <class T>
    std::vector<const T*> GetModules() const {
        std::vector<const T*> modules;
        for (const auto& module : _modules) {
            if (const auto* found = dynamic_cast<const T*>(module.get())) modules.push_back(found);
        }
        return modules;
    }
    /// The first of that class, or null.
    template <class T>
    const T* GetModule() const {
        const auto modules = GetModules<T>();
        return modules.empty() ? nullptr : modules.front();
    }
    std::optional<int> MinValue() const;
    std::optional<int> MaxValue() const;
    const ComponentViewModule* ComponentView() const { return GetModule<ComponentViewModule>(); }
    const AccumulationModule* Accumulation() const { return GetModule<AccumulationModule>(); }

    /// True when it changed the item.
    bool InitializeItem(ItemInstance& item) const;
    /// Adds every module's refusal to `errors`.
    void ValidateAmountChange(int originalValue, std::int64_t change, std::vector<std::string>& errors) const;
    void EnsureQuantityConstraints(ItemInstance& item) const;

    std::string ID;
    int InitialAllocation = 0;  // given once, to a player who does not hold the item

    static void Describe(RulesOf<ItemDefinition>& rules);

private:
    void CheckModules();

    std::vector<std::shared_ptr<BaseModule>> _modules;
    ORVANE_MEMBERS(ItemDefinition, (), ID, _modules, InitialAllocation)
};

struct CatalogState {
    /// The first with this id, or null.
    const ItemDefinition* Find(std::string_view id) const;

    std::vector<ItemDefinition> DefinitionList;
    bool WasTampered = false;
    ORVANE_MEMBERS(CatalogState, (), DefinitionList)
};

}  // namespace Veskar::Inventory
