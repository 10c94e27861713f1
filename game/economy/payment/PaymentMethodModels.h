#pragma once

// What an offer asks of its buyer, as data. The shop's are authored; energy and play-on fill theirs in code. Payment
// methods read their model at every call, so it must not change once one has been built from it.

#include <string>

#include "engine/reflect/Members.h"
#include "game/common/loot/Currency.h"

namespace Veskar::Mirel::Game::Shop {

/// The values of "Type" in remote settings.
struct OfferPaymentType {
    static constexpr const char* Free = "Free";
    static constexpr const char* CurrencySpend = "CurrencySpend";
    static constexpr const char* AdWatch = "AdWatch";
};

struct IOfferPaymentMethodModel {
    virtual ~IOfferPaymentMethodModel() = default;

    std::string Type;
    ORVANE_MEMBERS(IOfferPaymentMethodModel, (), Type)
};

struct OfferPaymentMethodModel : IOfferPaymentMethodModel {
    bool IsLimited = true;  // whether the shop counts its purchases
    ORVANE_MEMBERS(OfferPaymentMethodModel, (IOfferPaymentMethodModel), IsLimited)
};

struct FreePaymentMethodModel : OfferPaymentMethodModel {
    FreePaymentMethodModel() { Type = OfferPaymentType::Free; }

    int Limit = 1;
    int CooldownTimeSeconds = 0;  // once the limit is used up
    ORVANE_MEMBERS(FreePaymentMethodModel, (OfferPaymentMethodModel), Limit, CooldownTimeSeconds)
};

struct AdWatchPaymentMethodModel : OfferPaymentMethodModel {
    AdWatchPaymentMethodModel() { Type = OfferPaymentType::AdWatch; }

    int CooldownTimeSeconds = 0;  // after each watch
    std::string AdPlacementId;
    int DailyLimit = 0;
    int DailyResetTime = 0;  // seconds after UTC midnight
    ORVANE_MEMBERS(AdWatchPaymentMethodModel, (OfferPaymentMethodModel), CooldownTimeSeconds, AdPlacementId, DailyLimit,
                   DailyResetTime)
};

struct CurrencySpendPaymentMethodModel : OfferPaymentMethodModel {
    CurrencySpendPaymentMethodModel() { Type = OfferPaymentType::CurrencySpend; }

    int Limit = 1;
    int CooldownTimeSeconds = 0;  // once the limit is used up
    Game::CurrencyType CurrencyType = Game::CurrencyType::Empty;
    int Cost = 0;
    ORVANE_MEMBERS(CurrencySpendPaymentMethodModel, (OfferPaymentMethodModel), Limit, CooldownTimeSeconds, CurrencyType,
                   Cost)
};

}  // namespace Veskar::Mirel::Game::Shop
