#pragma once

#include "game/economy/payment/AdWatchPaymentMethod.h"
#include "game/economy/payment/CurrencySpendPaymentMethod.h"
#include "game/economy/payment/Offer.h"

namespace Veskar::Mirel::Game::Offer {

/// One thing, to be had in two ways. Every call gives a new offer.
struct IOfferProvider {
    virtual ~IOfferProvider() = default;

    virtual std::shared_ptr<Offer<Shop::AdWatchPaymentMethod>> GetAdWatchOffer() = 0;
    virtual std::shared_ptr<Offer<Shop::CurrencySpendPaymentMethod>> GetCurrencySpendOffer() = 0;
};

}  // namespace Veskar::Mirel::Game::Offer
