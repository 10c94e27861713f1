#pragma once

#include "game/economy/shop/OfferServices.h"

namespace Veskar::Mirel::Game::Shop {

class CurrencyOffer;
class GearChestShopOffer;
struct CurrencyOfferModel;
struct GearChestOfferModel;
struct IPaymentMethodFactory;
struct PackOfferModel;
struct ShopOfferModel;

/// Makes offers of models that the validator has found valid, and chooses their payment methods. A currency is spent
/// on a pack at once, and on anything else when the player has confirmed it.
class ShopOfferFactory {
public:
    ShopOfferFactory(IPaymentMethodFactory& paymentMethodFactory, const OfferServices& services)
        : _paymentMethodFactory(paymentMethodFactory), _services(services) {}

    std::shared_ptr<ShopOffer> GetShopOfferForModel(const std::shared_ptr<PackOfferModel>& model) const;
    std::shared_ptr<GearChestShopOffer> GetShopOfferForModel(const std::shared_ptr<GearChestOfferModel>& model) const;
    std::shared_ptr<CurrencyOffer> GetShopOfferForModel(const std::shared_ptr<CurrencyOfferModel>& model) const;

    /// Gives the offer the method that is now its main one.
    void UpdateShopOfferPaymentMethod(ShopOffer& offer) const;

private:
    std::shared_ptr<IPaymentMethod> MainPaymentMethod(const ShopOfferModel& model,
                                                      std::shared_ptr<const PayoutList> payouts) const;

    IPaymentMethodFactory& _paymentMethodFactory;
    const OfferServices& _services;
};

}  // namespace Veskar::Mirel::Game::Shop
