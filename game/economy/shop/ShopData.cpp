/*
 * Tidies and checks the shipped shop once it is loaded. The list of sections is made to exist and
 * freed of nulls first, since the check then walks it. The first offer with a bad number ends the
 * load with an error that names its item id.
 */
#include "game/economy/shop/ShopData.h"

#include "engine/base/Casts.h"
#include "engine/base/Errors.h"
#include "engine/base/Format.h"

namespace Veskar::Mirel::Game::Shop {
namespace {

constexpr int k_minDailyResetTime = 0;
// The last second of a day: 24 * 3600 - 1.
constexpr int k_maxDailyResetTime = 86399;

bool IsWithinBounds(const IOfferPaymentMethodModel* method) {
    if (const auto* free = As<FreePaymentMethodModel>(method)) return free->Limit >= 1;
    if (const auto* spend = As<CurrencySpendPaymentMethodModel>(method)) return spend->Limit >= 1;
    const auto* advert = As<AdWatchPaymentMethodModel>(method);
    // A method of some other kind has no numbers to check here and passes.
    return !advert || (advert->DailyLimit >= 1 && advert->DailyResetTime >= k_minDailyResetTime &&
                       advert->DailyResetTime <= k_maxDailyResetTime);
}

void CheckBounds(const ShopOfferModel& offer) {
    const auto* chest = As<GearChestOfferModel>(&offer);
    // Checked even when `HasAssuredRarity` is off.
    bool isSound = !chest || chest->AssuredAfterAttemptCount >= 1;
    for (const auto& method : offer.GetPaymentMethods()) isSound = isSound && IsWithinBounds(method.get());
    if (!isSound) throw Error(Format("\"{0}\" has a count below 1, or a reset time outside the day", offer.ItemId));
}

}  // namespace

void ShopData::OnLoaded() {
    if (!DataModel.Sections) DataModel.Sections.emplace();
    // Null offers inside a section stay in place; `ForEachOffer` skips them.
    std::erase(*DataModel.Sections, nullptr);
    ForEachOffer(*DataModel.Sections, CheckBounds);
}

}  // namespace Veskar::Mirel::Game::Shop
