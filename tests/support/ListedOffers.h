/*
 * Collects what the shop service lets through from the sections of its data model into one list,
 * and looks up single offers in it by their id.
 */
#pragma once

// What the shop's screen would show now.

#include "engine/base/Casts.h"
#include "game/economy/shop/CurrencyOffer.h"
#include "game/economy/shop/GearChestShopOffer.h"
#include "game/economy/shop/ShopService.h"

namespace Veskar::Mirel::Game::Shop {

inline Offers<ShopOffer> ListedOffers(const ShopService& shop) {
    Offers<ShopOffer> all;
    const auto add = [&](const auto& offers) { all.insert(all.end(), offers.begin(), offers.end()); };
    for (const auto& section : *shop.GetShopDataModel().Sections) {
        // Offers keep the order of their sections, and a section of another kind adds nothing.
        if (const auto* it = As<PackSectionModel>(section)) add(shop.GetValidPackOffers(it->Packs));
        if (const auto* it = As<GearChestSectionModel>(section)) add(shop.GetValidGearChestOffers(it->GearChests));
        if (const auto* it = As<CurrencySectionModel>(section)) add(shop.GetValidCurrencyOffers(it->CurrencyPacks));
    }
    return all;
}

/// Null unless it is listed.
template <class Offer = ShopOffer>
std::shared_ptr<Offer> FindOffer(const ShopService& shop, const std::string& itemId) {
    for (const auto& offer : ListedOffers(shop)) {
        // The first offer with this id decides: if it is not an `Offer`, the result is null and
        // the search ends.
        if (offer->ItemId() == itemId) return std::dynamic_pointer_cast<Offer>(offer);
    }
    return nullptr;
}

}  // namespace Veskar::Mirel::Game::Shop
