/*
 * Carries one request from waiting through requesting to success or failure, and reports the end
 * through `Complete`. An unavailable service, a cancellation and a failed call become error
 * responses, so the callback has one kind of answer to handle. A request for the same content can
 * join one that has not ended and receive its answer instead of asking the server again. The
 * derived classes at the end choose the server call.
 */
#include "gmsdk/contentengine/ContentRequest.h"

#include "engine/base/Tasks.h"
#include "engine/reflect/Objects.h"
#include "gmsdk/contentengine/ContentLog.h"
#include "gmsdk/contentengine/GmContentEngineService.h"

namespace Veskar::Core::ContentEngineService {
namespace {

using GameManager::IGmContentEngineService;

/// The transport gives an empty record for an empty body. Taken as content, that would wipe what the device has kept.
template <class T>
Task<T> RequireBody(Task<T> call) {
    T response = co_await call;
    // A real error goes through first and keeps its own code and message. A success that equals a
    // default record becomes an error.
    if (response.WasError || !DeepEquals(response, T())) co_return response;
    co_return T::BuildErrorResponse(0, "The answer held no content");
}

}  // namespace

template <class T>
ContentRequest<T>::ContentRequest(std::string id, const GameManager::IContentEngineGmSdk& sdk,
                                  Callback onRequestCompleted)
    : _id(std::move(id)), _gameManagerService(sdk), _onRequestCompleted(std::move(onRequestCompleted)) {
    ContentLog().Assert().IsFalse(_id.empty(), "[ContentRequest] the id cannot be null or empty!");
}

template <class T>
Task<> ContentRequest<T>::RequestContentAsync(CancellationToken token) {
    // A request runs once: a second call, or one after `Drop`, does nothing.
    if (_state != RequestState::WaitingForRequest) co_return;
    // Keeps the request alive across the wait, even if its owner lets go of it meanwhile. It must
    // therefore be held by a `shared_ptr`.
    const auto self = this->shared_from_this();
    if (token.IsCancelled()) co_return Drop();
    if (!CanPerformRequest()) co_return Complete(GetErrorResponseForGameManagerUnavailable());

    _state = RequestState::Requesting;
    const Task<T> call = OnRequestContentAsync(_gameManagerService.GetContentEngineService());
    co_await WhenAny({call});
    // Checked again after the wait, so an answer that arrives after the cancellation is discarded,
    // even a good one.
    if (token.IsCancelled()) co_return Complete(GetErrorResponseForRequestCancellation());
    Complete(call.HasSucceeded() ? call.Result() : T::BuildErrorResponse(0, MessageOf(call.Failure())));
}

template <class T>
void ContentRequest<T>::Drop() {
    // A request already under way is left alone here, and ends through its token instead.
    if (_state == RequestState::WaitingForRequest) Complete(GetErrorResponseForRequestCancellation());
}

template <class T>
bool ContentRequest<T>::TryShareAnswerOf(IContentRequest& other) {
    // The cast fails for a request with another kind of response, so equal ids alone are not
    // enough. A completed twin is refused because it has already served its sharers and would
    // leave a late one waiting.
    const auto twin = dynamic_cast<ContentRequest*>(&other);
    if (!twin || twin->_id != _id || twin->IsRequestCompleted()) return false;
    twin->_sharers.push_back(this->shared_from_this());
    return true;
}

template <class T>
T ContentRequest<T>::GetErrorResponseForGameManagerUnavailable() {
    return T::BuildErrorResponse(GameManagerUnavailableErrorCode,
                                 "Impossible to perform the request, GameManagerService it not authenticated or the "
                                 "connection is not available");
}

template <class T>
T ContentRequest<T>::GetErrorResponseForRequestCancellation() {
    return T::BuildErrorResponse(RequestCancelledErrorCode,
                                 "Impossible to perform the request, request cancelled by the Content Engine Service");
}

template <class T>
void ContentRequest<T>::Complete(const T& responseData) {
    // Set before the callback, so that code called from there already finds the request completed.
    _state = responseData.WasError ? RequestState::ResultFailure : RequestState::ResultSuccess;
    if (_onRequestCompleted) _onRequestCompleted(responseData);
    // The list is emptied before the loop. Sharers get the same answer, errors and cancellation
    // included, and pass it on to sharers of their own.
    for (const auto& sharer : std::exchange(_sharers, {})) sharer->Complete(responseData);
}

// The template's members are defined in this source file, so a new response type needs a line here
// to link.
template class ContentRequest<GameManager::ContentEngineResponse>;
template class ContentRequest<GameManager::EventContentResponse>;
template class ContentRequest<GameManager::EventPlayerDataResponse>;
template class ContentRequest<GameManager::OTAContentResponse>;

Task<GameManager::ContentEngineResponse> ContentEngineRequest::OnRequestContentAsync(IGmContentEngineService& service) {
    return RequireBody(service.GetContent());
}

Task<GameManager::EventContentResponse> EventContentRequest::OnRequestContentAsync(IGmContentEngineService& service) {
    return RequireBody(service.GetEventContent(Id(), _eventsAcceptHeader));
}

// Has no `RequireBody`, so an empty record counts as an answer here, not as a failure.
Task<GameManager::EventPlayerDataResponse> EventPlayerDataRequest::OnRequestContentAsync(
    IGmContentEngineService& service) {
    return service.GetPlayerData(Id());
}

Task<GameManager::OTAContentResponse> OTAContentRequest::OnRequestContentAsync(IGmContentEngineService& service) {
    return RequireBody(service.GetOTAContent(Id()));
}

}  // namespace Veskar::Core::ContentEngineService
