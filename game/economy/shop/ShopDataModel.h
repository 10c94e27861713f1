#pragma once

// The whole content of the shop: its sections, in the order in which the screen shows them.

#include <optional>

#include "engine/base/Casts.h"
#include "game/economy/shop/ShopOfferModels.h"

namespace Veskar::Mirel::Game::Shop {

/// The values of "Type" in remote settings.
struct ShopSectionType {
    static constexpr const char* Packs = "Packs";
    static constexpr const char* Currencies = "Currencies";
    static constexpr const char* GearChests = "GearChests";
};

struct IShopSectionModel {
    virtual ~IShopSectionModel() = default;

    std::string Type;
    ORVANE_MEMBERS(IShopSectionModel, (), Type)
};

struct ShopSectionModel : IShopSectionModel {
    bool HasHeading = true;
    std::string Heading;
    ORVANE_MEMBERS(ShopSectionModel, (IShopSectionModel), HasHeading, Heading)
};

struct PackSectionModel : ShopSectionModel {
    PackSectionModel() { Type = ShopSectionType::Packs; }

    OfferModels<PackOfferModel> Packs;
    ORVANE_MEMBERS(PackSectionModel, (ShopSectionModel), Packs)
};

enum class SectionTheme { Gold, Gems };
ORVANE_ENUM(SectionTheme, Gold, Gems)

struct CurrencySectionModel : ShopSectionModel {
    CurrencySectionModel() { Type = ShopSectionType::Currencies; }

    SectionTheme Theme = SectionTheme::Gold;
    OfferModels<CurrencyOfferModel> CurrencyPacks;
    ORVANE_MEMBERS(CurrencySectionModel, (ShopSectionModel), Theme, CurrencyPacks)
};

struct GearChestSectionModel : ShopSectionModel {
    GearChestSectionModel() { Type = ShopSectionType::GearChests; }

    OfferModels<GearChestOfferModel> GearChests;
    ORVANE_MEMBERS(GearChestSectionModel, (ShopSectionModel), GearChests)
};

using SectionList = std::vector<std::shared_ptr<IShopSectionModel>>;

void ForEachOffer(const SectionList& sections, auto visit) {
    const auto visitAll = [&](const auto& offers) {
        for (const auto& offer : offers) {
            if (offer) visit(*offer);
        }
    };
    for (const auto& section : sections) {
        if (const auto* packs = As<PackSectionModel>(section)) visitAll(packs->Packs);
        if (const auto* currencies = As<CurrencySectionModel>(section)) visitAll(currencies->CurrencyPacks);
        if (const auto* chests = As<GearChestSectionModel>(section)) visitAll(chests->GearChests);
    }
}

/// A copy shares its sections with the original.
struct ShopDataModel {
    /// As an override, an absent list changes nothing and an empty one closes the shop.
    std::optional<SectionList> Sections;
    ORVANE_MEMBERS(ShopDataModel, (), Sections)
};

}  // namespace Veskar::Mirel::Game::Shop
