#pragma once

// Sends the oldest batch, and takes out of the cache what was accepted or refused for good. What was throttled or did
// not arrive stays, and nothing more is sent until a cool-off has passed, or the game starts again.

#include <memory>
#include <string>

#include "analytics/providers/AmazonAnalyticsEventCache.h"
#include "analytics/providers/AmazonAnalyticsSources.h"
#include "analytics/providers/AmazonCommunicationsProvider.h"

namespace Veskar::Core::Analytics {

class AmazonAnalyticsUploader : public Referable {
public:
    static constexpr int DefaultCooloffSeconds = 300;
    static constexpr int UploadCooloffSecondsLimit = 3600;

    AmazonAnalyticsUploader(std::string url, std::string appId, std::string apiKey,
                            AmazonAnalyticsEventCache& eventCache, int batchSize, int uploadCooloffSeconds,
                            std::shared_ptr<IAmazonCommunicationsProvider> communicationsProvider,
                            std::shared_ptr<Http::IDebugLogger> debugLogger,
                            std::shared_ptr<IAmazonAnalyticsTimeProvider> timeProvider);

    /// True when the endpoint has answered for every event of a batch. Fails for an answer that cannot be read.
    Task<bool> TriggerUpload();
    bool IsUploadInFlight() const { return _communicationsProvider->RequestInFlight(); }

private:
    bool ProcessResponse(const ProviderResponse& response, const std::vector<CachedEventData>& batch);
    void ClearBadBatch(const std::vector<CachedEventData>& batch);
    void TriggerCooloff();

    std::string _url;
    std::string _appId;
    std::string _apiKey;
    AmazonAnalyticsEventCache& _eventCache;
    int _batchSize;
    int _uploadCooloffSeconds;
    std::shared_ptr<IAmazonCommunicationsProvider> _communicationsProvider;
    std::shared_ptr<Http::IDebugLogger> _debugLogger;
    std::shared_ptr<IAmazonAnalyticsTimeProvider> _timeProvider;
    DateTime _lastFailure;  // that calls for a pause
};

}  // namespace Veskar::Core::Analytics
