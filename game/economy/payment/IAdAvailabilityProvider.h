#pragma once

#include "engine/base/DateTime.h"
#include "engine/base/Event.h"

namespace Veskar::Mirel::Game::Offer {

/// How many adverts are left for an offer. It only tells: the popup offers one while the number is above 0.
struct IAdAvailabilityProvider {
    virtual ~IAdAvailabilityProvider() = default;

    /// Negative when more were watched than the cap now allows.
    virtual int GetAvailableAdsToday() const = 0;
    /// Negative when no cooldown runs.
    virtual TimeSpan GetTimeUntilAdCooldownEnds() const = 0;

    Event<> OnAdWatchCooldownEnds;
};

}  // namespace Veskar::Mirel::Game::Offer
