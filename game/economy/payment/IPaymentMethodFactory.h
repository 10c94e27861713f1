#pragma once

#include "game/economy/payment/IPaymentMethod.h"
#include "game/economy/payment/IPayoutModel.h"

namespace Veskar::Mirel::Game::Shop {

struct IOfferPaymentMethodModel;

struct IPaymentMethodFactory {
    virtual ~IPaymentMethodFactory() = default;

    /// The kind that belongs to the model's class. Throws `ArgumentOutOfRangeError` for none, or one of another class.
    virtual std::shared_ptr<IPaymentMethod> GetPaymentMethod(std::shared_ptr<const IOfferPaymentMethodModel> model,
                                                             int index) = 0;
    /// The same, but before a currency is spent the player is shown the payouts and the picture, and asked.
    virtual std::shared_ptr<IPaymentMethod> GetPaymentMethodWithConfirmationIfPossible(
        std::shared_ptr<const IOfferPaymentMethodModel> model, int index, std::shared_ptr<const PayoutList> payouts,
        std::string imagePath) = 0;
};

}  // namespace Veskar::Mirel::Game::Shop
