/*
 * Runs WebSocket connections on one background thread that all links share. A SocketLink is the
 * handle: its calls are posted to that thread, where a Session does the work without locks, and
 * news travels back through MainThread::Post to the listener. Each asynchronous step ends in
 * Proceed, which either goes on to the next step or ends the session. Texts and Close do not wait
 * for the handshake, so they belong after the Opened news, and each message received must be given
 * back through MakeRoom, or reading stops.
 */
#include "engine/net/SocketLink.h"

#include <atomic>
#include <deque>
#include <thread>

#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/websocket/stream.hpp>

#include "engine/base/Global.h"
#include "engine/base/MainThread.h"
#include "engine/net/Address.h"
#include "engine/net/Wire.h"

namespace Orvane {

namespace asio = boost::asio;
namespace beast = boost::beast;
using ErrorCode = boost::system::error_code;

namespace {

constexpr size_t k_readAheadBytes = 1 << 20;
/// What a message counts for beside its bytes, so that empty ones have a bound too.
constexpr size_t k_bytesOfAnyMessage = 1024;

}  // namespace

class SocketLink::Thread {
public:
    // Joins the thread, so the last hold on this object must not be let go on the sockets' thread
    // itself.
    ~Thread() {
        Context.stop();
        _thread.join();
    }

    asio::io_context Context{1};

private:
    // Keeps run() from returning while no socket has work. The thread is declared last, so that it
    // starts when the context and this guard exist.
    asio::executor_work_guard<asio::io_context::executor_type> _work{Context.get_executor()};
    std::thread _thread{[this] { Context.run(); }};
};

/// Used on the sockets' thread only, and kept alive by its operations.
class SocketLink::Session : public std::enable_shared_from_this<Session> {
public:
    Session(asio::io_context& context, size_t maxMessageBytes, Listener listener)
        : _stream(context), _listener(std::move(listener)) {
        _stream.read_message_max(maxMessageBytes);
        // Each text leaves as a single frame.
        _stream.auto_fragment(false);
        _stream.set_option(beast::websocket::stream_base::timeout::suggested(beast::role_type::client));
    }

    void Connect(const WebAddress& address, const ConnectionPlan& plan) {
        _stream.next_layer().Connect(address.Host, plan, Then([this, address] { ShakeHands(address); }));
    }

    void Send(std::string text) {
        _outbox.push_back(std::move(text));
        // Beast allows one write at a time. With more than one text in the queue a write is
        // already under way, and AfterWrite takes up the next.
        if (_outbox.size() == 1) WriteNext();
    }

    void Close(int code, const std::string& reason) {
        _farewell.emplace(static_cast<beast::websocket::close_code>(code), reason);
        // With texts still queued, the close waits until AfterWrite has emptied the queue.
        if (_outbox.empty()) WriteNext();
    }

    void MakeRoom(size_t bytes) {
        // Must mirror AfterRead: call once per message, with its exact size, or the unsigned count
        // drifts or wraps around.
        _untakenBytes -= bytes + k_bytesOfAnyMessage;
        ReadOn();
    }

    void HangUp() {
        _isOver = true;
        _stream.next_layer().Close();
    }

    std::atomic<Stage> Reached = Stage::Opening;  // for any thread

private:
    void ShakeHands(const WebAddress& address) {
        Completion opened = Then([this] {
            Tell({SocketNews::Opened});
            Reached = Stage::Open;
            ReadOn();
        });
        _stream.async_handshake(address.Authority(), address.Path + address.Query, std::move(opened));
    }

    void ReadOn() {
        // Limits what the listener has yet to take. Empty messages count 1024 bytes each, so 1024
        // of them reach the 1048576 and pause reading until MakeRoom. The message that crosses the
        // limit is still delivered whole.
        if (_isReading || _isOver || _farewell || _untakenBytes >= k_readAheadBytes) return;
        _isReading = true;
        _stream.async_read(_inbox, Then([this] { AfterRead(); }));
    }

    void AfterRead() {
        _isReading = false;
        _untakenBytes += _inbox.size() + k_bytesOfAnyMessage;
        std::string bytes(static_cast<const char*>(_inbox.cdata().data()), _inbox.size());
        _inbox.clear();
        Tell({_stream.got_text() ? SocketNews::Text : SocketNews::Binary, std::move(bytes)});
        ReadOn();
    }

    void AfterWrite() {
        _outbox.pop_front();
        Tell({SocketNews::Sent});
        WriteNext();
    }

    void WriteNext() {
        if (!_outbox.empty()) {
            // The buffer merely points at the text, so it stays in the queue until the write is
            // done. Adding to the back of a deque does not move it.
            _stream.async_write(asio::buffer(_outbox.front()), Then([this] { AfterWrite(); }));
        } else if (_farewell) {
            _stream.async_close(*_farewell, Then([this] { EndClosed(); }));
        }
    }

    /// The one kind of completion handler here, so that each of Beast's operations is compiled once.
    struct Completion {
        std::shared_ptr<Session> Owner;
        std::function<void()> Next;

        void operator()(ErrorCode error, size_t = 0) const { Owner->Proceed(error, Next); }
    };

    Completion Then(std::function<void()> next) {
        ++_operationsUnderWay;
        // Holding the session here is what makes the bare "this" in the handlers valid.
        return {shared_from_this(), std::move(next)};
    }

    void Proceed(ErrorCode error, const std::function<void()>& next) {
        --_operationsUnderWay;
        if (_isOver) return;
        if (!error) return next();
        if (error == beast::websocket::error::closed) return EndClosed();

        // A close from either side cuts the other operations short; the one that handles it tells how it went.
        if (error == asio::error::operation_aborted && _operationsUnderWay > 0) return;
        End({SocketNews::Failed, error.message()});
    }

    void EndClosed() {
        const beast::websocket::close_reason& said = _stream.reason();
        End({SocketNews::Closed, std::string(said.reason.data(), said.reason.size()), said.code});
    }

    void End(SocketNews news) {
        // News goes out before the stage changes, so whoever sees Over knows that the last news
        // has been posted.
        Tell(std::move(news));
        Reached = Stage::Over;
        HangUp();
    }

    void Tell(SocketNews news) {
        // Takes a copy of the listener, since the session may be gone when the main thread gets to
        // it.
        MainThread::Post([listener = _listener, news = std::move(news)]() mutable { listener(std::move(news)); });
    }

    beast::websocket::stream<Wire, false> _stream;
    Listener _listener;
    beast::flat_buffer _inbox;
    std::deque<std::string> _outbox;
    std::optional<beast::websocket::close_reason> _farewell;
    int _operationsUnderWay = 0;
    size_t _untakenBytes = 0;
    bool _isReading = false;
    bool _isOver = false;
};

SocketLink::SocketLink(const WebAddress& address, const ConnectionPlan& plan, size_t maxMessageBytes,
                       Listener listener) {
    // Shared, since a link may outlive the world's own hold on the thread.
    auto& thread = Global<std::shared_ptr<Thread>>();
    if (!thread) thread = std::make_shared<Thread>();
    _thread = thread;
    _session = std::make_shared<Session>(_thread->Context, maxMessageBytes, std::move(listener));
    OnThread([address, plan](Session& session) { session.Connect(address, plan); });
}

SocketLink::~SocketLink() {
    // HangUp sets _isOver, so operations that end afterwards tell the listener nothing.
    asio::post(_thread->Context, [session = std::move(_session)] { session->HangUp(); });
}

SocketLink::Stage SocketLink::Reached() const {
    return _session->Reached;
}

void SocketLink::SendText(std::string text) {
    OnThread([text = std::move(text)](Session& session) mutable { session.Send(std::move(text)); });
}

void SocketLink::MakeRoom(size_t bytes) {
    OnThread([bytes](Session& session) { session.MakeRoom(bytes); });
}

void SocketLink::Close(int code, std::string reason) {
    OnThread([code, reason = std::move(reason)](Session& session) { session.Close(code, reason); });
}

void SocketLink::OnThread(std::function<void(Session&)> work) {
    // The work holds the session itself, so it can still run after the link is destroyed.
    asio::post(_thread->Context, [session = _session, work = std::move(work)] { work(*session); });
}

}  // namespace Orvane
