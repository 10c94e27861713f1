#pragma once

// One fetch of the content engine. It runs once, and however it ends, its callback gets an answer in the same step
// in which its state becomes final. Requests are made with `std::make_shared`: a running one keeps itself alive.

#include <functional>

#include "engine/base/Cancellation.h"
#include "engine/base/Task.h"
#include "gmsdk/contentengine/ContentResponses.h"
#include "gmsdk/contentengine/IContentEngineGmSdk.h"

namespace Veskar::Core::ContentEngineService {

enum class RequestState { WaitingForRequest, Requesting, ResultSuccess, ResultFailure };
ORVANE_ENUM(RequestState, WaitingForRequest, Requesting, ResultSuccess, ResultFailure)

struct IContentRequest {
    virtual ~IContentRequest() = default;

    /// For all but the index, the address to fetch.
    virtual const std::string& Id() const = 0;
    virtual RequestState State() const = 0;
    /// With a token that is cancelled, before or meanwhile, it ends with the cancellation answer.
    virtual Task<> RequestContentAsync(CancellationToken token) = 0;
    /// Ends one that has not begun, at once and with the cancellation answer.
    virtual void Drop() = 0;
    /// Has it end with `other`, and with the same answer. False when that fetches something else.
    virtual bool TryShareAnswerOf(IContentRequest& other) = 0;

    bool IsRequestCompleted() const {
        return State() == RequestState::ResultSuccess || State() == RequestState::ResultFailure;
    }
};

/// The status codes of the answers that never came from the server.
inline constexpr int GameManagerUnavailableErrorCode = 2147483646;
inline constexpr int RequestCancelledErrorCode = 2147483645;

template <class T>
class ContentRequest : public IContentRequest, public std::enable_shared_from_this<ContentRequest<T>> {
public:
    using Callback = std::function<void(const T&)>;  // may be empty

    ContentRequest(std::string id, const GameManager::IContentEngineGmSdk& sdk, Callback onRequestCompleted);

    const std::string& Id() const override { return _id; }
    RequestState State() const override { return _state; }
    Task<> RequestContentAsync(CancellationToken token) override;
    void Drop() override;
    bool TryShareAnswerOf(IContentRequest& other) override;

private:
    virtual Task<T> OnRequestContentAsync(GameManager::IGmContentEngineService& service) = 0;

    bool CanPerformRequest() const { return !_gameManagerService.IsOffline() && _gameManagerService.Authenticated(); }
    static T GetErrorResponseForGameManagerUnavailable();
    static T GetErrorResponseForRequestCancellation();
    void Complete(const T& responseData);

    std::string _id;
    RequestState _state = RequestState::WaitingForRequest;
    const GameManager::IContentEngineGmSdk& _gameManagerService;
    Callback _onRequestCompleted;
    std::vector<std::shared_ptr<ContentRequest>> _sharers;
};

extern template class ContentRequest<GameManager::ContentEngineResponse>;
extern template class ContentRequest<GameManager::EventContentResponse>;
extern template class ContentRequest<GameManager::EventPlayerDataResponse>;
extern template class ContentRequest<GameManager::OTAContentResponse>;

class ContentEngineRequest final : public ContentRequest<GameManager::ContentEngineResponse> {
public:
    ContentEngineRequest(const GameManager::IContentEngineGmSdk& sdk, Callback onRequestCompleted)
        : ContentRequest("content-engine-request", sdk, std::move(onRequestCompleted)) {}

private:
    Task<GameManager::ContentEngineResponse> OnRequestContentAsync(
        GameManager::IGmContentEngineService& service) override;
};

class EventContentRequest final : public ContentRequest<GameManager::EventContentResponse> {
public:
    EventContentRequest(std::string id, const GameManager::IContentEngineGmSdk& sdk, std::string eventsAcceptHeader,
                        Callback onRequestCompleted)
        : ContentRequest(std::move(id), sdk, std::move(onRequestCompleted)),
          _eventsAcceptHeader(std::move(eventsAcceptHeader)) {}

private:
    Task<GameManager::EventContentResponse> OnRequestContentAsync(
        GameManager::IGmContentEngineService& service) override;

    std::string _eventsAcceptHeader;
};

class EventPlayerDataRequest final : public ContentRequest<GameManager::EventPlayerDataResponse> {
public:
    using ContentRequest::ContentRequest;

private:
    Task<GameManager::EventPlayerDataResponse> OnRequestContentAsync(
        GameManager::IGmContentEngineService& service) override;
};

class OTAContentRequest final : public ContentRequest<GameManager::OTAContentResponse> {
public:
    using ContentRequest::ContentRequest;

private:
    Task<GameManager::OTAContentResponse> OnRequestContentAsync(GameManager::IGmContentEngineService& service) override;
};

}  // namespace Veskar::Core::ContentEngineService
