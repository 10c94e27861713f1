#pragma once

// What an offer needs of the shop around it.

#include "game/economy/payment/IPayoutModel.h"

namespace Veskar::Mirel::Game {
struct IGearPieceAdder;
struct IGearPieceDataProvider;
struct IInventoryProvider;
}  // namespace Veskar::Mirel::Game

namespace Veskar::Mirel::Game::Shop {

class ShopOffer;
class ShopOfferValidator;
struct IAdInformationProvider;
struct IBonusPurchasesMadeProvider;
struct IGearChestAttemptsProvider;
struct IPaymentMethod;

struct IPurchaseListener {
    virtual ~IPurchaseListener() = default;

    /// When the payouts have been given. `paymentMethod` is the one that paid.
    virtual void UpdateSaveDataForPurchasedShopOffer(ShopOffer& offer, const IPaymentMethod& paymentMethod) = 0;
    /// Only for a chest that assures a rarity. The flag is false for the open that was assured.
    virtual void OnGearChestOpen(const std::string& gearChestId, bool isUnderAssuredQuality) = 0;
};

struct IRewardPopupRequester {
    virtual ~IRewardPopupRequester() = default;

    virtual void ShowPopupWithRewards(const PayoutList& rewards) = 0;
};

/// All offers share one.
struct OfferServices {
    IInventoryProvider& InventoryProvider;
    IPurchaseListener& PurchaseListener;
    IRewardPopupRequester& RewardPopupRequester;
    const ShopOfferValidator& Validator;
    const IGearChestAttemptsProvider& AttemptsProvider;
    const IAdInformationProvider& AdInformationProvider;
    const IBonusPurchasesMadeProvider& BonusProvider;

    // These come with the account, before anything is sold.
    std::shared_ptr<IGearPieceAdder> GearPieceAdder = nullptr;
    std::shared_ptr<IGearPieceDataProvider> GearPieceDataProvider = nullptr;
};

}  // namespace Veskar::Mirel::Game::Shop
