#pragma once

#include "game/economy/shop/ShopOffer.h"

namespace Veskar::Mirel::Game::Shop {

/// One piece of gear, rolled. Beside its main payment method it may have an advert, which is counted apart and becomes
/// the main one while there is no other. Where a rarity is assured, it comes with every n-th open, however that was
/// paid and whatever the others gave.
class GearChestShopOffer final : public ShopOffer {
public:
    GearChestShopOffer(const std::shared_ptr<const GearChestOfferModel>& model, std::shared_ptr<PayoutList> payouts,
                       std::shared_ptr<IPaymentMethod> paymentMethod,
                       std::shared_ptr<IPaymentMethod> adWatchPaymentMethod, const OfferServices& services)
        : ShopOffer(model, std::move(payouts), std::move(paymentMethod), services),
          _chest(*model),
          _adWatchPaymentMethod(std::move(adWatchPaymentMethod)) {}

    /// 1 means that the next open is assured.
    int PullsUntilAssuredRarity() const;

    /// Null for a chest without an advert.
    IPaymentMethod* AdWatchPaymentMethod() const { return _adWatchPaymentMethod.get(); }
    /// Whether there is an advert that may be watched now.
    bool HasValidAdWatchPaymentMethod() const;
    /// Not above zero when there is nothing to wait for.
    TimeSpan GetTimeUntilAdAvailable(DateTime now) const;
    /// Does nothing without a valid advert.
    void ProcessGearChestAdWatchAttempt();

private:
    std::string PurchaseAsAdDataReference() const;
    GearPiece DetermineRandomGearItem(const GearPieceGroupData& dropTable, const RandomGearDataModel& odds) override;

    const GearChestOfferModel& _chest;
    const std::shared_ptr<IPaymentMethod> _adWatchPaymentMethod;
};

}  // namespace Veskar::Mirel::Game::Shop
