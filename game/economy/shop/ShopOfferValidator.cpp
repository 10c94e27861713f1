#include "game/economy/shop/ShopOfferValidator.h"

#include "engine/base/Casts.h"
#include "game/economy/shop/ShopOfferModels.h"

namespace Veskar::Mirel::Game::Shop {
namespace {

IndexAndModel FirstMethod(const ShopOfferModel& offer, auto fits) {
    const PaymentMethodList methods = offer.GetPaymentMethods();
    for (int index = 0; index < std::ssize(methods); ++index) {
        if (IndexAndModel method{index, methods[index]}; method && fits(method)) return method;
    }
    return {};
}

bool IsAdvert(const IndexAndModel& method) {
    return As<AdWatchPaymentMethodModel>(method.Model) != nullptr;
}

}  // namespace

bool ShopOfferValidator::IsShopOfferValid(const ShopOfferModel& offer) const {
    return static_cast<bool>(GetIndexAndModelOfMainPaymentMethod(offer));
}

bool ShopOfferValidator::IsPaymentMethodUsable(const ShopOfferModel& offer, int index) const {
    const std::string id = PurchaseReference(offer.ItemId, index);
    const auto* advert = As<AdWatchPaymentMethodModel>(offer.GetPaymentMethods().at(index));
    if (!advert) return !_cooldowns.IsPaymentMethodOnCooldown(id);

    // Its cooldown is its day, during which it may be watched up to the limit.
    return !_cooldowns.IsAdPaymentMethodOnShortTermCooldown(id) &&
           _cooldowns.GetPurchasesForId(id) < advert->DailyLimit;
}

IndexAndModel ShopOfferValidator::GetIndexAndModelOfMainPaymentMethod(const ShopOfferModel& offer) const {
    if (!As<GearChestOfferModel>(&offer)) return GetIndexAndModelOfValidPaymentMethod(offer);

    const IndexAndModel method = GetIndexAndModelOfValidNonAdPaymentMethod(offer);
    return method ? method : GetIndexAndModelOfAdWatchPaymentMethod(offer);
}

IndexAndModel ShopOfferValidator::GetIndexAndModelOfAdWatchPaymentMethod(const ShopOfferModel& offer) {
    return FirstMethod(offer, [](const IndexAndModel& method) {
        const auto* advert = As<AdWatchPaymentMethodModel>(method.Model);
        return advert && advert->DailyLimit > 0;
    });
}

IndexAndModel ShopOfferValidator::GetIndexAndModelOfValidPaymentMethod(const ShopOfferModel& offer) const {
    return FirstMethod(offer, [&](const IndexAndModel& method) { return IsPaymentMethodUsable(offer, method.Index); });
}

IndexAndModel ShopOfferValidator::GetIndexAndModelOfValidNonAdPaymentMethod(const ShopOfferModel& offer) const {
    return FirstMethod(offer, [&](const IndexAndModel& method) {
        return !IsAdvert(method) && IsPaymentMethodUsable(offer, method.Index);
    });
}

}  // namespace Veskar::Mirel::Game::Shop
