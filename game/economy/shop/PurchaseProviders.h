#pragma once

// The narrow views of the purchase records that validator, offers and screens are given.
//
// An `id` is a purchase reference. It names one payment method of one offer: "deck_chest_0".

#include <set>
#include <string>

#include "engine/base/DateTime.h"

namespace Veskar::Mirel::Game::Shop {

using ItemIds = std::set<std::string>;

/// `index` is the method's place in its offer's list.
inline std::string PurchaseReference(const std::string& itemId, int index) {
    return itemId + "_" + std::to_string(index);
}

/// An item id may hold underscores of its own.
inline std::string ItemIdOf(const std::string& reference) {
    return reference.substr(0, reference.rfind('_'));
}

struct IPurchasesCountProvider {
    virtual ~IPurchasesCountProvider() = default;

    /// Since the method's last cooldown ended.
    virtual int GetPurchasesForId(const std::string& id) const = 0;
};

/// A cooldown counts until the shop's tick has ended it, whatever the time.
struct IPaymentMethodCooldownProvider : IPurchasesCountProvider {
    virtual bool IsPaymentMethodOnCooldown(const std::string& id) const = 0;
    virtual bool IsAdPaymentMethodOnShortTermCooldown(const std::string& id) const = 0;
};

struct IAdInformationProvider {
    virtual ~IAdInformationProvider() = default;

    virtual bool IsAdValid(const std::string& id, int dailyLimit) const = 0;
    /// Negative when nothing is pending.
    virtual TimeSpan GetTimeUntilAdCanBeWatched(DateTime now, const std::string& id, int dailyLimit) const = 0;
};

struct IGearChestAttemptsProvider {
    virtual ~IGearChestAttemptsProvider() = default;

    /// Opens since the last assured drop.
    virtual int GetGearChestAttemptsForId(const std::string& gearChestId) const = 0;
};

struct IBonusPurchasesMadeProvider {
    virtual ~IBonusPurchasesMadeProvider() = default;

    virtual bool HasClaimedBonusForOfferAlready(const std::string& offerId) const = 0;
};

}  // namespace Veskar::Mirel::Game::Shop
