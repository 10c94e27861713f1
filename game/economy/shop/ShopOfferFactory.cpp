/*
 * Turns a valid model into an offer with its payouts and present payment method. Each offer gets a
 * payout list of its own, which is complete before the method is made, because a confirmation
 * shows that same list. The main method is chosen through the validator, both at creation and
 * whenever the shop asks for an update.
 */
#include "game/economy/shop/ShopOfferFactory.h"

#include "engine/base/Casts.h"
#include "game/economy/payment/IPaymentMethodFactory.h"
#include "game/economy/shop/CurrencyOffer.h"
#include "game/economy/shop/GearChestShopOffer.h"
#include "game/economy/shop/ShopOfferValidator.h"

namespace Veskar::Mirel::Game::Shop {

std::shared_ptr<ShopOffer> ShopOfferFactory::GetShopOfferForModel(const std::shared_ptr<PackOfferModel>& model) const {
    const auto payouts = std::make_shared<PayoutList>(model->GetPayouts());
    return std::make_shared<ShopOffer>(model, payouts, MainPaymentMethod(*model, payouts), _services);
}

std::shared_ptr<GearChestShopOffer> ShopOfferFactory::GetShopOfferForModel(
    const std::shared_ptr<GearChestOfferModel>& model) const {
    const auto payouts = std::make_shared<PayoutList>(model->GetPayouts());
    // The advert is kept beside the main method, and is null when the chest has none. It is made
    // without a confirmation.
    const IndexAndModel advert = ShopOfferValidator::GetIndexAndModelOfAdWatchPaymentMethod(*model);
    return std::make_shared<GearChestShopOffer>(
        model, payouts, MainPaymentMethod(*model, payouts),
        advert ? _paymentMethodFactory.GetPaymentMethod(advert.Model, advert.Index) : nullptr, _services);
}

std::shared_ptr<CurrencyOffer> ShopOfferFactory::GetShopOfferForModel(
    const std::shared_ptr<CurrencyOfferModel>& model) const {
    const auto payouts = std::make_shared<PayoutList>(model->GetPayouts());
    // The bonus is a second entry: 20 gems with a bonus of 5 are listed as 20 and 5. It goes into
    // the offer's own list, since `GetPayouts` returns a new one, and the model stays as it was.
    if (model->BonusAmount > 0 && !_services.BonusProvider.HasClaimedBonusForOfferAlready(model->ItemId))
        payouts->push_back(std::make_shared<CurrencyPayoutModel>(model->Payout->CurrencyType, model->BonusAmount));
    return std::make_shared<CurrencyOffer>(model, payouts, MainPaymentMethod(*model, payouts), _services);
}

void ShopOfferFactory::UpdateShopOfferPaymentMethod(ShopOffer& offer) const {
    // Passes on the list the offer already has, so a new confirmation shows what the offer will
    // really give.
    offer.UpdatePaymentMethod(MainPaymentMethod(offer.Model(), offer.SharePayouts()));
}

std::shared_ptr<IPaymentMethod> ShopOfferFactory::MainPaymentMethod(const ShopOfferModel& model,
                                                                    std::shared_ptr<const PayoutList> payouts) const {
    // The index goes along with the model because it becomes part of the purchase reference: index
    // 0 of "deck_chest" is recorded as "deck_chest_0".
    const IndexAndModel method = _services.Validator.GetIndexAndModelOfMainPaymentMethod(model);
    // Moves `payouts` away, so it may run only once per call; each use below returns at once.
    const auto confirmedWith = [&](const std::string& imagePath) {
        return _paymentMethodFactory.GetPaymentMethodWithConfirmationIfPossible(method.Model, method.Index,
                                                                                std::move(payouts), imagePath);
    };

    if (const auto* chest = As<GearChestOfferModel>(&model)) return confirmedWith(chest->ImagePath);
    if (const auto* currency = As<CurrencyOfferModel>(&model)) return confirmedWith(currency->ImagePath);
    // Packs end here, and their `payouts` argument goes unused.
    return _paymentMethodFactory.GetPaymentMethod(method.Model, method.Index);
}

}  // namespace Veskar::Mirel::Game::Shop
