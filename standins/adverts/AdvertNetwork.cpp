/*
 * Runs one advert at a time and turns what happens to its panel into the events a mediation
 * listener expects. Show opens the panel, reports the opening, waits for the panel's end and
 * reports the closing. Report hands each batch to a worker thread, while the state of the show
 * stays with the coroutine.
 */
#include "standins/adverts/AdvertNetwork.h"

#include "engine/base/Format.h"
#include "engine/base/Tasks.h"
#include "standins/adverts/AdvertPanel.h"

namespace Veskar::StandIns {
namespace {

using Core::AdService::MediationEventType;
using Core::AdService::MediationImpression;
using Core::AdService::MediationProviderEvent;
using enum Core::AdService::MediationEventType;

constexpr int k_noAdvertCode = 509;
constexpr int k_alreadyShowingCode = 1022;

// The first rewarded show at "shop" gives the text "rewarded_video 1 at shop".
MediationImpression ImpressionOf(const std::string& placement, bool isRewarded, int number) {
    const std::string unit = isRewarded ? "rewarded_video" : "interstitial";
    return {.AllData = Format("{0} {1} at {2}", unit, number, placement),
            .Placement = placement,
            .CreativeId = "panel",
            .InstanceId = AdvertNetwork::Name,
            .AdUnit = unit,
            .AdFormat = unit,
            .AdNetwork = AdvertNetwork::Name,
            .Revenue = 0,
            .LifetimeRevenue = 0,
            .MediationAdUnitId = unit};
}

}  // namespace

// Nothing is loaded; the answer depends only on whether Init was called.
void AdvertNetwork::LoadInterstitial() {
    Report({{_isInitialised ? InterstitialAdReady : InterstitialAdLoadFailed}});
}

// Takes the placement by value, as it is still needed after the waits, when the caller's string
// may be gone.
Task<> AdvertNetwork::Show(std::string placement, bool isRewarded) {
    AdvertPanel* panel = _isInitialised && !_isShowing && !FailureCode ? AdvertPanel::Open(isRewarded) : nullptr;
    if (!panel) {
        // A set FailureCode goes first, even during a show; the last code covers both a missing
        // Init and a panel that did not open.
        const int code = FailureCode.value_or(_isShowing ? k_alreadyShowingCode : k_noAdvertCode);
        Report({{isRewarded ? RewardedAdShowFailed : InterstitialAdShowFailed, placement, code}});
        co_return;
    }

    _isShowing = true;
    const Ref<AdvertNetwork> self = this;
    const TaskSource<bool> ended;
    // Subscribed before the first wait, so an end that comes while the opening is being reported
    // is kept in the source.
    panel->OnEnded.Subscribe([ended](bool wasWatched) { ended.Succeed(wasWatched); });

    const int number = ++_shownCount;
    const auto report = [&](MediationEventType type) {
        return MediationProviderEvent{.Type = type, .Placement = placement, .AuctionId = std::to_string(number)};
    };
    Reports opening;
    if (isRewarded) opening.push_back(report(RewardedAdOpened));
    opening.push_back(report(ImpressionDataReady));
    opening.back().Impression = ImpressionOf(placement, isRewarded, number);
    // Waited for, so that the closing reports cannot overtake these on another worker.
    co_await Report(std::move(opening));

    const bool wasWatched = co_await ended.GetTask();
    if (!self) co_return;

    // Cleared before the closing is reported, so that a listener may ask for the next advert at
    // once.
    _isShowing = false;
    Reports closing;
    if (isRewarded && wasWatched) closing.push_back(report(RewardedAdRewarded));
    closing.push_back(report(isRewarded ? RewardedAdClosed : InterstitialAdClosed));
    Report(std::move(closing));
}

Task<> AdvertNetwork::Report(Reports reports) const {
    if (!_listener) return CompletedTask();
    // Works on its own copies, since the network may be gone when the worker runs. One job for the
    // batch keeps its reports in order.
    return RunOnWorker([listener = _listener, reports = std::move(reports)] {
        for (const auto& report : reports) listener(report);
    });
}

}  // namespace Veskar::StandIns
