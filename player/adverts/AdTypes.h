#pragma once

// What the ad service, its providers and their callers say to each other.

#include <functional>
#include <string>
#include <vector>

#include "engine/base/Orvane.h"
#include "engine/reflect/Members.h"

namespace Veskar::Core::AdService {

struct IAdImpressionData;

enum class AdFailure {
    None,
    PlacementShowFailure,
    PlacementUnavailable,
    InitialisingWhenInitialised,
    RequestWhenAvailable,
    RequestWhenAlreadyRequesting,
    ShowWhenUnavailable,
    ShowWhenAlreadyShowing,
    RequestAndShowWrongState,
    Unknown,
    NoInternetConnection,
    ReachedPlacementLimitPerPace,
    ReachedDailyCapPerSession,
    AuctionError,
    RequestTimeout,
    RequestWhenAlreadyShowing,
};
ORVANE_ENUM(AdFailure, None, PlacementShowFailure, PlacementUnavailable, InitialisingWhenInitialised,
            RequestWhenAvailable, RequestWhenAlreadyRequesting, ShowWhenUnavailable, ShowWhenAlreadyShowing,
            RequestAndShowWrongState, Unknown, NoInternetConnection, ReachedPlacementLimitPerPace,
            ReachedDailyCapPerSession, AuctionError, RequestTimeout, RequestWhenAlreadyShowing)

using AdIds = std::vector<std::string>;
using AdCallback = std::function<void()>;
using PlacementCallback = std::function<void(const std::string& placement)>;

/// Of one interstitial show; any may be empty. A provider names the placement by its ad id, the service by its name.
struct InterstitialCallbacks {
    std::function<void(IAdImpressionData&)> Shown;
    AdCallback ShowFailed;
    std::function<void(const std::string& placement, const std::string& providerName)> Clicked;
    std::function<void(const std::string& placement, const std::string& providerName)> Closed;
};

/// Calls a copy, if there is anything to call: a callback may replace the stored one.
template <class Signature, class... Arguments>
void Notify(std::function<Signature> callback, Arguments&&... arguments) {
    if (callback) callback(std::forward<Arguments>(arguments)...);
}

}  // namespace Veskar::Core::AdService
