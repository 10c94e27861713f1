#pragma once

// An offer outside the shop: a payment method and those who want to hear of its purchases. It grants nothing itself;
// that is for whoever attempts it. It is owned by a `shared_ptr`, and stays until an open attempt has been answered.

#include <memory>

#include "engine/base/Event.h"
#include "game/economy/payment/IPaymentMethod.h"

namespace Veskar::Mirel::Game::Offer {

/// What a view needs of an offer.
template <class T>
struct IOffer {
    virtual ~IOffer() = default;

    virtual T& PaymentMethod() const = 0;

    // Both are raised before the one who attempted the purchase is called.
    Event<> OnOfferPurchasedSuccessfully;
    Event<Shop::PaymentFailureReasons, const std::string&> OnOfferPurchaseFailure;
};

template <class T>
class Offer : public virtual IOffer<T>, public std::enable_shared_from_this<Offer<T>> {
public:
    explicit Offer(std::shared_ptr<T> paymentMethod) : _paymentMethod(std::move(paymentMethod)) {}

    T& PaymentMethod() const final { return *_paymentMethod; }

    /// Both callbacks are required. An advert answers seconds later or never, so they must not count on their screen.
    void AttemptPurchase(Shop::PaymentSuccessCallback onSuccess, Shop::PaymentFailureCallback onFailure,
                         Shop::SpendInfo transactionInfo) {
        const auto self = this->shared_from_this();
        const auto succeeded = [self, onSuccess] {
            self->OnOfferPurchasedSuccessfully.Raise();
            onSuccess();
        };
        const auto failed = [self, onFailure](Shop::PaymentFailureReasons reason, const std::string& context) {
            self->OnOfferPurchaseFailure.Raise(reason, context);
            onFailure(reason, context);
        };
        _paymentMethod->TryPurchase(succeeded, failed, std::move(transactionInfo));
    }

private:
    std::shared_ptr<T> _paymentMethod;
};

}  // namespace Veskar::Mirel::Game::Offer
