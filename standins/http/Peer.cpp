/*
 * Carries one connection through its life on a thread of its own: the TLS handshake if there is
 * one, a single HTTP request, and then either the bytes of an answer or a websocket conversation.
 * Beast parses what arrives through `Stream`, whose reads also send the due parcels of the outbox,
 * so one thread does both. Other threads fill the outbox or set the socket handlers under the
 * mutex and ring the bell, an eventfd that wakes the poll. `Run` needs a peer that is held by a
 * shared_ptr, since it passes on `shared_from_this`.
 */
#include "standins/http/Peer.h"

#include <boost/beast/core/buffers_to_string.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/http/read.hpp>
#include <boost/beast/http/string_body.hpp>
#include <boost/beast/websocket/stream.hpp>
#include <netinet/tcp.h>
#include <openssl/ssl.h>
#include <poll.h>
#include <sys/eventfd.h>

#include "engine/base/Text.h"

namespace Orvane {
namespace {

namespace asio = boost::asio;
namespace beast = boost::beast;
using ErrorCode = boost::system::error_code;
using HttpRequest = beast::http::request<beast::http::string_body>;
using RealClock = std::chrono::steady_clock;

constexpr int k_pollMilliseconds = 1;
constexpr std::uint64_t k_maxBodyBytes = 4 << 20;     // many times the largest save
constexpr timeval k_longestStandstill{.tv_sec = 10};  // of a guest who does not read his answer

/// Beast asks every stream for one, though blocking calls never use it. Each would cost three open files.
asio::io_context& IdleContext() {
    static asio::io_context context;
    return context;
}

ServedRequest Served(const HttpRequest& message) {
    const auto [path, query] = SplitOnce(message.target(), '?');
    ServedRequest request{.Method = message.method_string(),
                          .Path = std::string(path),
                          .Query = std::string(query),
                          .Body = message.body()};
    for (const auto& header : message) request.Headers.Append(header.name_string(), header.value());
    return request;
}

}  // namespace

/// The connection as Beast's blocking calls want it. While it waits for bytes it sends what is due.
class Peer::Stream {
public:
    using executor_type = asio::io_context::executor_type;

    Stream(Peer& peer, const RequestHandler& onRequest) : _peer(peer), _onRequest(onRequest) {}

    executor_type get_executor() { return IdleContext().get_executor(); }

    template <class Buffers>
    size_t read_some(const Buffers& buffers, ErrorCode& error) {
        char bytes[16384];
        size_t count = 0;
        while (true) {
            // A ring of the bell or the timeout ends the wait without bytes, and then the outbox
            // is looked at again.
            do {
                _peer.SendWhatIsDue();
            } while (!_peer.AwaitBytes());
            // Asks for no more than the caller has room for, since the rest would be lost in the
            // copy below.
            count = _peer.Read(bytes, std::min(sizeof(bytes), asio::buffer_size(buffers)));
            // Deafness is checked after the read, so bytes that were already being awaited when
            // the peer went deaf are dropped too.
            if (count == 0 || !_peer._isDeaf) break;
            _onRequest(_peer.shared_from_this(), {});
        }

        error = count > 0 ? ErrorCode() : asio::error::eof;
        return asio::buffer_copy(buffers, asio::buffer(bytes, count));
    }

    template <class Buffers>
    size_t write_some(const Buffers& buffers, ErrorCode& error) {
        const std::string bytes = beast::buffers_to_string(buffers);
        error = _peer.Write(bytes) ? ErrorCode() : asio::error::broken_pipe;
        return error ? 0 : bytes.size();
    }

    // Beast looks for the throwing forms, and never calls them.
    template <class Buffers>
    size_t read_some(const Buffers&);
    template <class Buffers>
    size_t write_some(const Buffers&);

    // Beast calls these when it tears the stream down. They leave the socket alone, because `Run`
    // shuts it down itself.
    friend void teardown(beast::role_type, Stream&, ErrorCode& error) { error = {}; }
    friend void beast_close_socket(Stream&) {}

private:
    Peer& _peer;
    const RequestHandler& _onRequest;
};

Peer::Peer(int socket, const ServerTls& tls) : _socket(socket), _bell(eventfd(0, EFD_CLOEXEC)) {
    const int on = 1;
    setsockopt(_socket, IPPROTO_TCP, TCP_NODELAY, &on, sizeof(on));
    setsockopt(_socket, SOL_SOCKET, SO_SNDTIMEO, &k_longestStandstill, sizeof(k_longestStandstill));
    if (tls.Context) _tls.reset(SSL_new(tls.Context.get()), SSL_free);
}

Peer::~Peer() {
    // The descriptors stay open as long as anyone holds the peer. Otherwise a late `Stop` or
    // `Send` from another thread could hit a number that the system has given out again.
    close(_socket);
    close(_bell);
}

void Peer::Run(const RequestHandler& onRequest) {
    if (!_tls || (SSL_set_fd(_tls.get(), _socket) == 1 && SSL_accept(_tls.get()) == 1)) Converse(onRequest);
    Stop();
    _isOver = true;
    ReleaseVirtualTime();
}

void Peer::ReleaseVirtualTime() {
    const std::scoped_lock lock(_mutex);
    _connection.reset();
}

void Peer::Converse(const RequestHandler& onRequest) {
    beast::websocket::stream<Stream, false> socket(*this, onRequest);
    beast::flat_buffer buffer;
    beast::http::request_parser<beast::http::string_body> parser;
    // A longer body makes the read below fail, and the connection ends without the request being
    // handed on.
    parser.body_limit(k_maxBodyBytes);
    ErrorCode error;
    beast::http::read(socket.next_layer(), buffer, parser, error);
    if (error) return;

    _hasAsked = true;
    // Must be in place before the handler runs, because the main thread may then call
    // `ReleaseVirtualTime`, which has to find the connection it lets go.
    _connection.emplace();
    onRequest(shared_from_this(), Served(parser.get()));
    if (!AwaitAnswer()) return;

    const SocketHandlers handlers = *_socketHandlers;
    socket.control_callback([this](beast::websocket::frame_type kind, beast::string_view) {
        if (kind == beast::websocket::frame_type::pong) ++_pongCount;
    });
    // The upgrade request has been read already, so Beast is given it instead of waiting for
    // another.
    socket.accept(parser.get(), error);
    while (!error) {
        // `read` appends to the buffer, so without this each message would carry the ones before
        // it.
        buffer.clear();
        socket.read(buffer, error);
        if (!error) MainThread::Post(std::bind(handlers.OnMessage, beast::buffers_to_string(buffer.data())));
    }
    MainThread::Post(std::bind(handlers.OnEnd, socket.reason().code, std::string(socket.reason().reason.c_str())));
}

/// True when the connection is to become a websocket, false when it has ended.
bool Peer::AwaitAnswer() {
    for (char ignored = 0; !AwaitBytes() || Read(&ignored, 1) > 0;) {
        // Held across both steps, which is why the mutex is recursive. If `AcceptSocket` and a
        // `Send` could slip in between them, the first frame would go out ahead of the handshake's
        // response.
        const std::scoped_lock lock(_mutex);
        if (_socketHandlers) return true;
        SendWhatIsDue();
    }
    return false;
}

void Peer::Send(std::string bytes, double delaySeconds) {
    const auto delay = std::chrono::duration_cast<RealClock::duration>(std::chrono::duration<double>(delaySeconds));
    Enqueue({std::move(bytes), RealClock::now() + delay});
}

void Peer::HangUp() {
    // A parcel without bytes has the clock's epoch as its due time, so it is due as soon as it
    // reaches the front.
    Enqueue({});
}

void Peer::Enqueue(Parcel parcel) {
    const std::scoped_lock lock(_mutex);
    _outbox.push_back(std::move(parcel));
    // The eventfd keeps its count until it is read, so a ring that comes just before the thread
    // starts to poll is not lost.
    eventfd_write(_bell, 1);
}

void Peer::AcceptSocket(SocketHandlers handlers) {
    const std::scoped_lock lock(_mutex);
    _socketHandlers = std::move(handlers);
    eventfd_write(_bell, 1);
}

void Peer::Stop() {
    // Unlike `close`, this wakes a thread that is blocked in poll or read, and it leaves the
    // descriptor valid.
    shutdown(_socket, SHUT_RDWR);
}

void Peer::SendWhatIsDue() {
    std::unique_lock lock(_mutex);
    // Looking at the front alone keeps the order: a hang-up behind a parcel that is due in 2
    // seconds waits those 2 seconds too.
    while (!_outbox.empty() && _outbox.front().Due <= RealClock::now()) {
        const Parcel parcel = std::move(_outbox.front());
        _outbox.pop_front();
        lock.unlock();
        if (!parcel.Bytes || !Write(*parcel.Bytes)) Stop();
        lock.lock();
    }
}

bool Peer::AwaitBytes() {
    // OpenSSL may have decrypted more than the last read took. Those bytes are no longer in the
    // socket, so poll would not report them.
    if (_tls && SSL_pending(_tls.get()) > 0) return true;

    // Only a parcel that is not due yet needs looking at the time; for all else the bell rings.
    std::unique_lock lock(_mutex);
    const int patience = _outbox.empty() ? -1 : k_pollMilliseconds;
    lock.unlock();

    pollfd watches[] = {{.fd = _socket, .events = POLLIN}, {.fd = _bell, .events = POLLIN}};
    if (poll(watches, std::size(watches), patience) <= 0) return false;
    // Reading sets the bell back to 0; otherwise every later poll would return at once.
    if (eventfd_t rings = 0; watches[1].revents != 0) eventfd_read(_bell, &rings);
    return watches[0].revents != 0;
}

size_t Peer::Read(void* bytes, size_t capacity) {
    const ssize_t count =
        _tls ? SSL_read(_tls.get(), bytes, static_cast<int>(capacity)) : read(_socket, bytes, capacity);
    return std::max<ssize_t>(count, 0);
}

bool Peer::Write(std::string_view bytes) {
    while (!bytes.empty()) {
        const ssize_t count = _tls ? SSL_write(_tls.get(), bytes.data(), static_cast<int>(bytes.size()))
                                   : write(_socket, bytes.data(), bytes.size());
        if (count <= 0) return false;
        // A write may take less than it was offered: if 60 of 100 bytes went, the next round sends
        // the last 40.
        bytes.remove_prefix(count);
    }
    return true;
}

}  // namespace Orvane
