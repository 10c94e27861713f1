#include "game/economy/shop/GearChestShopOffer.h"

#include "game/economy/gear/RandomGearPieceProvider.h"

namespace Veskar::Mirel::Game::Shop {

int GearChestShopOffer::PullsUntilAssuredRarity() const {
    // Remote settings may have lowered the count since the attempts were made.
    const int attempts = _services.AttemptsProvider.GetGearChestAttemptsForId(ItemId());
    return attempts < _chest.AssuredAfterAttemptCount ? _chest.AssuredAfterAttemptCount - attempts : 1;
}

bool GearChestShopOffer::HasValidAdWatchPaymentMethod() const {
    return _adWatchPaymentMethod && _services.AdInformationProvider.IsAdValid(PurchaseAsAdDataReference(),
                                                                              _adWatchPaymentMethod->PurchaseLimit());
}

TimeSpan GearChestShopOffer::GetTimeUntilAdAvailable(DateTime now) const {
    if (!_adWatchPaymentMethod) return TimeSpan::Zero();
    return _services.AdInformationProvider.GetTimeUntilAdCanBeWatched(now, PurchaseAsAdDataReference(),
                                                                      _adWatchPaymentMethod->PurchaseLimit());
}

void GearChestShopOffer::ProcessGearChestAdWatchAttempt() {
    if (_adWatchPaymentMethod) Attempt(_adWatchPaymentMethod, {CurrencyChangeReason::Spend, "GearChestShopOffer"});
}

std::string GearChestShopOffer::PurchaseAsAdDataReference() const {
    return PurchaseReference(ItemId(), _adWatchPaymentMethod->Index());
}

GearPiece GearChestShopOffer::DetermineRandomGearItem(const GearPieceGroupData& dropTable,
                                                      const RandomGearDataModel& odds) {
    const RandomGearPieceProviderWithBias provider(dropTable, odds);
    if (!_chest.HasAssuredRarity) return provider.GetRandomGearPiece();

    const bool shouldAssureQualityInDrop = PullsUntilAssuredRarity() == 1;
    _services.PurchaseListener.OnGearChestOpen(ItemId(), !shouldAssureQualityInDrop);
    return shouldAssureQualityInDrop ? provider.GetRandomGearPieceWithBias(_chest.AssuredRarity)
                                     : provider.GetRandomGearPiece();
}

}  // namespace Veskar::Mirel::Game::Shop
