#include "engine/net/Wire.h"

#include <boost/asio/connect.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/ssl/host_name_verification.hpp>
#include <boost/asio/ssl/stream.hpp>
#include <boost/asio/write.hpp>

namespace Orvane {

namespace asio = boost::asio;
using ErrorCode = boost::system::error_code;
using Tcp = asio::ip::tcp;

struct Wire::Parts {
    Tcp::resolver Resolver;
    Tcp::socket Socket;
    std::optional<asio::ssl::stream<Tcp::socket&>> Tls;
    std::string Outgoing;
    bool IsClosed = false;
};

Wire::Wire(asio::io_context& context)
    : _executor(context.get_executor()), _parts(new Parts{Tcp::resolver(context), Tcp::socket(context)}) {}

Wire::~Wire() = default;

void Wire::Connect(const std::string& host, const ConnectionPlan& plan, Handler done) {
    const auto connected = [=, this](ErrorCode error, const Tcp::endpoint&) {
        if (!error) _parts->Socket.set_option(Tcp::no_delay(true), error);
        if (error || !plan.UsesTls) return done(error, 0);
        Secure(host, plan.TrustedCertificates, done);
    };
    const auto resolved = [=, this](ErrorCode error, const Tcp::resolver::results_type& places) {
        if (_parts->IsClosed) error = asio::error::operation_aborted;
        if (error) return done(error, 0);
        asio::async_connect(_parts->Socket, places, connected);
    };
    _parts->Resolver.async_resolve(plan.Address, std::to_string(plan.Port), Tcp::resolver::numeric_service, resolved);
}

void Wire::Secure(const std::string& host, const std::string& trustedCertificates, Handler done) {
    asio::ssl::context rules(asio::ssl::context::tls_client);
    SSL_CTX_set_min_proto_version(rules.native_handle(), TLS1_2_VERSION);
    ErrorCode error;
    if (trustedCertificates.empty()) {
        rules.set_default_verify_paths(error);
    } else {
        rules.add_certificate_authority(asio::buffer(trustedCertificates), error);
    }
    if (error) return done(error, 0);

    auto& tls = _parts->Tls.emplace(_parts->Socket, rules);
    tls.set_verify_mode(asio::ssl::verify_peer);
    tls.set_verify_callback(asio::ssl::host_name_verification(host));
    SSL_set_tlsext_host_name(tls.native_handle(), host.c_str());
    tls.async_handshake(asio::ssl::stream_base::client, [done](ErrorCode outcome) { done(outcome, 0); });
}

void Wire::Close() {
    _parts->IsClosed = true;
    _parts->Resolver.cancel();
    ErrorCode ignored;
    _parts->Socket.close(ignored);
}

void Wire::Read(asio::mutable_buffer buffer, Handler done) {
    if (_parts->Tls) return _parts->Tls->async_read_some(buffer, std::move(done));
    _parts->Socket.async_read_some(buffer, std::move(done));
}

void Wire::Write(std::string bytes, Handler done) {
    _parts->Outgoing = std::move(bytes);
    const asio::const_buffer buffer = asio::buffer(_parts->Outgoing);
    if (_parts->Tls) return asio::async_write(*_parts->Tls, buffer, std::move(done));
    asio::async_write(_parts->Socket, buffer, std::move(done));
}

void Wire::Later(std::function<void()> work) {
    asio::post(_executor, std::move(work));
}

}  // namespace Orvane
