#pragma once

#include <string>

#include "engine/assets/Asset.h"

namespace Veskar::Core::Analytics {

/// Where batched events go, and how often. The game ships without this asset: whoever publishes a build adds it.
struct AmazonAnalyticsSettings : Asset {
    static constexpr bool IsDevEnvironment = false;

    const std::string& Url() const { return prodUrl; }
    const std::string& ApplicationId() const { return prodApplicationId; }
    const std::string& Key() const { return prodKey; }

    std::string devUrl;
    std::string devApplicationId;
    std::string devKey;
    std::string prodUrl;
    std::string prodApplicationId;
    std::string prodKey;
    int cacheCapacity = 0;                    // events
    int uploadBatchSize = 0;                  // events in one request
    int uploadCooloffSeconds = 0;             // after a failed or throttled upload
    int automatedUploadThresholdSeconds = 0;  // an event of this age starts an upload,
    int automatedUploadThresholdCount = 0;    // and so do that many events

    ORVANE_MEMBERS(AmazonAnalyticsSettings, (Asset), devUrl, devApplicationId, devKey, prodUrl, prodApplicationId,
                   prodKey, cacheCapacity, uploadBatchSize, uploadCooloffSeconds, automatedUploadThresholdSeconds,
                   automatedUploadThresholdCount)
};

class AmazonAnalyticsSettingsConfiguration {
public:
    static constexpr const char* SettingsFilePath = "VeskarPlugins/AmazonAnalyticsSettings";

    /// Throws `InvalidOperationError` in a build without the asset.
    AmazonAnalyticsSettingsConfiguration();

    const AmazonAnalyticsSettings& Settings() const { return *_settingsInstance; }

private:
    const AmazonAnalyticsSettings* _settingsInstance;
};

}  // namespace Veskar::Core::Analytics
