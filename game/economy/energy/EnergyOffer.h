#pragma once

// An offer of energy. It only tells the amount: whoever attempts it adds that, inside the success callback, so that it
// is saved together with the price.

#include "game/economy/payment/AdWatchPaymentMethod.h"
#include "game/economy/payment/CurrencySpendPaymentMethod.h"
#include "game/economy/payment/Offer.h"

namespace Veskar::Mirel::Game::Energy {

template <class T>
struct IEnergyOffer : virtual Offer::IOffer<T> {
    virtual int EnergyReward() const = 0;
};

template <class T>
class EnergyOffer final : public Offer::Offer<T>, public IEnergyOffer<T> {
    using Base = Game::Offer::Offer<T>;

public:
    EnergyOffer(std::shared_ptr<T> paymentMethod, int energyReward)
        : Base(std::move(paymentMethod)), _energyReward(energyReward) {}

    int EnergyReward() const override { return _energyReward; }

    void AttemptPurchase(std::function<void(int energyReward)> onSuccess, Shop::PaymentFailureCallback onFailure,
                         Shop::SpendInfo transactionInfo) {
        Base::AttemptPurchase([onSuccess, reward = _energyReward] { onSuccess(reward); }, std::move(onFailure),
                              std::move(transactionInfo));
    }

private:
    int _energyReward;
};

/// Every call gives a new offer.
struct IEnergyOfferProvider {
    virtual ~IEnergyOfferProvider() = default;

    virtual std::shared_ptr<EnergyOffer<Shop::AdWatchPaymentMethod>> GetAdWatchOffer() = 0;
    virtual std::shared_ptr<EnergyOffer<Shop::CurrencySpendPaymentMethod>> GetCurrencySpendOffer() = 0;
};

}  // namespace Veskar::Mirel::Game::Energy
