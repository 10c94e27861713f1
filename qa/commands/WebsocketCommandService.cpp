/*
 * Ties the SDK's connect results to a listener, and the listener's commands to a handler. A
 * connect result can start Init, which opens the connection; a command that arrives is run and its
 * outcome raised as an event. The enabled flag gates Init and incoming commands but not
 * StopListening, so a connection can be closed in either state.
 */
#include "qa/commands/WebsocketCommandService.h"

#include "gmsdk/container/GameManagerService.h"
#include "qa/commands/TestDebugCommand.h"

namespace Veskar::RemoteCommandService {

WebsocketCommandService::WebsocketCommandService(GameManager::GameManagerService& gmService,
                                                 std::unique_ptr<ICommandHandler> handler,
                                                 std::unique_ptr<ICommandListener> listener, bool autoConnect)
    : _handler(std::move(handler)), _listener(std::move(listener)), _autoConnect(autoConnect) {
    // Both are checked before anything subscribes, so a failed construction leaves no subscription
    // behind.
    if (!_handler) throw ArgumentError("handler", "The command service needs one.");
    if (!_listener) throw ArgumentError("listener", "The command service needs one.");

    gmService.OnConnectResult.Subscribe(this, &WebsocketCommandService::OnGmConnectResult);
    _listener->OnCommandReceived.Subscribe(this, &WebsocketCommandService::OnListenerCommandReceived);
}

WebsocketCommandService::WebsocketCommandService(GameManager::GameManagerService& gmService, int maxConnectRetries,
                                                 int connectRetryTimeInMilliseconds, bool autoConnect)
    : WebsocketCommandService(gmService, std::make_unique<WebsocketCommandHandler>(),
                              std::make_unique<WebsocketCommandListener>(std::make_unique<GmWebsocketProvider>(
                                  gmService, maxConnectRetries, connectRetryTimeInMilliseconds)),
                              autoConnect) {
    // Needs the handler, which the delegated constructor has set by now.
    RegisterCommand("DebugLog", CreateFromConfig<TestDebugCommand>);
}

Task<bool> WebsocketCommandService::Init() {
    if (!_isEnabled) co_return false;

    const Ref self(this);
    const bool isListening = co_await _listener->Init();
    // A failed attempt does not lower the flag; only StopListening does that.
    if (self && isListening) _isInitialised = true;
    co_return isListening;
}

Task<bool> WebsocketCommandService::StopListening() {
    const Ref self(this);
    const bool hasStopped = co_await _listener->StopListening();
    if (self && hasStopped) _isInitialised = false;
    co_return hasStopped;
}

void WebsocketCommandService::Disable() {
    if (!_isEnabled) return;
    // Not awaited: commands are dropped from the next line on, even if the connection is still
    // closing. Enable does not reconnect; that takes a new Init.
    StopListening();
    _isEnabled = false;
}

void WebsocketCommandService::OnGmConnectResult(GameManager::ResponseType response) {
    if (response == GameManager::ResponseType::Success || _autoConnect) Init();
}

void WebsocketCommandService::OnListenerCommandReceived(const CommandConfig& config) {
    // The command runs while the arguments are evaluated, so subscribers hear of it after it has
    // ended, with false if it failed.
    if (_isEnabled) OnCommandExecutedResult.Raise(config.Name, _handler->TryExecuteCommand(config));
}

}  // namespace Veskar::RemoteCommandService
