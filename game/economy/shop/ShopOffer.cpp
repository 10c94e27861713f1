/*
 * Carries a purchase from the press to the record. An attempt checks that the method is still
 * usable and hands it two callbacks, so the outcome may come later. On success each payout goes to
 * the inventory or the gear service and is noted as awarded; then the popup is requested, and the
 * purchase listener is told last. On failure only an event is raised, and nothing is given.
 */
#include "game/economy/shop/ShopOffer.h"

#include "engine/assets/Assets.h"
#include "engine/base/Casts.h"
#include "framework/logging/LogUtils.h"
#include "game/economy/account/IInventoryProvider.h"
#include "game/economy/gear/GearProviders.h"
#include "game/economy/gear/RandomGearPieceProvider.h"
#include "game/economy/shop/ShopOfferValidator.h"

namespace Veskar::Mirel::Game::Shop {

ShopOffer::ShopOffer(std::shared_ptr<const ShopOfferModel> model, std::shared_ptr<PayoutList> payouts,
                     std::shared_ptr<IPaymentMethod> paymentMethod, const OfferServices& services)
    : _services(services),
      _payouts(std::move(payouts)),
      _model(std::move(model)),
      _paymentMethod(std::move(paymentMethod)) {}

int ShopOffer::GetRemainingPurchases(const IPurchasesCountProvider& provider) const {
    // Subtracts in 64 bits, so that no pair of ints can overflow, before `ToQuantity` makes an int
    // of it. A limit of 3 with 1 recorded purchase leaves 2.
    return Framework::Inventory::ToQuantity(std::int64_t{_paymentMethod->PurchaseLimit()} -
                                            provider.GetPurchasesForId(PurchaseDataReference()));
}

void ShopOffer::ProcessShopOfferPurchaseAttempt(SpendInfo transactionInfo) {
    Attempt(_paymentMethod, std::move(transactionInfo));
}

void ShopOffer::ProcessShopOfferPurchaseAttempt() {
    // For callers with no details of their own to report: the spend is booked under the item id,
    // with an empty property table.
    Attempt(_paymentMethod, {CurrencyChangeReason::Spend, "ShopOffer", SpendInfo::PropertyTable::Object(), ItemId()});
}

void ShopOffer::UpdatePaymentMethod(std::shared_ptr<IPaymentMethod> paymentMethod) {
    _paymentMethod = std::move(paymentMethod);
    // Raised after the swap, so that listeners who ask for `PaymentMethod()` get the new one.
    Refresh();
}

// Takes the method as a parameter, so a derived offer can pay with one other than
// `_paymentMethod`.
void ShopOffer::Attempt(std::shared_ptr<IPaymentMethod> paymentMethod, SpendInfo transactionInfo) {
    // `_services` is a reference, so a gear service that is set after this offer was made is still
    // seen here.
    ORVANE_ASSERT(_services.GearPieceAdder, "The shop cannot sell before it has been given the gear service");
    // Asked again at the press, since the method may have been used up after the offer was shown.
    if (!_services.Validator.IsPaymentMethodUsable(*_model, paymentMethod->Index())) return;

    // A purchase may replace the method and take the offer off the screen: the callbacks keep both.
    const auto self = shared_from_this();
    paymentMethod->TryPurchase([self, paymentMethod] { self->OnOfferPurchasedSuccessfully(*paymentMethod); },
                               [self](PaymentFailureReasons reason, const std::string& context) {
                                   self->OnPurchaseFailed.Raise(reason, context);
                               },
                               std::move(transactionInfo));
}

// The payouts come first, so `PayoutsAwarded()` already describes this purchase when the listener
// gets the offer. It is told `paidWith` because the present method may be a different one by now.
void ShopOffer::OnOfferPurchasedSuccessfully(const IPaymentMethod& paidWith) {
    AwardPayouts();
    _services.PurchaseListener.UpdateSaveDataForPurchasedShopOffer(*this, paidWith);
}

GearPiece ShopOffer::DetermineRandomGearItem(const GearPieceGroupData& dropTable, const RandomGearDataModel& odds) {
    return RandomGearPieceProvider(dropTable, odds).GetRandomGearPiece();
}

void ShopOffer::AwardPayouts() {
    // The same offer can be bought repeatedly, and the popup must show this purchase alone.
    _payoutsAwarded.clear();
    for (const auto& payout : *_payouts) {
        // Cast to a `shared_ptr` because the currency payout itself goes into the awarded list;
        // the gear kinds are only read.
        if (const auto currency = std::dynamic_pointer_cast<CurrencyPayoutModel>(payout))
            AddCurrencyPayoutToInventory(currency);
        else if (const auto* gear = As<GearPayoutModel>(payout))
            AddSpecificGearItemToInventory(*gear);
        else if (const auto* roll = As<RandomGearPayoutModel>(payout))
            DetermineAndAddRandomGearItemToInventory(*roll);
    }
    // One request covers the whole purchase, after the last payout has been added.
    _services.RewardPopupRequester.ShowPopupWithRewards(_payoutsAwarded);
}

void ShopOffer::AddCurrencyPayoutToInventory(const std::shared_ptr<CurrencyPayoutModel>& payout) {
    _services.InventoryProvider.Inventory()->ModifyQuantity(payout->CurrencyType, payout->Quantity,
                                                            {CurrencyChangeReason::ShopPurchase, ItemId()});
    // The awarded list shares this object with the offer's payouts, so whoever shows the list must
    // not change it.
    _payoutsAwarded.push_back(payout);
}

void ShopOffer::AddSpecificGearItemToInventory(const GearPayoutModel& payout) {
    GearPieceData* data = _services.GearPieceDataProvider->GetGearPieceDataById(payout.GearPieceId);
    // A piece without data is left out of the awarded list too, and the remaining payouts are
    // still given.
    if (!data) {
        Framework::Logging::LogUtils::ErrorLog("ShopOffer failed to add gear piece with ID = " + payout.GearPieceId);
        return;
    }
    AddGearItemToInventoryInternal(GearPiece::Create(*data, payout.Quality, payout.GearLevel));
}

void ShopOffer::DetermineAndAddRandomGearItemToInventory(const RandomGearPayoutModel& payout) {
    // The offer would not have been listed if its roll could fail.
    const RandomGearDataModel& odds = payout.RandomGearData;
    const GearPieceGroupData& dropTable = *Assets::Load<GearPieceGroupData>(odds.GearPieceGroupPath);
    AddGearItemToInventoryInternal(DetermineRandomGearItem(dropTable, odds));
}

// Both gear paths end here. The piece is noted with the quality and level it really has, so the
// popup shows a roll just like a fixed piece.
void ShopOffer::AddGearItemToInventoryInternal(const GearPiece& piece) {
    _services.GearPieceAdder->AddGear({piece});
    _payoutsAwarded.push_back(
        std::make_shared<GearPayoutModel>(piece.Data->GearId, piece.State->Quality, piece.State->Level));
}

}  // namespace Veskar::Mirel::Game::Shop
