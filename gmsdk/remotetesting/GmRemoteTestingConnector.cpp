#include "gmsdk/remotetesting/GmRemoteTestingConnector.h"

#include <utility>

#include "engine/base/Tasks.h"
#include "gmsdk/transport/GMCAuthenticator.h"
#include "gmsdk/transport/RouteDefinition.h"
#include "services/buildmanager/BuildData.h"

namespace Veskar::GameManager::ClientTesting {
namespace {

constexpr int k_connectTimeoutMilliseconds = 5000;
constexpr int k_sendQueuePollMilliseconds = 100;

}  // namespace

Task<bool> GmRemoteTestingConnector::ConnectAsync(int maxConnectRetries, int connectRetryTimeInMilliseconds) {
    if (maxConnectRetries <= 0) return CompletedTask(false);

    if (!_outcome) _outcome.emplace();
    const Task<bool> outcome = _outcome->GetTask();
    TryToConnect(maxConnectRetries, connectRetryTimeInMilliseconds);
    return outcome;
}

/// Where the client has gone after a wait, so has the connector, or a later call has taken over.
Task<> GmRemoteTestingConnector::TryToConnect(int attempts, int retryMilliseconds) {
    for (int attempt = 1;; ++attempt) {
        // The old one goes last: its end resumes whoever waits for it, and they may connect again.
        std::unique_ptr replaced = std::exchange(_webSocketHandler, CreateHandler());
        const Ref client(_webSocketHandler.get());
        const Task<bool> connecting = client->ConnectAsync();
        replaced.reset();

        const bool isConnected = co_await connecting;
        if (!client) co_return;
        if (isConnected || attempt == attempts) co_return std::exchange(_outcome, {})->Succeed(isConnected);

        co_await Delay(retryMilliseconds / 1000.0);
        if (!client) co_return;
    }
}

auto GmRemoteTestingConnector::CreateHandler() -> std::unique_ptr<WebsocketHandler> {
    auto handler = std::make_unique<WebsocketHandler>(BuildConnectionUri(), k_connectTimeoutMilliseconds,
                                                      k_sendQueuePollMilliseconds);
    handler->OnDisconnect.Subscribe(this, [this](CloseStatusCode reason) { OnDisconnect.Raise(reason); });
    handler->OnReceiveMessage.Subscribe(this, &GmRemoteTestingConnector::OnWebsocketMessageReceived);
    return handler;
}

std::string GmRemoteTestingConnector::BuildConnectionUri() const {
    return _webSocketDomain + PathOf("/{0}?game_code={1}&token={2}&platform={3}", RemoteTestingEndpoint, _gameCode,
                                     _gmAuth.SessionToken().value_or(""), Platform());
}

Task<bool> GmRemoteTestingConnector::DisconnectAsync() {
    return _webSocketHandler ? _webSocketHandler->CloseAsync() : CompletedTask(true);
}

void GmRemoteTestingConnector::SendMessage(std::string message) {
    if (_webSocketHandler) _webSocketHandler->Send(std::move(message));
}

void GmRemoteTestingConnector::OnWebsocketMessageReceived() {
    if (const std::optional<std::string> text = _webSocketHandler->TryDequeueString()) OnMessageReceived.Raise(*text);
}

std::string GmRemoteTestingConnector::Platform() {
    using enum BuildManager::StoreVendor;
    switch (BuildManager::Build::Data().StoreVendor) {
        case Undefined: return "undefinedplatform";
        case Apple: return "ios";
        case GooglePlay: return "android";
        case Amazon: return "amazon";
        case BrowserPELMOR: return "browserpelmor";
        case BrowserGeneric: return "browser";
    }
    return "";
}

}  // namespace Veskar::GameManager::ClientTesting
