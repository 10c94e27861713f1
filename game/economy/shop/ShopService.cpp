#include "game/economy/shop/ShopService.h"

#include <algorithm>

#include "engine/base/Casts.h"
#include "framework/logging/LogUtils.h"
#include "game/economy/account/ActiveAccountService.h"
#include "game/economy/account/ArenaAccountProgression.h"
#include "game/economy/events/GameEvents.h"
#include "game/economy/events/IGameEvents.h"
#include "game/economy/gear/GearService.h"
#include "game/economy/payment/AdWatchPaymentMethod.h"
#include "game/economy/shop/CurrencyOffer.h"
#include "game/economy/shop/GearChestShopOffer.h"
#include "game/economy/shop/IRewardPresenter.h"
#include "game/economy/shop/OfferFlaws.h"
#include "game/economy/shop/ShopData.h"
#include "services/timeservice/ITimeProvider.h"

namespace Veskar::Mirel::Game::Shop {

namespace Analytics = Veskar::Game::Services::Analytics;

namespace {

/// For an advert, its day.
TimeSpan LongestRestOf(const IOfferPaymentMethodModel* method) {
    if (const auto* advert = As<AdWatchPaymentMethodModel>(method))
        return TimeSpan::FromDays(1) + TimeSpan::FromSeconds(advert->DailyResetTime);
    if (const auto* spend = As<CurrencySpendPaymentMethodModel>(method))
        return TimeSpan::FromSeconds(spend->CooldownTimeSeconds);
    const auto* free = As<FreePaymentMethodModel>(method);
    return TimeSpan::FromSeconds(free ? free->CooldownTimeSeconds : 0);
}

}  // namespace

ShopService::ShopService(ShopData& shopData, const Core::RemoteSettingsService::IRemoteSettingsService& remoteSettings,
                         Core::TimeService::ITimeProvider& timeProvider, ActiveAccountService& accountService,
                         IPaymentMethodFactory& paymentMethodFactory, Analytics::IGameEvents& analytics)
    : _shopData(shopData),
      _timeProvider(timeProvider),
      _accountService(accountService),
      _analytics(analytics),
      _purchases(accountService),
      _seenPacks(accountService),
      _offerServices{.InventoryProvider = accountService,
                     .PurchaseListener = *this,
                     .RewardPopupRequester = *this,
                     .Validator = _validator,
                     .AttemptsProvider = _purchases,
                     .AdInformationProvider = _purchases,
                     .BonusProvider = _purchases},
      _factory(paymentMethodFactory, _offerServices) {
    if (const auto remote = ShopData::RemoteDataModel(remoteSettings)) shopData.ApplyOverride(*remote);
    ForEachOffer(*GetShopDataModel().Sections, [this](const ShopOfferModel& offer) {
        const PaymentMethodList methods = offer.GetPaymentMethods();
        for (int index = 0; index < std::ssize(methods); ++index)
            _restTimes.emplace(PurchaseReference(offer.ItemId, index), LongestRestOf(methods[index].get()));
    });
}

void ShopService::RegisterGearPieceServiceToShopOfferFactory(const std::shared_ptr<GearService>& gearService) {
    _offerServices.GearPieceAdder = gearService;
    _offerServices.GearPieceDataProvider = gearService;
}

void ShopService::Update() {
    // The time may also jump back, when the server corrects a device that was ahead.
    const DateTime now = _timeProvider.UtcNow();
    if ((now - _lastTick).Abs() < TimeSpan::FromSeconds(1)) return;
    _lastTick = now;

    ItemIds changed;
    _purchases.UpdateCooldowns(now, _restTimes, changed);
    if (!changed.empty()) OnOffersUpdated.Raise(changed);
    OnTimersUpdated.Raise();
}

const ShopDataModel& ShopService::GetShopDataModel() const {
    return _shopData.DataModel;
}

template <class Offer, class Model>
Offers<Offer> ShopService::GetValidOffers(const OfferModels<Model>& models) const {
    Offers<Offer> offers;
    for (const auto& model : models) {
        if (!model) continue;
        if (const auto flaw = FindFlaw(*model)) {
            Framework::Logging::LogUtils::WarningLog(
                Format("The offer \"{0}\" is not listed: {1}", model->ItemId, *flaw));
        } else if (_validator.IsShopOfferValid(*model)) {
            offers.push_back(_factory.GetShopOfferForModel(model));
        }
    }
    return offers;
}

Offers<CurrencyOffer> ShopService::GetValidCurrencyOffers(const OfferModels<CurrencyOfferModel>& models) const {
    return GetValidOffers<CurrencyOffer>(models);
}

Offers<GearChestShopOffer> ShopService::GetValidGearChestOffers(const OfferModels<GearChestOfferModel>& models) const {
    return GetValidOffers<GearChestShopOffer>(models);
}

Offers<ShopOffer> ShopService::GetValidPackOffers(const OfferModels<PackOfferModel>& models) const {
    OfferModels<PackOfferModel> shown = models;
    std::erase_if(shown, [this](const auto& pack) { return pack && !IsShown(*pack); });
    return GetValidOffers<ShopOffer>(shown);
}

bool ShopService::HasSeenPackOffer() const {
    return std::ranges::none_of(PacksOfTheBadge(), [this](const auto& pack) {
        return pack && IsShown(*pack) && !_seenPacks.HasSeenPackOffer(pack->ItemId);
    });
}

void ShopService::UpdatePackSeen() {
    bool hasSeenAny = false;
    for (const auto& pack : PacksOfTheBadge()) {
        if (!pack || !pack->HasShowConditions || !IsPackConditionsMet(pack->ShowCondition.get())) continue;
        _seenPacks.UpdateHasSeenPackOffer(pack->ItemId, true);
        hasSeenAny = true;
    }
    if (hasSeenAny) _seenPacks.WriteDataToAccount();
}

OfferModels<PackOfferModel> ShopService::PacksOfTheBadge() const {
    for (const auto& section : *GetShopDataModel().Sections) {
        if (const auto* packs = As<PackSectionModel>(section)) return packs->Packs;
    }
    return {};
}

bool ShopService::IsPackConditionsMet(const IPackConditional* condition) const {
    return condition &&
           condition->Check(_accountService.ActiveAccount()->ArenaAccountProgression.GetMaxUnlockedArena());
}

bool ShopService::IsShown(const PackOfferModel& pack) const {
    if (pack.HasShowConditions && !IsPackConditionsMet(pack.ShowCondition.get())) return false;
    return !pack.HasHideConditions || !IsPackConditionsMet(pack.HideCondition.get());
}

void ShopService::UpdateSaveDataForPurchasedShopOffer(ShopOffer& offer, const IPaymentMethod& paymentMethod) {
    _accountService.ActiveAccount()->RequestSave(true, true);

    const auto* currencyOffer = As<CurrencyOffer>(&offer);
    const bool hasPaidBonus = currencyOffer && currencyOffer->HasBonusPayoutAvailable();
    if (hasPaidBonus) _purchases.AddBonusPurchaseAsClaimed(offer.ItemId());

    TryUpdateShopPurchaseLimit(offer, paymentMethod);
    LogPurchasedOffer(offer);
    if (hasPaidBonus) OnOffersUpdated.Raise({offer.ItemId()});
}

void ShopService::OnGearChestOpen(const std::string& gearChestId, bool isUnderAssuredQuality) {
    if (isUnderAssuredQuality)
        _purchases.IncreaseAttemptsOnGearChest(gearChestId);
    else
        _purchases.ResetAssuranceForGearChest(gearChestId);
}

void ShopService::ShowPopupWithRewards(const PayoutList& rewards) {
    if (_rewardPresenter && _flowStack)
        _rewardPresenter->PresentRewards(*_flowStack, _gearIconProvider, rewards, _particleHandler);
}

void ShopService::TryUpdateShopPurchaseLimit(ShopOffer& offer, const IPaymentMethod& paymentMethod) {
    const bool isChest = As<GearChestShopOffer>(&offer) != nullptr;
    if (!paymentMethod.HasLimit()) {
        if (isChest) offer.Refresh();
        return;
    }

    const std::string reference = PurchaseReference(offer.ItemId(), paymentMethod.Index());
    _purchases.TrackLimitedPurchaseForId(reference);

    if (const auto* advert = As<AdWatchPaymentMethod>(&paymentMethod)) {
        UpdateAdWatchPaymentMethod(reference, *advert);
        if (isChest) return offer.Refresh();  // it keeps its main method
    } else {
        const int remaining = offer.GetRemainingPurchases(_purchases);
        if (remaining > 0) return offer.UpdateLimitedPurchaseDisplay(remaining);
        _purchases.SetCooldownEndTimeForId(reference, _timeProvider.UtcNow().AddSeconds(paymentMethod.Cooldown()));
    }
    UpdateShopOfferPaymentMethodOrRemove(offer);
}

void ShopService::UpdateAdWatchPaymentMethod(const std::string& reference, const AdWatchPaymentMethod& advert) {
    const DateTime now = _timeProvider.UtcNow();
    _purchases.SetAdCooldownEndTimeForId(reference, now.AddSeconds(advert.Cooldown()));

    // The first watch begins the advert's day. That ends at tomorrow's reset, even if today's is still to come.
    if (!_purchases.IsPaymentMethodOnCooldown(reference))
        _purchases.SetCooldownEndTimeForId(reference, now.Date().AddDays(1).AddSeconds(advert.DailyResetTime()));
}

void ShopService::UpdateShopOfferPaymentMethodOrRemove(ShopOffer& offer) {
    if (_validator.IsShopOfferValid(offer.Model()))
        _factory.UpdateShopOfferPaymentMethod(offer);
    else
        OnOfferInvalidated.Raise(offer.ItemId());
}

void ShopService::LogPurchasedOffer(const ShopOffer& offer) {
    Analytics::PurchaseContentsData contents;
    for (const auto& payout : offer.PayoutsAwarded()) {
        if (const auto* currency = As<CurrencyPayoutModel>(payout))
            contents.ProcessCurrencyPayout(currency->CurrencyType, currency->Quantity);
        else if (const auto* gear = As<GearPayoutModel>(payout))
            contents.ProcessGearPayout(gear->GearPieceId, gear->Quality, gear->GearLevel);
    }
    _analytics.SendEvent(Analytics::GearChestOpenedEvent({"ShopOffer", offer.PurchaseDataReference(), contents}));
}

}  // namespace Veskar::Mirel::Game::Shop
