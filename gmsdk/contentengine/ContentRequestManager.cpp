/*
 * Moves requests from a waiting queue to a list of running ones, and lets go of them once they
 * have ended. The first request to arrive starts a loop that wakes once a frame until both lists
 * are empty. Completed requests are collected before new ones start, so a freed slot is filled in
 * the same frame.
 */
#include "gmsdk/contentengine/ContentRequestManager.h"

#include <algorithm>

#include "engine/base/Tasks.h"
#include "gmsdk/contentengine/ContentLog.h"
#include "gmsdk/contentengine/ContentRequest.h"
#include "services/secrets/Secrets.h"

namespace Veskar::Core::ContentEngineService {
namespace {

/// An id is a link of the server's, whose query may hold a signature.
std::string IdForLog(const IContentRequest& request) {
    return Secrets::TextForLog(request.Id());
}

}  // namespace

void ContentRequestManager::EnqueueRequest(std::shared_ptr<IContentRequest> request) {
    if (!request) return;

    // Once another request accepts this one, it enters neither list: the other now has to answer
    // it. The search stops there, so it is attached to one request at most.
    const auto isShared = [&](const auto& other) { return request->TryShareAnswerOf(*other); };
    if (std::ranges::any_of(_requestQueue, isShared) || std::ranges::any_of(_activeRequests, isShared)) return;

    ContentLog().Verbose("[ContentEngineService] Enqueued request. Id: " + IdForLog(*request));
    _requestQueue.push_back(std::move(request));
    if (!_isLoopRunning) RunRequestLoop();
}

void ContentRequestManager::CancelRequests() {
    ContentLog().Verbose("[ContentEngineService] Cancelling all requests...");
    // A fresh source is in place before the old one is cancelled, so requests started later get a
    // token that still runs.
    std::exchange(_cancellationTokenSource, {}).Cancel();
    _activeRequests.clear();
    // The queue is emptied first because Drop answers at once, and a callback may enqueue again
    // while this loop runs.
    for (const auto& request : std::exchange(_requestQueue, {})) request->Drop();
}

/// Runs only while there is work, so that the frames of a fight pay nothing for it.
Task<> ContentRequestManager::RunRequestLoop() {
    const Ref self(this);
    _isLoopRunning = true;
    while (!_requestQueue.empty() || !_activeRequests.empty()) {
        co_await NextFrame();
        // The manager may have been destroyed during the wait; its members must not be touched
        // then.
        if (!self) co_return;
        CollectCompletedRequests();
        StartQueuedRequests();
    }
    _isLoopRunning = false;
}

void ContentRequestManager::CollectCompletedRequests() {
    std::erase_if(_activeRequests, [](const auto& request) {
        if (!request->IsRequestCompleted()) return false;
        ContentLog().VerboseFormat("[ContentEngineService] Request Completed. Id: {0} - Result: {1}",
                                   IdForLog(*request), request->State());
        return true;
    });
}

void ContentRequestManager::StartQueuedRequests() {
    // With 20 slots and 18 active, two requests start in this frame.
    while (!_requestQueue.empty() && (MaxRequestSlotsCount <= 0 || ActiveRequestsCount() < MaxRequestSlotsCount)) {
        const std::shared_ptr<IContentRequest> request = std::move(_requestQueue.front());
        _requestQueue.pop_front();
        ContentLog().Verbose("[ContentEngineService] Starting new request. Id: " + IdForLog(*request));
        _activeRequests.push_back(request);
        request->RequestContentAsync(_cancellationTokenSource.Token());
    }
}

}  // namespace Veskar::Core::ContentEngineService
