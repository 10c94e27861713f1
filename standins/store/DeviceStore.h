#pragma once

#include "player/review/IAppStore.h"

namespace Veskar::StandIns {

/// A store that never refuses, and leaves its prompt and its page to the device.
struct DeviceStore final : Core::RateUs::IAppStore {
    Task<std::optional<std::string>> RequestReviewFlow() override;
    void LaunchReviewFlow(const std::string& ticket) override;
    void OpenGpStorePage(const std::string& applicationId) override;
    void OpenAmazonStorePage(const std::string& applicationId) override;
};

}  // namespace Veskar::StandIns
