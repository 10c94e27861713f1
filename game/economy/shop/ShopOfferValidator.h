#pragma once

#include <memory>

#include "game/economy/shop/PurchaseProviders.h"

namespace Veskar::Mirel::Game::Shop {

struct IOfferPaymentMethodModel;
struct ShopOfferModel;

/// A payment method with its place in its offer's list. False where none was found.
struct IndexAndModel {
    explicit operator bool() const { return Model != nullptr; }

    int Index = 0;
    std::shared_ptr<const IOfferPaymentMethodModel> Model;
};

/// Tells from the purchase records how an offer can be paid now. An advert is usable while it does not pause and the
/// day has watches left; any other method while it is not on cooldown.
class ShopOfferValidator {
public:
    explicit ShopOfferValidator(const IPaymentMethodCooldownProvider& cooldowns) : _cooldowns(cooldowns) {}

    /// Whether it has a main payment method.
    bool IsShopOfferValid(const ShopOfferModel& offer) const;
    bool IsPaymentMethodUsable(const ShopOfferModel& offer, int index) const;

    /// The first usable one. A chest's advert has a button of its own, so there it comes last, also while it is waited
    /// for.
    IndexAndModel GetIndexAndModelOfMainPaymentMethod(const ShopOfferModel& offer) const;
    /// The first advert that may be watched at all, usable now or not.
    static IndexAndModel GetIndexAndModelOfAdWatchPaymentMethod(const ShopOfferModel& offer);

private:
    IndexAndModel GetIndexAndModelOfValidPaymentMethod(const ShopOfferModel& offer) const;
    IndexAndModel GetIndexAndModelOfValidNonAdPaymentMethod(const ShopOfferModel& offer) const;

    const IPaymentMethodCooldownProvider& _cooldowns;
};

}  // namespace Veskar::Mirel::Game::Shop
