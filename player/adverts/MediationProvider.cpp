/*
 * Passes the game's calls to the advert network and turns the network's reports into the game's
 * own events. The listener only drops reports into the inbox; `Update` takes them out, sorts them,
 * handles them one by one and then looks whether a closed rewarded show can be ended. That show is
 * a single record: replaced at each request, wiped when the advert opens, marked by the reward and
 * the close. Interstitial reports go straight to callbacks instead. Only the inbox is locked, so
 * all other state belongs to the thread that calls `Update`.
 */
#include "player/adverts/MediationProvider.h"

#include <algorithm>
#include <mutex>

#include "engine/assets/Assets.h"
#include "engine/base/Clock.h"
#include "engine/device/Device.h"
#include "engine/device/Lifecycle.h"
#include "framework/debug/DebugManager.h"
#include "player/adverts/MediationSettings.h"

namespace Veskar::Core::AdService {
namespace {

const auto k_mediationLog = Debug::DebugManager::GetDebug<MediationProvider>();

constexpr float k_availabilityCheckSeconds = 100;
constexpr double k_secondsForReward = 5;  // from the close of an advert on, while the game is in front

enum class EventPriority { High, Default, Low };

// An opened report wipes the record of the show, so it goes first: handled after a reward of the
// same batch, it would lose that reward. A batch of closed, rewarded, opened is handled as opened,
// rewarded, closed.
EventPriority PriorityOf(const MediationProviderEvent& event) {
    using enum MediationEventType;
    if (event.Type == RewardedAdOpened) return EventPriority::High;
    if (event.Type == RewardedAdClosed || event.Type == InterstitialAdClosed) return EventPriority::Low;
    return EventPriority::Default;
}

template <class Number>
JsonValue NumberOrNull(const std::optional<Number>& number) {
    return number ? JsonValue(*number) : JsonValue();
}

}  // namespace

IsImpressionData::IsImpressionData(const MediationImpression& impression)
    : ImpressionData(impression.Placement, impression.AllData, MediationProvider::ProviderName) {
    // `AdProviderName` reads "ad_provider" back, so that key must stay in step with it. Numbers
    // the network left out are stored as null rather than 0, which would read as a real price.
    const JsonValue::Member details[] = {
        {"creative_id", impression.CreativeId},
        {"placement_id", impression.InstanceId},
        {"placement_type", impression.AdUnit},
        {"price", NumberOrNull(impression.Revenue)},
        {"currency_code", "USD"},
        {"price_accuracy", impression.Precision},
        {"ad_provider", impression.AdNetwork},
        {"placement_name", impression.Placement},
        {"ab_group", impression.AbGroup},
        {"lifetime_revenue", NumberOrNull(impression.LifetimeRevenue)},
        {"auction_id", impression.AuctionId},
        {"format", impression.AdFormat},
        {"mediation_ad_unit_name", impression.MediationAdUnitName},
        {"mediation_ad_unit_id", impression.MediationAdUnitId},
        {"country", impression.Country},
        {"segment_name", impression.SegmentName},
        {"instance_name", impression.InstanceName},
        {"encrypted_cpm", impression.EncryptedCPM},
        {"conversion_value", NumberOrNull(impression.ConversionValue)},
    };
    for (const auto& [key, value] : details) _details.Set(key, value);
}

class MediationProvider::Inbox {
public:
    void Add(MediationProviderEvent event) {
        const std::lock_guard lock(_mutex);
        _waiting.push_back(std::move(event));
    }

    std::vector<MediationProviderEvent> TakeAll() {
        const std::lock_guard lock(_mutex);
        // The lock covers only the swap. No listener runs under it, and reports that come while a
        // batch is handled wait for the next `Update`.
        return std::exchange(_waiting, {});
    }

private:
    std::mutex _mutex;
    std::vector<MediationProviderEvent> _waiting;
};

MediationProvider::MediationProvider(std::shared_ptr<IMediationSdk> sdk)
    : _sdk(std::move(sdk)), _events(std::make_shared<Inbox>()) {
    AvailabilityCheckTimestep = k_availabilityCheckSeconds;
    Lifecycle::OnPause().Subscribe(this, [this](bool isPaused) {
        if (!isPaused && IsAwaitingReward()) _rewardedShow.ClosedAt = Clock::RunningTime();
    });
}

void MediationProvider::Initialise(const AdIds&) {
    if (!_sdk) return;

    // The lambda shares the inbox and does not hold `this`, so a report that comes after the
    // provider is gone still has a place to land. It is set before `Init` so that reports made
    // during the start are caught.
    _sdk->SetListener([events = _events](MediationProviderEvent event) { events->Add(std::move(event)); });
    _sdk->SetMetaData("is_test_suite", "enable");

    const auto* settings = Assets::Load<MediationSettings>(MediationSettings::ResourcePath);
    const VendorIdsSettings appKeys = settings ? settings->mediationIds : VendorIdsSettings();
    // A store for which `IdFor` has none leaves the network uninitialised.
    if (const auto appKey = appKeys.IdFor(BuildManager::Build::Data().StoreVendor))
        _sdk->Init(*appKey, {MediationAdUnit::RewardedVideo, MediationAdUnit::Interstitial});
    if (Device::IsDebugBuild()) _sdk->SetAdaptersDebug(true);
}

void MediationProvider::SetUserId(const std::string& userId) {
    if (_sdk) _sdk->SetUserId(userId);
}

void MediationProvider::SetConsent(bool hasConsent) {
    if (_sdk) _sdk->SetConsent(hasConsent);
}

void MediationProvider::ShowTestSuite() {
    if (!_sdk) return;
    _sdk->ValidateIntegration();
    _sdk->LaunchTestSuite();
}

void MediationProvider::RequestAndShowAd(const std::string& adId) {
    _lastShownUnit = MediationAdUnit::RewardedVideo;
    // The new record is in place before the network is called, and the old one is kept aside for
    // the completion below.
    const RewardedShow last = std::exchange(_rewardedShow, {.AdId = adId});
    if (_sdk) _sdk->ShowRewardedVideo(adId);
    // An advert closed at 40 s without a reward would wait until 45 s; if the next is asked for at
    // 42 s, its completion is told now, as not rewarded.
    if (last.ClosedAt) OnCompletion.Raise(last.AdId, last.IsRewarded);  // the next one ends the wait for its reward
}

void MediationProvider::RequestInterstitialAd() {
    // No report could ever end this request, so it ends as failed at once.
    if (!_sdk) return EndInterstitialRequest(false);
    _sdk->LoadInterstitial();
}

void MediationProvider::ShowInterstitialAd(const std::string& adId) {
    _lastShownUnit = MediationAdUnit::Interstitial;
    // Kept because the click and close callbacks are given this id, not the placement in the
    // report.
    _showingInterstitialPlacementId = adId;
    if (_sdk) _sdk->ShowInterstitial(adId);
}

void MediationProvider::Update(float) {
    std::vector<MediationProviderEvent> batch = _events->TakeAll();
    // Stable, so that reports of equal priority keep the order in which they arrived.
    std::ranges::stable_sort(batch, {}, PriorityOf);
    // A listener that throws at the impression must not cost the player the reward that follows it.
    const auto guarded = [](const auto& tell) {
        try {
            tell();
        } catch (const std::exception&) {
            k_mediationLog->Error("A listener failed on an event of the advert network", std::current_exception());
        }
    };
    // Each event has its own guard: the batch has already left the inbox, so whatever one failure
    // skipped would be lost.
    for (const MediationProviderEvent& event : batch) guarded([&] { Handle(event); });
    guarded([&] { EndClosedShow(); });
}

void MediationProvider::Handle(const MediationProviderEvent& event) {
    const std::string adId = _rewardedShow.AdId;  // a listener may start the next show
    switch (event.Type) {
        using enum MediationEventType;
        case RewardedAdOpened:
            // Whatever was told since it was asked for came late from the one before.
            _rewardedShow = {.AdId = adId, .AuctionId = event.AuctionId};
            return;
        case RewardedAdClicked: return OnClick.Raise(event.Placement);
        // Or-ed in, so that a late report of another auction cannot take back a reward already
        // noted.
        case RewardedAdRewarded: _rewardedShow.IsRewarded |= IsOfThisShow(event); return;
        case RewardedAdShowFailed: return OnShowFailure.Raise(adId, MapErrorToFailure(event.ErrorCode));
        case RewardedAdClosed:
            // Only starts the wait. `EndClosedShow` tells the completion after the whole batch,
            // when a reward in it has been counted.
            if (IsOfThisShow(event)) _rewardedShow.ClosedAt = Clock::UnscaledTime();
            return;
        case InterstitialAdReady: _isInterstitialRequested = true; return EndInterstitialRequest(true);
        case InterstitialAdLoadFailed: return EndInterstitialRequest(false);
        case InterstitialAdClicked: return Notify(_interstitial.Clicked, _showingInterstitialPlacementId, ProviderName);
        // Taken out of its slot before the call: it is told once at most, and a new callback set
        // from within it is not overwritten.
        case InterstitialAdShowFailed: return Notify(std::exchange(_interstitial.ShowFailed, {}));
        case InterstitialAdClosed: return Notify(_interstitial.Closed, _showingInterstitialPlacementId, ProviderName);
        case ImpressionDataReady: return HandleImpression(event.Impression);
    }
}

bool MediationProvider::IsOfThisShow(const MediationProviderEvent& event) const {
    const std::string& known = _rewardedShow.AuctionId;
    // Only two known ids that differ prove a report to be of another advert. If either is empty
    // the report is accepted, since a reward is not to be lost for want of an id.
    return known.empty() || event.AuctionId.empty() || event.AuctionId == known;
}

void MediationProvider::EndClosedShow() {
    const auto [adId, auctionId, isRewarded, closedAt] = _rewardedShow;  // a listener may start the next show
    // With a reward the show ends at once. Without one, a show closed at 40 s is held until 45 s,
    // and a reward at 43 s ends it in that same `Update`.
    if (!closedAt || (!isRewarded && Clock::UnscaledTime() < *closedAt + k_secondsForReward)) return;

    // Cleared before the event is raised, so that a throwing listener cannot cause a second
    // completion and a show started by a listener is not wiped. The auction id stays, to tell late
    // reports apart.
    _rewardedShow = {.AdId = adId, .AuctionId = auctionId};
    OnCompletion.Raise(adId, isRewarded);
}

void MediationProvider::HandleImpression(const MediationImpression& reported) {
    k_mediationLog->DebugFormat("Impression data: {0}", reported.AllData);
    IsImpressionData impression(reported);
    // The unit shown last decides who is told. Before the first show there is none, and the
    // impression is only logged.
    if (_lastShownUnit == MediationAdUnit::RewardedVideo) {
        OnShow.Raise(reported.Placement, impression);
    } else if (_lastShownUnit == MediationAdUnit::Interstitial) {
        Notify(_interstitial.Shown, impression);
    }
}

AdFailure MediationProvider::MapErrorToFailure(int code) {
    using enum AdFailure;
    constexpr std::pair<int, AdFailure> failures[] = {
        {509, PlacementUnavailable},
        {510, PlacementUnavailable},
        {1023, PlacementUnavailable},
        {520, NoInternetConnection},
        {524, ReachedPlacementLimitPerPace},
        {526, ReachedDailyCapPerSession},
        {1007, AuctionError},
        {1022, ShowWhenAlreadyShowing},
        {1036, ShowWhenAlreadyShowing},
        {1037, RequestWhenAlreadyShowing},
        {1056, RequestWhenAlreadyShowing},
        {1055, RequestTimeout},
    };
    // Several codes share one failure: 1022 and 1036 both give `ShowWhenAlreadyShowing`. A code
    // that is not in the table gives `Unknown`.
    for (const auto& [known, failure] : failures) {
        if (known == code) return failure;
    }
    return Unknown;
}

}  // namespace Veskar::Core::AdService
