#pragma once

// The way one offer is paid: for nothing, by an advert, or with a currency. A payment method checks and takes the
// payment. It grants nothing, counts no purchases and keeps no cooldowns.
//
// Price and goods are saved together: all saves that are requested while a success is handled become one, at its end.
// Whoever is called back may drop the method, and whoever waits for a late answer need not hold it.

#include <functional>
#include <string>

#include "game/economy/account/CurrencyInventory.h"

namespace Veskar::Mirel::Game::Shop {

enum class PaymentFailureReasons {
    None,
    NotConnectedToInternet,
    NotEnoughCurrency,
    AdWatchFailed,
    CurrencySpendCancelled,
    AdUnavailable,  // reported by views, never by a payment method
};
ORVANE_ENUM(PaymentFailureReasons, None, NotConnectedToInternet, NotEnoughCurrency, AdWatchFailed,
            CurrencySpendCancelled, AdUnavailable)

using PaymentSuccessCallback = std::function<void()>;
using PaymentFailureCallback = std::function<void(PaymentFailureReasons reason, const std::string& context)>;
using SpendInfo = CurrencySpentTransactionInfo<CurrencyChangeReason>;

struct IPaymentMethod {
    virtual ~IPaymentMethod() = default;

    /// Whether a purchase could start now. If so, the reason is `None`.
    virtual bool CanPurchase(PaymentFailureReasons& reason) const = 0;
    /// One of the callbacks answers, at once or later; neither, when no advert is available. Both may be empty.
    virtual void TryPurchase(PaymentSuccessCallback onSuccess, PaymentFailureCallback onFailure,
                             SpendInfo transactionInfo) = 0;

    /// Its model's place in the offer's list. Purchase records key on it.
    virtual int Index() const = 0;
    virtual bool HasLimit() const = 0;
    /// Purchases before the cooldown; for an advert, in a day.
    virtual int PurchaseLimit() const = 0;
    /// Seconds of rest once the limit is used up; for an advert, after each watch.
    virtual int Cooldown() const = 0;
    virtual bool HasCooldown() const = 0;
};

}  // namespace Veskar::Mirel::Game::Shop
