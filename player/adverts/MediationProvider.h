#pragma once

// The provider of the game: the bridge to the advert network. What the network reports, on whatever thread, waits for
// the next `Update`. There a frame's reports are put in order, so that a reward is known before the close is told. A
// reward that comes some seconds later still counts, so one that was closed early is told of only then.

#include <memory>

#include "player/adverts/AdProvider.h"
#include "player/adverts/IMediationSdk.h"
#include "player/adverts/ImpressionData.h"
#include "player/consent/ConsentManagementService.h"

namespace Veskar::Core::AdService {

/// An impression of the network, with the details that analytics reads.
class IsImpressionData final : public ImpressionData {
public:
    explicit IsImpressionData(const MediationImpression& impression);

    /// The network that supplied the advert.
    std::string AdProviderName() const { return _details["ad_provider"].Text(); }
};

class MediationProvider final : public AdProvider, public ConsentManagement::IConsentReceiver {
public:
    static constexpr const char* ProviderName = "mediation";

    /// Without a network there is never an advert.
    explicit MediationProvider(std::shared_ptr<IMediationSdk> sdk);

    void Initialise(const AdIds& adIds) override;
    void SetUserId(const std::string& userId) override;
    void Update(float seconds) override;
    void ShowTestSuite() override;
    void GrantGdprConsent() override { SetConsent(true); }
    void RevokeGdprConsent() override { SetConsent(false); }
    void OnPlacementsUpdate(const AdIds&) override {}

    bool HasProgressiveLoading() const override { return true; }
    void RequestAd(const std::string&) override {}
    bool CheckAndShowAd(const std::string&) override { return false; }
    void RequestAndShowAd(const std::string& adId) override;
    bool IsAvailable(const std::string&) const override { return _sdk && _sdk->IsRewardedVideoAvailable(); }
    bool IsRequesting() const override { return false; }
    bool IsShowing() const override { return false; }
    bool IsAwaitingReward() const override { return _rewardedShow.ClosedAt.has_value(); }

    std::string ConsentReceiverVendorId() const override { return ProviderName; }
    void OnConsentChanged(bool hasConsent) override { SetConsent(hasConsent); }
    void OnConsentManagementReady(bool hasConsent) override { SetConsent(hasConsent); }

    static AdFailure MapErrorToFailure(int code);

private:
    class Inbox;
    struct RewardedShow {
        std::string AdId;
        std::string AuctionId;
        bool IsRewarded = false;
        std::optional<double> ClosedAt;  // unscaled; none again once its end is told
    };

    void RequestInterstitialAd() override;
    void ShowInterstitialAd(const std::string& adId) override;
    void SetConsent(bool hasConsent);
    void Handle(const MediationProviderEvent& event);
    void HandleImpression(const MediationImpression& reported);
    /// False for a late report of an earlier advert.
    bool IsOfThisShow(const MediationProviderEvent& event) const;
    void EndClosedShow();

    std::shared_ptr<IMediationSdk> _sdk;
    std::shared_ptr<Inbox> _events;                 // shared with the network's threads
    std::optional<MediationAdUnit> _lastShownUnit;  // to which the next impression belongs
    RewardedShow _rewardedShow;                     // the latest
    std::string _showingInterstitialPlacementId;
};

}  // namespace Veskar::Core::AdService
