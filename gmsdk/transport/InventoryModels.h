#pragma once

// The bodies that the inventory's routes exchange. A list that the server left out is none, not an empty one.

#include <cstdint>

#include "engine/json/JsonValue.h"
#include "gmsdk/transport/Responses.h"
#include "gmsdk/transport/WireRecord.h"

namespace Veskar::GameManager::DataModel {

struct InventoryDefinitionModel : HyphenatedRecord {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.inventory.definitions.v1+json";

    struct AccumulationDefinition {
        int rate = 0;
        ORVANE_MEMBERS(AccumulationDefinition, (), rate)
    };

    struct Definition {
        int initial = 0;
        std::string itemId;
        std::optional<int> minValue;
        std::optional<int> maxValue;
        std::optional<std::string> name;
        bool purchaseProtection = false;
        JsonValue componentView;
        std::optional<AccumulationDefinition> accumulation;

        static void Describe(RulesOf<Definition>& rules);
        ORVANE_MEMBERS(Definition, (), initial, itemId, minValue, maxValue, name, purchaseProtection, componentView,
                       accumulation)
    };

    std::optional<std::vector<Definition>> items;
    ORVANE_MEMBERS(InventoryDefinitionModel, (), items)
};

struct InventoryModel : BaseResponse<InventoryModel>, HyphenatedRecord {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.inventory.v1+json";

    struct Item {
        std::string itemId;
        int quantity = 0;                                     // without what has accrued
        std::optional<std::uint64_t> accumulationTimerStart;  // Unix seconds

        bool operator==(const Item&) const = default;
        static void Describe(RulesOf<Item>& rules);
        ORVANE_MEMBERS(Item, (), itemId, quantity, accumulationTimerStart)
    };

    int version = 0;
    std::optional<std::vector<Item>> items;

    bool operator==(const InventoryModel&) const = default;
    ORVANE_MEMBERS(InventoryModel, (), version, items)
};

struct InventoryVersionModel {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.inventory.version.v1+json";

    int version = 0;
    ORVANE_MEMBERS(InventoryVersionModel, (), version)
};

/// The body of a push: every item, and the version that they are to have.
struct InventoryRequestModel {
    int version = 0;
    std::vector<InventoryModel::Item> items;
    ORVANE_MEMBERS(InventoryRequestModel, (), version, items)
};

}  // namespace Veskar::GameManager::DataModel
