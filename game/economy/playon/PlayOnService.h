#pragma once

// A fallen hero may play on a few times a run, for a price or an advert. This keeps the counts and makes the two
// offers; bringing the hero back is for whoever attempts them. A run begins with `Reset(false)`, and each fall asks
// `CanPlayOn`. A watch is saved at once, on the device; a price waits for the next save.
//
// The application makes it after the payment method factory, from "Data/Settings/PlayOnData", and registers it. It
// needs no start and no tick. What it is given must outlive it.

#include "framework/service/IService.h"
#include "game/economy/payment/AdWatchSaveData.h"
#include "game/economy/payment/IAdAvailabilityProvider.h"
#include "game/economy/payment/IOfferProvider.h"
#include "game/economy/payment/IPaymentMethodFactory.h"
#include "game/economy/playon/IPlayOnService.h"
#include "game/economy/playon/PlayOnData.h"
#include "services/timeservice/ITimeProvider.h"

namespace Veskar::Game::Services::Ads {
struct IAdRequester;
}

namespace Veskar::Mirel::Game::PlayOn {

/// The adverts of the latest run. Their cooldown is only told: the next run's start is what clears them.
class PlayOnAdWatchSaveData : public Offer::AdWatchSaveData {
public:
    explicit PlayOnAdWatchSaveData(const AccountService& saveDataProvider)
        : AdWatchSaveData(saveDataProvider, k_adWatchesKey, k_adCooldownKey, SaveTo::Device) {}

private:
    static constexpr const char* k_adWatchesKey = "playon_ad_watches_today";
    static constexpr const char* k_adCooldownKey = "playony_ad_watches_cooldown";  // saves spell it so
};

class PlayOnService final : public Framework::Service::IService,
                            public IPlayOnService,
                            public Offer::IOfferProvider,
                            public Offer::IAdAvailabilityProvider,
                            public Referable {
public:
    /// Without remote settings the asset's values hold. The requester is never asked: a rewarded advert loads itself.
    PlayOnService(PlayOnData& playOnData, Shop::IPaymentMethodFactory& paymentMethodFactory,
                  Core::TimeService::ITimeProvider& timeProvider,
                  const Framework::Account::AccountService<GameAccount>& saveDataProvider,
                  Veskar::Game::Services::Ads::IAdRequester&,
                  Core::RemoteSettingsService::IRemoteSettingsService* remoteSettingsService);

    const PlayOnDataModel& Data() const { return _playOnData.DataModel; }
    int PlayOnAmount() const { return Data().PlayOnAmount; }

    void Reset(bool requestSave);
    /// A yes uses one up, whether it is then bought or not.
    [[nodiscard]] bool CanPlayOn();

    int Cost() const override { return Data().CurrencyAmount; }
    CurrencyType Type() const override { return Data().CurrencyType; }
    bool PlayerHasEnoughCurrency(Shop::PaymentFailureReasons& reason) const override;

    std::shared_ptr<Offer::Offer<Shop::AdWatchPaymentMethod>> GetAdWatchOffer() override;
    std::shared_ptr<Offer::Offer<Shop::CurrencySpendPaymentMethod>> GetCurrencySpendOffer() override;
    /// In this run.
    int GetAvailableAdsToday() const override;
    TimeSpan GetTimeUntilAdCooldownEnds() const override;

private:
    void OnAdWatched();
    void UpdatePlayOnData();

    PlayOnData& _playOnData;
    Shop::IPaymentMethodFactory& _paymentMethodFactory;
    Core::TimeService::ITimeProvider& _timeProvider;
    Core::RemoteSettingsService::IRemoteSettingsService* _remoteSettingsService;
    PlayOnAdWatchSaveData _adWatchSaveData;
    int _playOnUsed = 0;
};

}  // namespace Veskar::Mirel::Game::PlayOn
