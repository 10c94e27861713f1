/*
 * Drives one websocket forward through its states, from Created by way of Connecting and Open to a
 * closed one. ConnectAsync waits for the socket and then starts two workers, which move texts
 * between the provider and the two queues. An end by a worker, a failure, CloseAsync or Dispose
 * goes through SetState, which cancels, hangs up and tells the subscribers. The handler may be
 * destroyed during a wait, so its coroutines hold a Ref to it and test that before they touch a
 * member again.
 */
#include "services/websocketclient/WebsocketHandler.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Tasks.h"
#include "engine/net/Address.h"
#include "framework/debug/DebugManager.h"
#include "services/websocketclient/SystemWebSocketProvider.h"

namespace Veskar::Core::CommunicationServices::WebsocketClient {
namespace {

const auto k_handlerLog = Debug::DebugManager::GetDebug<WebsocketHandler>();

/// Raises nothing: the caller judges the outcome by the socket's state.
Task<> TaskWithTimeout(Task<> task, int milliseconds) {
    const CancellationSource timer;
    // Waits for whichever ends first; a time-out does not stop the task itself. Dividing by 1000.0
    // keeps fractions, so 1500 becomes 1.5 seconds.
    co_await WhenAny({task, Delay(milliseconds / 1000.0, timer.Token())});
    timer.Cancel();
    task.Failure();
}

}  // namespace

// Negative times are raised to 0, so -1 acts like 0.
WebsocketHandler::WebsocketHandler(std::string connectionUri, int connectTimeoutMilliseconds,
                                   int sendQueuePollPeriodMilliSeconds)
    : _connectionUri(std::move(connectionUri)),
      _connectTimeoutMilliseconds(std::max(0, connectTimeoutMilliseconds)),
      _sendQueuePollPeriodMilliSeconds(std::max(0, sendQueuePollPeriodMilliSeconds)),
      _socketProvider(std::make_shared<SystemWebSocketProvider>()) {}

WebsocketHandler::~WebsocketHandler() {
    EndLife();  // hanging up resumes the waiting tasks, which must find the handler gone
    CancelWorkers();
    // A worker may still share the provider, so letting go of the pointer would not be enough to
    // hang up.
    _socketProvider->Dispose();
}

// Both must agree: the socket can close by itself while the handler stays Open until a worker has
// ended.
bool WebsocketHandler::IsConnected() const {
    return IsState(SocketState::Open) && _socketProvider->State() == ProviderSocketState::Open;
}

Task<bool> WebsocketHandler::ConnectAsync() {
    if (!IsState(SocketState::Created)) co_return false;

    const Ref self(this);
    SetState(SocketState::Connecting);
    try {
        co_await TaskWithTimeout(_socketProvider->ConnectAsync(_connectionUri), _connectTimeoutMilliseconds);
    } catch (...) {
        if (self) HandleCancellationExceptions("ConnectAsync", CloseStatusCode::ConnectException);
    }
    // A Dispose during the wait has already closed the handler with its own reason, so no connect
    // failure is declared.
    if (!self || IsClosed()) co_return false;
    // A time-out raises nothing and shows only here, by a socket that is not open yet.
    if (_socketProvider->State() != ProviderSocketState::Open) {
        FailToConnect();
        co_return false;
    }

    // Must come before the workers start, since they return at once unless IsConnected.
    SetState(SocketState::Open);
    ListenWorker();
    // The listener runs up to its first wait within the call above, and may already have ended the
    // connection there and led a subscriber to destroy the handler.
    if (self) SendWorker();
    co_return true;
}

Task<bool> WebsocketHandler::CloseAsync() {
    if (!IsState(SocketState::Open)) co_return false;

    const Ref self(this);
    try {
        // With a socket that is no longer open there is no handshake to make, and only the state
        // changes.
        if (IsConnected()) {
            SetState(SocketState::Closing);
            co_await TaskWithTimeout(_socketProvider->CloseAsync(), _connectTimeoutMilliseconds);
        }
    } catch (...) {
        if (self) HandleCancellationExceptions("CloseAsync", CloseStatusCode::CloseException);
        co_return false;
    }
    // Reached after a time-out too, so a silent remote side cannot hold up the close.
    if (self) SetState(SocketState::ClosedNormal, CloseStatusCode::LocalClose);
    co_return true;
}

void WebsocketHandler::SetState(SocketState state, CloseStatusCode reason) {
    // The first end wins: a Dispose after a ConnectFailure changes nothing and raises no second
    // event.
    if (IsClosed()) return;

    const SocketState old = std::exchange(_state, state);
    if (!IsClosed()) return k_handlerLog->VerboseFormat("[ClientWebsocketHandler - SetState] {0} > {1}", old, state);
    k_handlerLog->VerboseFormat("[ClientWebsocketHandler - SetState] {0} > {1} - CloseStatusCode: {2}", old, state,
                                reason);

    // Hanging up resumes whoever waits for this handler, and they may destroy it.
    const Event<CloseStatusCode> onDisconnect = OnDisconnect;
    const std::shared_ptr provider = _socketProvider;
    CancelWorkers();
    provider->Dispose();
    Guarded([&] { onDisconnect.Raise(reason); });
}

void WebsocketHandler::FailToConnect() {
    // Logged before SetState, which hangs up and would change the states shown.
    k_handlerLog->WarnFormat(
        "[ClientWebsocketHandler - ConnectAsync] Connection failure on WebSocket - Uri: {0} - Handler State: {1} - "
        "WebSocket State {2}",
        AddressForLog(_connectionUri), _state, _socketProvider->State());
    SetState(SocketState::ClosedError, CloseStatusCode::ConnectFailure);
}

/// For the exception that is being caught.
void WebsocketHandler::HandleCancellationExceptions(std::string_view context, CloseStatusCode reasonForError) {
    try {
        // Rethrows to sort the exception by its type; outside a catch block this would terminate
        // the program.
        throw;
    } catch (const CancelledError& cancellation) {
        k_handlerLog->VerboseFormat(
            "[ClientWebsocketHandler - {0}] Async Operation cancelled by cancellation token - Cancellation Info: {1}",
            context, cancellation.what());
        SetState(SocketState::ClosedNormal, CloseStatusCode::LocalClose);
    } catch (...) {
        k_handlerLog->WarnFormat(
            "[ClientWebsocketHandler - {0}] Exception on WebSocket - Uri: {1} - Handler State: {2} - "
            "WebSocket State {3} - Exception: {4}",
            context, AddressForLog(_connectionUri), _state, _socketProvider->State(),
            MessageOf(std::current_exception()));
        SetState(SocketState::ClosedError, reasonForError);
    }
}

Task<> WebsocketHandler::ListenWorker() {
    k_handlerLog->Verbose("[ClientWebsocketHandler - ListenWorker] Worker started");
    if (!IsConnected()) co_return;

    const Ref self(this);
    const std::shared_ptr provider = _socketProvider;
    try {
        const CloseStatusCode reason = co_await provider->ListenWorker(_messageStringQueue, OnReceiveMessage,
                                                                       StateQuestion(), _cancelSource.Token());
        if (!self) co_return;
        LogWorkerEnding("ListenWorker");
        // While closing, the end is for `CloseAsync` to declare: hanging up now would cut the handshake short.
        if (!IsState(SocketState::Closing)) SetState(SocketState::ClosedNormal, reason);
    } catch (...) {
        if (self) HandleCancellationExceptions("ListenWorker", CloseStatusCode::ListenException);
    }
    // The handler may be gone by now, so this line uses no member.
    k_handlerLog->Verbose("[ClientWebsocketHandler - ListenWorker] Worker terminated");
}

Task<> WebsocketHandler::SendWorker() {
    k_handlerLog->Verbose("[ClientWebsocketHandler - SendWorker] Worker started");
    if (!IsConnected()) co_return;

    const Ref self(this);
    const std::shared_ptr provider = _socketProvider;
    try {
        co_await provider->SendWorker(_sendStringQueue, StateQuestion(), _sendQueuePollPeriodMilliSeconds,
                                      _cancelSource.Token());
        if (!self) co_return;
        LogWorkerEnding("SendWorker");
        // A cancelled worker was stopped from this side, so only an end without cancellation
        // counts as RemoteClose.
        if (!IsState(SocketState::Closing) && !_cancelSource.IsCancelled())
            SetState(SocketState::ClosedNormal, CloseStatusCode::RemoteClose);
    } catch (...) {
        if (self) HandleCancellationExceptions("SendWorker", CloseStatusCode::SendTextException);
    }
    k_handlerLog->Verbose("[ClientWebsocketHandler - SendWorker] Worker terminated");
}

IsStateDelegate WebsocketHandler::StateQuestion() {
    // Captures a Ref and not the bare pointer, because a worker may still ask after the handler is
    // gone.
    return [self = Ref(this)](SocketState state) { return self && self->IsState(state); };
}

void WebsocketHandler::LogWorkerEnding(std::string_view worker) const {
    k_handlerLog->VerboseFormat(
        "[ClientWebsocketHandler - {0}] Terminating worker - Handler State: {1} - Socket State: {2} - "
        "Cancellation requested: {3}",
        worker, _state, _socketProvider->State(), _cancelSource.IsCancelled());
}

}  // namespace Veskar::Core::CommunicationServices::WebsocketClient
