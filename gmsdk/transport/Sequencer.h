#pragma once

// Sends one request until it is answered for good: three times at most, with pauses of 0.5 and 1 s. One that must not
// happen twice is sent again only if the server certainly has not acted. After a 401 the session is renewed, once. No
// status is judged here: the last answer is handed on as it is.

#include "gmsdk/transport/GMCAuthenticator.h"
#include "services/http/HttpRequestBuilder.h"
#include "services/http/HttpRequestProvider.h"

namespace Veskar::GameManager {

struct RouteDefinition;

struct IDelayProvider {
    virtual ~IDelayProvider() = default;

    virtual Task<> Delay(int milliseconds) = 0;
};

struct DelayProvider final : IDelayProvider {
    Task<> Delay(int milliseconds) override;
};

/// Waits without a timer, by looking at the date each frame.
struct NoThreadDelayProvider final : IDelayProvider {
    Task<> Delay(int milliseconds) override;
};

/// Pauses, and keeps their sum in milliseconds.
class TimeDelay {
public:
    explicit TimeDelay(std::unique_ptr<IDelayProvider> provider) : _provider(std::move(provider)) {}

    Task<> Delay(int milliseconds);
    void Reset() { _accumulatedDelayTime = 0; }
    int GetTime() const { return _accumulatedDelayTime; }

private:
    std::unique_ptr<IDelayProvider> _provider;
    int _accumulatedDelayTime = 0;
};

class TriesCounter {
public:
    explicit TriesCounter(int maxTries) : _maxTries(maxTries) {}

    void Increment() { ++_count; }
    void Reset() { _count = 0; }
    bool IsMaxTriesReached() const { return _count >= _maxTries; }
    int GetTriesCount() const { return _count; }

private:
    int _maxTries;
    int _count = 0;
};

struct ISequencer {
    virtual ~ISequencer() = default;

    virtual void StartSequence(const RouteDefinition& route) = 0;
    /// Sequencer, route and builder must outlast the task, which fails for a request that cannot be built.
    virtual Task<std::shared_ptr<Http::IHttpResponse>> TrySendAsync(Http::IHttpRequestBuilder& requestBuilder) = 0;
};

class Sequencer final : public ISequencer {
public:
    Sequencer(TriesCounter counter, TimeDelay timeDelay, std::shared_ptr<Http::IHttpRequestProvider> requestProvider,
              std::shared_ptr<IAuthenticator> authenticator);

    void StartSequence(const RouteDefinition& route) override;
    Task<std::shared_ptr<Http::IHttpResponse>> TrySendAsync(Http::IHttpRequestBuilder& requestBuilder) override;

    void IncrementCounter() { _counter.Increment(); }
    bool IsMaxTriesReached() const { return _counter.IsMaxTriesReached(); }
    /// Each pause is twice as long as the one before.
    Task<> DelayTime();
    bool RequiresRetry(const Http::IHttpResponse& response) const;
    static bool RequiresLoggingWarning(int status) { return status >= 500; }

private:
    static constexpr int k_firstDelayMilliseconds = 500;

    TriesCounter _counter;
    TimeDelay _timeDelay;
    std::shared_ptr<Http::IHttpRequestProvider> _requestProvider;
    std::shared_ptr<IAuthenticator> _authenticator;
    const RouteDefinition* _route = nullptr;
    int _delayMilliseconds = k_firstDelayMilliseconds;
    bool _hasReauthed = false;
};

struct ISequencerFactory {
    virtual ~ISequencerFactory() = default;

    virtual std::unique_ptr<ISequencer> CreateSequencer(std::shared_ptr<IAuthenticator> authenticator) = 0;
};

class SequencerFactory final : public ISequencerFactory {
public:
    explicit SequencerFactory(std::shared_ptr<Http::IHttpRequestProvider> requestProvider)
        : _requestProvider(std::move(requestProvider)) {}

    std::unique_ptr<ISequencer> CreateSequencer(std::shared_ptr<IAuthenticator> authenticator) override;

private:
    static constexpr int k_defaultMaxTries = 3;

    std::shared_ptr<Http::IHttpRequestProvider> _requestProvider;
};

}  // namespace Veskar::GameManager
