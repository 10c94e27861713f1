/*
 * Takes a batch from the cache, sends it and lets the answer decide what happens to each event.
 * `TriggerUpload` sends nothing during a cool-off or for an empty cache; `ProcessResponse` deletes
 * what is settled, and starts a cool-off after throttling or a status other than 200 and 400.
 * Deletion comes only after the answer, so a batch whose answer is lost can be sent again with the
 * same ids.
 */
#include "analytics/providers/AmazonAnalyticsUploader.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/base/StoredTime.h"

namespace Veskar::Core::Analytics {

namespace {

constexpr std::string_view k_resultError = "Error";

bool MeansThrottled(std::string_view errorCode) {
    return errorCode == "KMSThrottlingException" || errorCode == "ProvisionedThroughputExceededException";
}

}  // namespace

// A cool-off of 0 or less becomes 300 seconds, and one of 7200 becomes 3600.
AmazonAnalyticsUploader::AmazonAnalyticsUploader(std::string url, std::string appId, std::string apiKey,
                                                 AmazonAnalyticsEventCache& eventCache, int batchSize,
                                                 int uploadCooloffSeconds,
                                                 std::shared_ptr<IAmazonCommunicationsProvider> communicationsProvider,
                                                 std::shared_ptr<Http::IDebugLogger> debugLogger,
                                                 std::shared_ptr<IAmazonAnalyticsTimeProvider> timeProvider)
    : _url(std::move(url)),
      _appId(std::move(appId)),
      _apiKey(std::move(apiKey)),
      _eventCache(eventCache),
      _batchSize(batchSize),
      _uploadCooloffSeconds(uploadCooloffSeconds > 0 ? std::min(uploadCooloffSeconds, UploadCooloffSecondsLimit)
                                                     : DefaultCooloffSeconds),
      _communicationsProvider(std::move(communicationsProvider)),
      _debugLogger(std::move(debugLogger)),
      _timeProvider(std::move(timeProvider)) {}

Task<bool> AmazonAnalyticsUploader::TriggerUpload() {
    if (!IsOver(_lastFailure, TimeSpan::FromSeconds(_uploadCooloffSeconds), _timeProvider->UtcNow())) co_return false;
    const std::vector<CachedEventData> batch = _eventCache.GetBatch(_batchSize);
    if (batch.empty()) co_return false;

    // The uploader may be destroyed while the request is under way; its members must not be
    // touched then, and the answer is dropped.
    const Ref self(this);
    const ProviderResponse response = co_await _communicationsProvider->SendRequest(_url, _appId, _apiKey, batch);
    if (!self) co_return false;
    co_return ProcessResponse(response, batch);
}

bool AmazonAnalyticsUploader::ProcessResponse(const ProviderResponse& response,
                                              const std::vector<CachedEventData>& batch) {
    if (response.ResultCode != 200) {
        _debugLogger->VerboseLog(Format("ResultCode:{0}", response.ResultCode));
        // The oldest events go first, so a batch refused with 400 would come up again and hold
        // back those behind it.
        response.ResultCode == 400 ? ClearBadBatch(batch) : TriggerCooloff();
        return false;
    }
    if (!response.Events) throw InvalidOperationError("The answer to a batch of events has no \"Events\".");
    // Results belong to events by position, so with another number of them none can be matched and
    // the batch stays.
    if (response.Events->size() != batch.size()) return false;

    std::vector<std::string> settled;
    for (size_t i = 0; i < batch.size(); ++i) {
        const EventResult& each = (*response.Events)[i];
        const bool hasFailed = each.Result == k_resultError;
        if (hasFailed) _debugLogger->VerboseLog("ErrorCode:" + each.ErrorCode);
        // Of 10 events, 7 accepted, 1 refused and 2 throttled: 8 are deleted, 2 stay and a
        // cool-off starts, yet the upload still returns true.
        if (!hasFailed || !MeansThrottled(each.ErrorCode)) settled.push_back(batch[i].UniqueID);
    }
    _eventCache.DeleteEvents(settled);
    if (settled.size() < batch.size()) TriggerCooloff();
    return true;
}

void AmazonAnalyticsUploader::ClearBadBatch(const std::vector<CachedEventData>& batch) {
    std::vector<std::string> ids;
    for (const CachedEventData& event : batch) ids.push_back(event.UniqueID);
    _eventCache.DeleteEvents(ids);
}

void AmazonAnalyticsUploader::TriggerCooloff() {
    _lastFailure = _timeProvider->UtcNow();
}

}  // namespace Veskar::Core::Analytics
