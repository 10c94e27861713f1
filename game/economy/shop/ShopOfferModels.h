#pragma once

// What is on sale, as data. Offers keep and read these models, so none may change once it has been loaded. Texts are
// English, and are translated where they are shown.

#include "game/economy/payment/PaymentMethodModels.h"
#include "game/economy/shop/PayoutModels.h"

namespace Veskar::Mirel::Game::Shop {

/// The first that is usable is offered. Purchase records key on a method's place, so the order may never change.
using PaymentMethodList = std::vector<std::shared_ptr<IOfferPaymentMethodModel>>;

struct ShopOfferModel {
    virtual ~ShopOfferModel() = default;

    // Both may hold nulls, where the data has left something out.
    virtual PaymentMethodList GetPaymentMethods() const = 0;
    virtual PayoutList GetPayouts() const = 0;

    std::string ItemId;  // saves hold it: it may never change
    std::string TitleLabel;
    ORVANE_MEMBERS(ShopOfferModel, (), ItemId, TitleLabel)
};

struct CurrencyOfferModel : ShopOfferModel {
    PaymentMethodList GetPaymentMethods() const override { return PaymentMethods; }
    PayoutList GetPayouts() const override { return {Payout}; }

    std::string ImagePath;
    std::shared_ptr<CurrencyPayoutModel> Payout = std::make_shared<CurrencyPayoutModel>();
    int BonusAmount = 0;  // more of the same currency, with the first purchase only
    PaymentMethodList PaymentMethods;
    ORVANE_MEMBERS(CurrencyOfferModel, (ShopOfferModel), ImagePath, Payout, BonusAmount, PaymentMethods)

    static void Describe(RulesOf<CurrencyOfferModel>& rules);
};

struct GearChestOfferModel : ShopOfferModel {
    PaymentMethodList GetPaymentMethods() const override { return PaymentMethods; }
    PayoutList GetPayouts() const override { return {GearPayout}; }

    std::string DescriptionLabel;  // "{0}" stands for the opens until the assured one
    std::string ImagePath;
    bool HasAssuredRarity = false;
    GearQualityType AssuredRarity = GearQualityType::Green;
    int AssuredAfterAttemptCount = 1;  // with 4, every fourth open gives that rarity at least
    std::shared_ptr<RandomGearPayoutModel> GearPayout;
    PaymentMethodList PaymentMethods;
    ORVANE_MEMBERS(GearChestOfferModel, (ShopOfferModel), DescriptionLabel, ImagePath, HasAssuredRarity, AssuredRarity,
                   AssuredAfterAttemptCount, GearPayout, PaymentMethods)

    static void Describe(RulesOf<GearChestOfferModel>& rules);
};

struct IPackConditional {
    virtual ~IPackConditional() = default;

    /// `maxArenaUnlocked` is -1 while there is none.
    virtual bool Check(int maxArenaUnlocked) const = 0;
};

struct HasCompletedArenaCondition : IPackConditional {
    bool Check(int maxArenaUnlocked) const override { return maxArenaUnlocked >= ArenaIndex; }

    int ArenaIndex = 0;  // of the arena that has to be unlocked: 1 is met once the first of the list is won
    ORVANE_MEMBERS(HasCompletedArenaCondition, (), ArenaIndex)
};

struct PackOfferModel : ShopOfferModel {
    PaymentMethodList GetPaymentMethods() const override { return {PaymentMethod}; }
    PayoutList GetPayouts() const override { return Payouts; }

    std::string DescriptionLabel;
    std::string BackgroundImagePath;
    std::string ForegroundImagePath;
    std::shared_ptr<IOfferPaymentMethodModel> PaymentMethod;
    PayoutList Payouts;

    // Authored only: a pack from the remote settings is always shown.
    bool HasShowConditions = false;
    std::shared_ptr<IPackConditional> ShowCondition;
    bool HasHideConditions = false;
    std::shared_ptr<IPackConditional> HideCondition;

    ORVANE_MEMBERS(PackOfferModel, (ShopOfferModel), DescriptionLabel, BackgroundImagePath, ForegroundImagePath,
                   PaymentMethod, Payouts, HasShowConditions, ShowCondition, HasHideConditions, HideCondition)

    static void Describe(RulesOf<PackOfferModel>& rules);
};

template <class Model>
using OfferModels = std::vector<std::shared_ptr<Model>>;

}  // namespace Veskar::Mirel::Game::Shop
