#include "gmsdk/transport/Sequencer.h"

#include "engine/base/Clock.h"
#include "engine/base/Tasks.h"
#include "gmsdk/transport/RouteDefinition.h"
#include "gmsdk/transport/SdkLog.h"

namespace Veskar::GameManager {

Task<> DelayProvider::Delay(int milliseconds) {
    return Orvane::Delay(milliseconds / 1000.0);
}

Task<> NoThreadDelayProvider::Delay(int milliseconds) {
    const Stopwatch waited = Stopwatch::StartNew();
    while (waited.Milliseconds() < milliseconds) co_await NextFrame();
}

Task<> TimeDelay::Delay(int milliseconds) {
    co_await _provider->Delay(milliseconds);
    _accumulatedDelayTime += milliseconds;
}

Sequencer::Sequencer(TriesCounter counter, TimeDelay timeDelay,
                     std::shared_ptr<Http::IHttpRequestProvider> requestProvider,
                     std::shared_ptr<IAuthenticator> authenticator)
    : _counter(counter),
      _timeDelay(std::move(timeDelay)),
      _requestProvider(std::move(requestProvider)),
      _authenticator(std::move(authenticator)) {}

void Sequencer::StartSequence(const RouteDefinition& route) {
    _route = &route;
    _delayMilliseconds = k_firstDelayMilliseconds;
    _counter.Reset();
    _timeDelay.Reset();
}

Task<std::shared_ptr<Http::IHttpResponse>> Sequencer::TrySendAsync(Http::IHttpRequestBuilder& requestBuilder) {
    while (true) {
        IncrementCounter();
        const Http::HttpRequest request = requestBuilder.Build();  // anew, so that it bears the present token
        const std::optional<std::string> token = _authenticator->SessionAuth()->SessionToken;
        const std::shared_ptr<Http::IHttpResponse> response = co_await _requestProvider->SendRequest(request);
        const int status = response->ResultCode();
        if (IsMaxTriesReached()) co_return response;

        if (status == 401) {
            if (std::exchange(_hasReauthed, true)) co_return response;
            // A renewal would wait for itself, and another call may have brought a new token meanwhile.
            const bool isTokenRefused =
                _route->Auth == AuthType::SessionAuth && token == _authenticator->SessionAuth()->SessionToken;
            if (isTokenRefused) co_await _authenticator->TriggerReAuth();
        } else if (!RequiresRetry(*response)) {
            co_return response;
        } else if (RequiresLoggingWarning(status)) {
            SdkLog().WarnFormat("Received response {0}, will retry: \n{1}", status, request);
        }
        co_await DelayTime();
    }
}

Task<> Sequencer::DelayTime() {
    co_await _timeDelay.Delay(_delayMilliseconds);
    _delayMilliseconds *= 2;
}

bool Sequencer::RequiresRetry(const Http::IHttpResponse& response) const {
    const int status = response.ResultCode();
    const bool hasNotActed = status == 404 || status == 408 || status == 503 || response.WasNeverSent();
    const bool mayHaveActed = status >= 500 || status == 0;
    return (hasNotActed || (mayHaveActed && _route->MayArriveTwice())) && !_route->ExpectsError(status);
}

std::unique_ptr<ISequencer> SequencerFactory::CreateSequencer(std::shared_ptr<IAuthenticator> authenticator) {
    return std::make_unique<Sequencer>(TriesCounter(k_defaultMaxTries), TimeDelay(std::make_unique<DelayProvider>()),
                                       _requestProvider, std::move(authenticator));
}

}  // namespace Veskar::GameManager
