#pragma once

// Starts queued requests, once a frame and in the order they came. Every request that it is given ends: one that it
// drops ends at once, as cancelled. What several ask for is fetched once.

#include <deque>
#include <vector>

#include "engine/base/Cancellation.h"
#include "engine/base/Task.h"

namespace Veskar::Core::ContentEngineService {

struct IContentRequest;

class ContentRequestManager : public Referable {
public:
    static constexpr int DefaultMaxRequestSlotsCount = 20;

    void EnqueueRequest(std::shared_ptr<IContentRequest> request);
    /// Those under way finish their call, and then end as cancelled.
    void CancelRequests();

    int QueuedRequestsCount() const { return static_cast<int>(_requestQueue.size()); }
    int ActiveRequestsCount() const { return static_cast<int>(_activeRequests.size()); }

    int MaxRequestSlotsCount = DefaultMaxRequestSlotsCount;  // at once; 0 or less is no limit

private:
    Task<> RunRequestLoop();
    void CollectCompletedRequests();
    void StartQueuedRequests();

    std::deque<std::shared_ptr<IContentRequest>> _requestQueue;
    std::vector<std::shared_ptr<IContentRequest>> _activeRequests;
    CancellationSource _cancellationTokenSource;
    bool _isLoopRunning = false;
};

}  // namespace Veskar::Core::ContentEngineService
