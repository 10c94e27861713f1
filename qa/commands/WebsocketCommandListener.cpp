/*
 * Stands between the websocket provider and the command service: it opens and closes the
 * connection, parses each text and raises an event for each valid command. JSON errors are logged
 * and give an empty optional, so a malformed message raises nothing. A successful Init sets the
 * listening flag, and a closed or broken connection clears it.
 */
#include "qa/commands/WebsocketCommandListener.h"

#include "engine/json/Json.h"
#include "framework/debug/DebugManager.h"

namespace Veskar::RemoteCommandService {
namespace {

const auto k_listenerLog = Core::Debug::DebugManager::GetDebug<WebsocketCommandListener>();

std::optional<CommandConfig> TryDeserializeCommand(const std::string& json) {
    try {
        std::optional command = FromJson<CommandConfig>(json, {.RefuseUnknownMembers = true});
        // Null passes, so {"Name": "GetSettings", "Config": null} is accepted, while a number or a
        // list as Config is refused. The throw is caught just below and logged.
        if (command && !command->Config.IsObject() && !command->Config.IsNull())
            throw JsonError("\"Config\" is no object.");
        return command;
    } catch (const JsonSyntaxError& error) {
        k_listenerLog->ErrorFormat("[WebsocketCommandService] Deserialization failed due to JsonSyntaxError: {0}",
                                   error.what());
    } catch (const JsonError& error) {
        k_listenerLog->ErrorFormat("[WebsocketCommandService] Command failed to deserialize: {0}", error.what());
    }
    return std::nullopt;
}

}  // namespace

WebsocketCommandListener::WebsocketCommandListener(std::unique_ptr<IWebsocketProvider> webSocketProvider)
    : _webSocketProvider(std::move(webSocketProvider)) {
    _webSocketProvider->OnMessageReceived.Subscribe(this, &WebsocketCommandListener::ReceiveMessage);
    _webSocketProvider->OnDisconnect.Subscribe(this, &WebsocketCommandListener::HandleDisconnect);
}

Task<bool> WebsocketCommandListener::Init() {
    // A second call while listening succeeds without connecting again.
    if (_isListening) co_return true;

    const Ref self(this);
    const bool isConnected = co_await _webSocketProvider->Connect();
    if (self) _isListening = isConnected;
    co_return isConnected;
}

Task<bool> WebsocketCommandListener::StopListening() {
    if (!_isListening) co_return false;

    const Ref self(this);
    const bool hasClosed = co_await _webSocketProvider->Disconnect();
    // When closing fails the flag stays, so StopListening can be tried again.
    if (self && hasClosed) _isListening = false;
    co_return hasClosed;
}

void WebsocketCommandListener::ReceiveMessage(const std::string& json) {
    if (const std::optional<CommandConfig> command = TryDeserializeCommand(json)) OnCommandReceived.Raise(*command);
}

void WebsocketCommandListener::HandleDisconnect(CloseStatusCode reason) {
    k_listenerLog->InfoFormat("[WebsocketCommandService] Listener disconnecting because: {0}", reason);
    // Cleared so that the next Init connects again instead of returning early.
    _isListening = false;
}

}  // namespace Veskar::RemoteCommandService
