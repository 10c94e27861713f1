#pragma once

#include <optional>
#include <string>

#include "engine/base/Task.h"

namespace Veskar::Core::RateUs {

/// The store that sells the game: an outside party.
struct IAppStore {
    virtual ~IAppStore() = default;

    /// What `LaunchReviewFlow` takes; none after an error.
    virtual Task<std::optional<std::string>> RequestReviewFlow() = 0;
    /// The store may still decide to show nothing.
    virtual void LaunchReviewFlow(const std::string& ticket) = 0;
    virtual void OpenGpStorePage(const std::string& applicationId) = 0;
    virtual void OpenAmazonStorePage(const std::string& applicationId) = 0;
};

}  // namespace Veskar::Core::RateUs
