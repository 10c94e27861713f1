#pragma once

// An offer as the screen shows it: a model, what it gives, and the way it is paid at present. A purchase takes the
// payment, gives the payouts, asks for the reward popup and has the shop record it, all in one save.
//
// Offers are owned by a `shared_ptr` and must not outlive the shop. One that waits for an advert or a confirmation
// stays until it is answered, so a view may let go of it at any time.

#include "engine/base/Event.h"
#include "game/economy/gear/GearPiece.h"
#include "game/economy/payment/IPaymentMethod.h"
#include "game/economy/shop/OfferServices.h"
#include "game/economy/shop/PurchaseProviders.h"
#include "game/economy/shop/ShopOfferModels.h"

namespace Veskar::Mirel::Game::Shop {

class ShopOffer : public std::enable_shared_from_this<ShopOffer> {
public:
    /// `payouts` is shared with the payment method, which shows them before it spends.
    ShopOffer(std::shared_ptr<const ShopOfferModel> model, std::shared_ptr<PayoutList> payouts,
              std::shared_ptr<IPaymentMethod> paymentMethod, const OfferServices& services);
    virtual ~ShopOffer() = default;

    const ShopOfferModel& Model() const { return *_model; }
    const std::string& ItemId() const { return _model->ItemId; }
    const PayoutList& Payouts() const { return *_payouts; }
    /// What the last purchase gave, with each roll as the piece that came of it.
    const PayoutList& PayoutsAwarded() const { return _payoutsAwarded; }

    IPaymentMethod& PaymentMethod() const { return *_paymentMethod; }
    /// Under which purchases through the present method are recorded.
    std::string PurchaseDataReference() const { return PurchaseReference(ItemId(), _paymentMethod->Index()); }
    int GetRemainingPurchases(const IPurchasesCountProvider& provider) const;

    /// A press on an offer whose method has been used up does nothing.
    void ProcessShopOfferPurchaseAttempt(SpendInfo transactionInfo);
    void ProcessShopOfferPurchaseAttempt();

    // For the shop.
    std::shared_ptr<const PayoutList> SharePayouts() const { return _payouts; }
    void UpdatePaymentMethod(std::shared_ptr<IPaymentMethod> paymentMethod);
    void Refresh() { OnPaymentMethodUpdated.Raise(); }
    void UpdateLimitedPurchaseDisplay(int remaining) { OnPurchasesRemainingUpdated.Raise(remaining); }

    Event<> OnPaymentMethodUpdated;
    Event<int> OnPurchasesRemainingUpdated;
    Event<PaymentFailureReasons, const std::string&> OnPurchaseFailed;

protected:
    void Attempt(std::shared_ptr<IPaymentMethod> paymentMethod, SpendInfo transactionInfo);
    virtual void OnOfferPurchasedSuccessfully(const IPaymentMethod& paidWith);
    /// A piece that nobody owns yet.
    virtual GearPiece DetermineRandomGearItem(const GearPieceGroupData& dropTable, const RandomGearDataModel& odds);

    const OfferServices& _services;
    const std::shared_ptr<PayoutList> _payouts;

private:
    void AwardPayouts();
    void AddCurrencyPayoutToInventory(const std::shared_ptr<CurrencyPayoutModel>& payout);
    void AddSpecificGearItemToInventory(const GearPayoutModel& payout);
    void DetermineAndAddRandomGearItemToInventory(const RandomGearPayoutModel& payout);
    void AddGearItemToInventoryInternal(const GearPiece& piece);

    const std::shared_ptr<const ShopOfferModel> _model;
    std::shared_ptr<IPaymentMethod> _paymentMethod;
    PayoutList _payoutsAwarded;
};

}  // namespace Veskar::Mirel::Game::Shop
