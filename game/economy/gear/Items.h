/*
 * Wraps a quality, a gear slot or a currency in an item type, so that code written against the
 * item bases can hold it. The names listed in `ORVANE_MEMBERS` are also the keys in the data, as
 * in `"Item": { "QualityType": "Green" }`, so a renamed member no longer matches data that was
 * already written.
 */
#pragma once

// What the game's weighted lists can hold. Each is called by the name of its value.

#include "engine/reflect/Enums.h"
#include "game/common/loot/Currency.h"
#include "game/common/loot/GearQuality.h"
#include "game/economy/account/GearPieceState.h"
#include "services/items/Items.h"

namespace Veskar::Mirel::Game {

struct QualityItem : Framework::Items::ItemBase {
    explicit QualityItem(GearQualityType qualityType = GearQualityType::Grey) : QualityType(qualityType) {}
    std::string ItemName() const override { return EnumName(QualityType); }

    GearQualityType QualityType;

    ORVANE_MEMBERS(QualityItem, (Framework::Items::ItemBase), QualityType)
};

struct GearCategoryItem : Framework::Items::ItemBase {
    explicit GearCategoryItem(GearPieceType category = GearPieceType::Belt) : Category(category) {}
    std::string ItemName() const override { return EnumName(Category); }

    GearPieceType Category;

    ORVANE_MEMBERS(GearCategoryItem, (Framework::Items::ItemBase), Category)
};

struct InventoryItem : Framework::Items::ItemAmount {
    explicit InventoryItem(Game::CurrencyType currencyType = Game::CurrencyType::Empty, int amount = 0)
        : ItemAmount(amount), CurrencyType(currencyType) {}
    std::string ItemName() const override { return EnumName(CurrencyType); }

    // The type keeps its namespace because the member of the same name hides it inside the struct.
    Game::CurrencyType CurrencyType;

    ORVANE_MEMBERS(InventoryItem, (Framework::Items::ItemAmount), CurrencyType)
};

}  // namespace Veskar::Mirel::Game
