/*
 * Runs a clan's chat over a websocket handler that is replaced on each connect. Outgoing calls
 * wrap a command in JSON and pass through Send. Incoming texts raise an event in Receive, which
 * takes one from the handler's queue and reports it by its JSON shape: an object as a message, an
 * array as history.
 */
#include "gmsdk/social/GMChatService.h"

#include <utility>

#include "engine/base/Tasks.h"
#include "engine/json/Json.h"
#include "gmsdk/transport/RouteDefinition.h"
#include "gmsdk/transport/SdkLog.h"
#include "gmsdk/transport/WireRecord.h"
#include "services/secrets/Secrets.h"

namespace Veskar::GameManager::Chat {

std::optional<std::string> GMChatService::ConnectionUrl() const {
    if (!_webSocketHandler) return std::nullopt;
    const std::string& given = _webSocketHandler->ConnectionUri();
    const std::optional<WebAddress> address = WebAddress::Parse(given);
    // An address that does not parse is returned as it was given.
    return address ? address->ToString() : given;
}

Task<bool> GMChatService::ConnectAsync(const std::string& clanId, int connectTimeoutMilliseconds,
                                       int sendQueuePollPeriodMilliSeconds) {
    // Without a session token the parameter is left empty, and the connect still goes ahead.
    const std::string address =
        _webSocketDomain + PathOf("?channel={0}&token={1}", clanId, _gmAuth.SessionToken().value_or(""));
    // The old one goes last: its end resumes whoever waits for it, and they may connect again.
    const std::unique_ptr replaced = std::exchange(
        _webSocketHandler,
        std::make_unique<WebsocketHandler>(address, connectTimeoutMilliseconds, sendQueuePollPeriodMilliSeconds));
    // Subscribed before ConnectAsync, so that nothing raised during the connect is missed.
    _webSocketHandler->OnDisconnect.Subscribe(this, [this](CloseStatusCode reason) { OnDisconnect.Raise(reason); });
    _webSocketHandler->OnReceiveMessage.Subscribe(this, &GMChatService::Receive);
    return _webSocketHandler->ConnectAsync();
}

Task<bool> GMChatService::DisconnectAsync() {
    return _webSocketHandler ? _webSocketHandler->CloseAsync() : CompletedTask(true);
}

void GMChatService::SendMessage(const std::string& message) {
    // The outer message names the command, the inner one is the text: "hi" gives
    // {"message":"sendmessage","data":{"message":"hi"}}.
    Send(JsonValue::Object({{"message", "sendmessage"}, {"data", JsonValue::Object({{"message", message}})}}).ToJson());
}

void GMChatService::GetHistory() {
    Send(R"({"message":"requesthistory"})");
}

void GMChatService::GetConnectionCount() {
    Send(R"({"message":"countconnections"})");
}

void GMChatService::Send(std::string text) {
    if (_webSocketHandler) _webSocketHandler->Send(std::move(text));
}

void GMChatService::Receive() {
    const std::optional<std::string> text = _webSocketHandler->TryDequeueString();
    if (!text) return;

    std::vector<GMChatMessage> messages;
    // Stays Null if the reader finds no token, so such a text ends in the same warning as a
    // literal null.
    JsonToken kind = JsonToken::Null;
    try {
        JsonReader reader(*text);
        if (reader.Next()) kind = reader.Token();
        if (kind == JsonToken::StartObject) messages.push_back(reader.ReadAs<GMChatMessage>());
        if (kind == JsonToken::StartArray) ReadRecordList(reader, TypeOf<decltype(messages)>(), &messages);
    } catch (const JsonSyntaxError&) {
        // None leads to the default branch below, so a text with broken syntax is logged as
        // unknown and whatever was read of it is dropped.
        kind = JsonToken::None;
    } catch (const JsonError& error) {
        return SdkLog().ErrorFormat("[GMChatService] Exception on deserialising: {0}; {1}", BodyForLog(*text),
                                    error.what());
    }

    // Raised outside the try, so a listener's own JsonError is not taken for a bad message. No
    // member is touched after the Raise, since a listener may connect again and replace the
    // handler.
    switch (kind) {
        case JsonToken::StartObject: return OnMessageReceived.Raise(messages);
        case JsonToken::StartArray: return OnMessageHistoryReceived.Raise(messages);
        case JsonToken::Null: return SdkLog().Warn("[GMChatService] Dropped a null message");
        default: return SdkLog().Error("[GMChatService] Unknown Message: " + Core::Secrets::TextForLog(*text));
    }
}

}  // namespace Veskar::GameManager::Chat
