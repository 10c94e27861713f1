#pragma once

// A client's websocket, for the main thread; it connects once. Trouble on the connection aborts it and fails every
// wait with a `WebSocketError`. Cancelling a wait aborts it too, since half a message cannot be taken back: that and
// `Abort` end all waits as cancelled. Certificates are always checked, and no error text holds an address's query.
//
// The virtual clock slows down to real time while a websocket is open, unless its server is an embedded one: then
// a handshake that it answers at once ends by the next frame, like its requests, and no frame waits for anything else.

#include <deque>
#include <memory>
#include <optional>
#include <string>

#include "engine/base/Cancellation.h"
#include "engine/base/MainThread.h"
#include "engine/base/Task.h"

namespace Orvane {

struct IEmbeddedServer;
class SocketLink;
struct SocketNews;

enum class WebSocketState { None, Connecting, Open, CloseSent, CloseReceived, Closed, Aborted };
enum class WebSocketMessageKind { Text, Binary, Close };

struct WebSocketFragment {
    WebSocketMessageKind Kind = WebSocketMessageKind::Close;
    std::string Bytes;  // may end in the middle of a UTF-8 character
    bool EndsMessage = true;
};

struct WebSocketError : Error {
    using Error::Error;
};

/// A call in the wrong state throws an `InvalidOperationError` at once.
class WebSocket : public Referable {
public:
    /// A longer message from the server is trouble.
    static constexpr size_t MaxMessageBytes = 4 << 20;

    WebSocket();
    /// Hangs up without resuming anybody inside the call: waits end as cancelled in the next frame.
    ~WebSocket();

    WebSocketState State() const { return _state; }
    /// What the server closed with; 0 and empty before, and when it gave none.
    int CloseCode() const { return _closeCode; }
    const std::string& CloseReason() const { return _closeReason; }

    /// Throws an `ArgumentError` for anything but a ws or wss address.
    Task<> Connect(const std::string& address, CancellationToken token = {});
    /// Texts go out in the order of the calls, each as one message.
    Task<> SendText(std::string text, CancellationToken token = {});
    /// The next piece of a message, or a fragment of kind `Close` once the server has closed. One at a time.
    /// Messages are read ahead, up to a bound, and all that came before the connection ended can still be received.
    Task<WebSocketFragment> Receive(size_t maxBytes, CancellationToken token = {});
    /// The closing handshake, after the texts that are still going out. The reason has 123 bytes at most.
    Task<> Close(int code, std::string reason, CancellationToken token = {});
    /// Hangs up at once. Harmless in any state.
    void Abort();

private:
    struct Waits;

    void AwaitHandshake();
    void Hear(SocketNews news);
    void TellEndIfDue();
    void HearClosed(SocketNews news);
    void Break(std::exception_ptr failure);
    Waits HangUp(WebSocketState state);
    void AbortOnCancel(const AnyTask& wait, const CancellationToken& token);
    WebSocketFragment TakeFragment();

    WebSocketState _state = WebSocketState::None;
    std::unique_ptr<SocketLink> _link;
    std::optional<MainThread::OpenConnection> _connection;
    Ref<IEmbeddedServer> _inStepWith;  // null for a server outside, and on the real clock
    std::unique_ptr<Waits> _waits;

    std::deque<WebSocketFragment> _inbox;  // whole messages
    size_t _handedOut = 0;                 // of the first of them
    std::unique_ptr<SocketNews> _end;      // how the link has ended, until somebody is told
    size_t _fragmentLimit = 0;
    int _closeCode = 0;
    std::string _closeReason;
};

}  // namespace Orvane
