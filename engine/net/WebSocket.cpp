/*
 * Runs a websocket from the main thread, turning the news of a `SocketLink` into the ends of
 * tasks. A call that has to wait puts a task source into `_waits`; `Hear` later ends it, and
 * queues messages in `_inbox` until `Receive` takes them. The end of the connection is parked in
 * `_end` and told by `TellEndIfDue`. Both a close and a break go through `HangUp`, which drops the
 * link and hands the waits to its caller.
 */
#include "engine/net/WebSocket.h"

#include <chrono>
#include <thread>

#include "engine/base/Clock.h"
#include "engine/net/Address.h"
#include "engine/net/SocketLink.h"

namespace Orvane {
namespace {

constexpr size_t k_maxReasonBytes = 123;
constexpr std::chrono::microseconds k_napInHandshake{50};
constexpr std::chrono::seconds k_longestHandshakeInStep{10};

void Require(bool isPossible, const char* complaint) {
    if (!isPossible) throw InvalidOperationError(complaint);
}

std::exception_ptr Cancellation() {
    return std::make_exception_ptr(CancelledError());
}

}  // namespace

/// Ending a wait resumes code that may destroy the socket, so waits are taken out of it first and ended last.
struct WebSocket::Waits {
    std::optional<TaskSource<>> Handshake;  // the opening or the closing one
    std::deque<TaskSource<>> Sends;
    std::optional<TaskSource<WebSocketFragment>> Receive;

    void Fail(const std::exception_ptr& failure) const {
        if (Handshake) Handshake->Fail(failure);
        if (Receive) Receive->Fail(failure);
        for (const TaskSource<>& send : Sends) send.Fail(failure);
    }
};

WebSocket::WebSocket() : _waits(std::make_unique<Waits>()) {}

WebSocket::~WebSocket() {
    // Posted, so that no waiting code is resumed inside the destructor. `HangUp` runs while the
    // lambda is made, when the members still exist. A handshake without a link is one whose
    // dialling is still posted.
    if (_link || _waits->Handshake)
        MainThread::Post([waits = HangUp(WebSocketState::Aborted)] { waits.Fail(Cancellation()); });
}

Task<> WebSocket::Connect(const std::string& address, CancellationToken token) {
    Require(_state == WebSocketState::None, "A websocket connects only once.");
    const std::optional<WebAddress> parsed = WebAddress::Parse(address);
    if (!parsed || !parsed->IsWebSocket()) throw ArgumentError("address", "Not a ws or wss address.");

    _state = WebSocketState::Connecting;
    // Made before the plan, so that an unreachable host fails the returned task and is not thrown.
    const Task<> connected = _waits->Handshake.emplace().GetTask();
    const std::optional<ConnectionPlan> plan = Network::PlanConnection(*parsed);
    if (!plan) {
        Break(std::make_exception_ptr(WebSocketError("Cannot reach the host " + parsed->Host + ".")));
        return connected;
    }

    if (Clock::IsVirtual()) _inStepWith = Network::EmbeddedServerOf(*parsed);
    if (!_inStepWith) _connection.emplace();
    const auto dial = [self = Ref(this), address = *parsed, plan = *plan] {
        if (!self || self->_state != WebSocketState::Connecting) return;
        self->_link = std::make_unique<SocketLink>(address, plan, MaxMessageBytes, [self](SocketNews news) {
            // News posted before `HangUp` may still arrive; with `_link` gone it is ignored.
            if (self && self->_link) self->Hear(std::move(news));
        });
        self->AwaitHandshake();
    };
    _inStepWith ? MainThread::Post(dial) : dial();
    AbortOnCancel(connected, token);
    return connected;
}

Task<> WebSocket::SendText(std::string text, CancellationToken token) {
    Require(_state == WebSocketState::Open, "The websocket is not open.");
    // Queued before the link is asked: `Sent` does not say which message it means, so `Hear` ends
    // the oldest send.
    const Task<> sent = _waits->Sends.emplace_back().GetTask();
    if (!token.IsCancelled() && !_end) _link->SendText(std::move(text));
    TellEndIfDue();
    AbortOnCancel(sent, token);
    return sent;
}

Task<WebSocketFragment> WebSocket::Receive(size_t maxBytes, CancellationToken token) {
    if (maxBytes == 0) throw ArgumentOutOfRangeError("maxBytes");
    Require(_state == WebSocketState::Open || _state == WebSocketState::CloseSent, "The websocket is not open.");
    Require(!_waits->Receive, "The websocket is receiving already.");

    // Kept as a member because `Hear` cuts the fragment if the message comes later.
    _fragmentLimit = maxBytes;
    const TaskSource<WebSocketFragment> fragment;
    if (!_inbox.empty()) {
        fragment.Succeed(TakeFragment());
        return fragment.GetTask();
    }

    _waits->Receive = fragment;
    TellEndIfDue();
    AbortOnCancel(fragment.GetTask(), token);
    return fragment.GetTask();
}

Task<> WebSocket::Close(int code, std::string reason, CancellationToken token) {
    if (code < 1000 || code > 4999) throw ArgumentOutOfRangeError("code");
    if (reason.size() > k_maxReasonBytes) throw ArgumentOutOfRangeError("reason");
    if (_state == WebSocketState::CloseReceived) {
        _state = WebSocketState::Closed;  // the server's close was answered when it came
        return {};
    }
    Require(_state == WebSocketState::Open, "The websocket is not open.");

    // Set first: `AwaitHandshake` picks its goal by it, and `HearClosed` tells from it who began.
    _state = WebSocketState::CloseSent;
    const Task<> closed = _waits->Handshake.emplace().GetTask();
    if (!_end) _link->Close(code, std::move(reason));
    AwaitHandshake();
    // An end that came before the call is due now, since the handshake waits for it; unread
    // messages are dropped.
    TellEndIfDue();
    AbortOnCancel(closed, token);
    return closed;
}

void WebSocket::Abort() {
    if (_state != WebSocketState::Closed) Break(Cancellation());
}

/// So that the next frame brings the outcome, however the threads happen to run. For one that the server holds back no
/// frame waits: the caller's timeout runs out in virtual time.
void WebSocket::AwaitHandshake() {
    if (!_inStepWith) return;

    const auto goal = _state == WebSocketState::Connecting ? SocketLink::Stage::Open : SocketLink::Stage::Over;
    const auto giveUpAt = std::chrono::steady_clock::now() + k_longestHandshakeInStep;
    // Stages are compared by their order, so a link that is `Over` also ends the wait for `Open`.
    while (_link->Reached() < goal) {
        if (_inStepWith->ServeArrived() == IEmbeddedServer::Pace::HeldBack) return;
        if (std::chrono::steady_clock::now() > giveUpAt) return;
        std::this_thread::sleep_for(k_napInHandshake);
    }
}

void WebSocket::Hear(SocketNews news) {
    switch (news.What) {
        // Taken out before it succeeds, because the resumed code may close or destroy the socket.
        case SocketNews::Opened: _state = WebSocketState::Open; return std::exchange(_waits->Handshake, {})->Succeed();
        case SocketNews::Sent: {
            const TaskSource<> send = _waits->Sends.front();
            _waits->Sends.pop_front();
            return send.Succeed();
        }
        case SocketNews::Text:
        case SocketNews::Binary: {
            const bool isText = news.What == SocketNews::Text;
            _inbox.push_back(
                {isText ? WebSocketMessageKind::Text : WebSocketMessageKind::Binary, std::move(news.Bytes)});
            if (_waits->Receive) std::exchange(_waits->Receive, {})->Succeed(TakeFragment());
            return;
        }
        case SocketNews::Closed:
        case SocketNews::Failed:
            _connection.reset();
            _end = std::make_unique<SocketNews>(std::move(news));
            return TellEndIfDue();
    }
}

/// The end waits behind the messages that came before it, and then for somebody to ask. Closing gives those up.
void WebSocket::TellEndIfDue() {
    if (!_end) return;
    const bool isAskedFor = _waits->Receive || !_waits->Sends.empty();
    // Not due yet: nobody asks, or messages are unread. Sends that still wait can no longer
    // succeed and fail here, while `_inbox` and `_end` stay for a later `Receive`.
    if (!_waits->Handshake && !(isAskedFor && _inbox.empty()))
        return std::exchange(*_waits, {}).Fail(std::make_exception_ptr(WebSocketError("The websocket has ended.")));

    SocketNews news = std::move(*_end);
    if (news.What == SocketNews::Closed) return HearClosed(std::move(news));
    Break(std::make_exception_ptr(WebSocketError(news.Bytes)));
}

void WebSocket::HearClosed(SocketNews news) {
    _closeCode = news.CloseCode;
    _closeReason = std::move(news.Bytes);
    // Read before `HangUp` overwrites the state.
    const bool wasAskedFor = _state == WebSocketState::CloseSent;
    const Waits waits = HangUp(wasAskedFor ? WebSocketState::Closed : WebSocketState::CloseReceived);
    if (waits.Handshake) waits.Handshake->Succeed();
    // A receiver learns of the close by an empty fragment, which leaves only the sends for `Fail`.
    if (waits.Receive) waits.Receive->Succeed(WebSocketFragment{});
    waits.Fail(std::make_exception_ptr(WebSocketError("The server has closed the websocket.")));
}

void WebSocket::Break(std::exception_ptr failure) {
    HangUp(WebSocketState::Aborted).Fail(failure);
}

// The caller must end the returned waits last, since `this` may be gone after that. `_link` and
// `_inbox` are cleared together, so a message in the inbox implies a link, on which `TakeFragment`
// relies.
WebSocket::Waits WebSocket::HangUp(WebSocketState state) {
    _state = state;
    _link.reset();
    _inbox.clear();
    _end.reset();
    _connection.reset();
    return std::exchange(*_waits, {});
}

void WebSocket::AbortOnCancel(const AnyTask& wait, const CancellationToken& token) {
    // One token may serve every wait of a long connection: each subscription ends with its wait.
    const auto whileWaiting = std::make_shared<std::optional<Referable>>(std::in_place);
    wait.WhenEnded(this, [whileWaiting] { whileWaiting->reset(); });
    // The ended wait may have reset the optional already, so it must not be dereferenced below.
    if (wait.HasEnded()) return;
    token.WhenCancelled(&**whileWaiting, [self = Ref(this)] {
        if (self) self->Abort();
    });
}

// Needs a message in `_inbox`. With a limit of 4, 10 bytes go out as 4, 4 and 2, with `_handedOut`
// at 4, 8 and 10; the last ends the message. An empty message still gives one fragment.
WebSocketFragment WebSocket::TakeFragment() {
    const WebSocketFragment& message = _inbox.front();
    WebSocketFragment fragment{message.Kind, message.Bytes.substr(_handedOut, _fragmentLimit)};
    _handedOut += fragment.Bytes.size();
    fragment.EndsMessage = _handedOut == message.Bytes.size();
    if (fragment.EndsMessage) {
        // Room is given back only for a whole message, with its full size. `message` refers to the
        // front, so the pop comes last.
        _link->MakeRoom(std::exchange(_handedOut, 0));
        _inbox.pop_front();
    }
    return fragment;
}

}  // namespace Orvane
