#pragma once

// The sides of `ShopService` that the shop's screen is given.

#include "engine/base/Event.h"
#include "game/economy/shop/PurchaseProviders.h"
#include "game/economy/shop/ShopDataModel.h"

namespace Veskar::Mirel::Game::Shop {

class CurrencyOffer;
class GearChestShopOffer;
class ShopOffer;

template <class Offer>
using Offers = std::vector<std::shared_ptr<Offer>>;

struct IShopDataProvider {
    virtual ~IShopDataProvider() = default;

    /// Its list of sections is always there.
    virtual const ShopDataModel& GetShopDataModel() const = 0;
};

/// Each call makes new offers, in the order of the models, of those that can be bought now, and of the chests whose
/// next advert is waited for. A model that could take its price and then fail to pay is logged and left out.
struct IShopOfferProvider {
    virtual ~IShopOfferProvider() = default;

    virtual Offers<CurrencyOffer> GetValidCurrencyOffers(const OfferModels<CurrencyOfferModel>& models) const = 0;
    virtual Offers<GearChestShopOffer> GetValidGearChestOffers(
        const OfferModels<GearChestOfferModel>& models) const = 0;
    virtual Offers<ShopOffer> GetValidPackOffers(const OfferModels<PackOfferModel>& models) const = 0;
};

struct IOfferUpdater {
    virtual ~IOfferUpdater() = default;

    /// A purchase has used up the last way to pay for this item.
    Event<const std::string&> OnOfferInvalidated;
    /// A cooldown has ended or a bonus is gone: the offers of these items should be asked for again.
    Event<const ItemIds&> OnOffersUpdated;
    /// Once a second, for countdowns.
    Event<> OnTimersUpdated;
};

}  // namespace Veskar::Mirel::Game::Shop
