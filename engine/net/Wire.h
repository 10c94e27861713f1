#pragma once

// Private to this folder: a TCP connection with or without TLS, as the one stream type that Beast gets to see. Its
// websocket is slow to compile, and this way it is compiled once. The names in lower case are those Beast asks for.

#include <functional>
#include <memory>

#include <boost/asio/io_context.hpp>
#include <boost/beast/core/buffers_range.hpp>
#include <boost/beast/core/role.hpp>

#include "engine/net/Network.h"

namespace Orvane {

/// A handler must keep the wire alive until it is called.
class Wire {
public:
    using executor_type = boost::asio::io_context::executor_type;
    using Handler = std::function<void(boost::system::error_code, size_t)>;

    explicit Wire(boost::asio::io_context& context);
    ~Wire();

    /// The certificate must be that of `host`, wherever the plan leads.
    void Connect(const std::string& host, const ConnectionPlan& plan, Handler done);
    /// Operations under way end with an error.
    void Close();

    executor_type get_executor() const { return _executor; }

    template <class Buffers, class Done>
    void async_read_some(const Buffers& buffers, Done&& done) {
        Read(FirstFilled<boost::asio::mutable_buffer>(buffers), Shared(std::forward<Done>(done)));
    }

    template <class Buffers, class Done>
    void async_write_some(const Buffers& buffers, Done&& done) {
        std::string bytes(boost::asio::buffer_size(buffers), '\0');
        boost::asio::buffer_copy(boost::asio::buffer(bytes), buffers);
        Write(std::move(bytes), Shared(std::forward<Done>(done)));
    }

    template <class Done>
    friend void async_teardown(boost::beast::role_type, Wire& wire, Done&& done) {
        wire.Close();
        wire.Later([shared = std::make_shared<std::decay_t<Done>>(std::forward<Done>(done))] {
            (*shared)(boost::system::error_code());
        });
    }

    friend void beast_close_socket(Wire& wire) { wire.Close(); }

private:
    struct Parts;

    template <class Buffer, class Buffers>
    static Buffer FirstFilled(const Buffers& buffers) {
        for (const Buffer buffer : boost::beast::buffers_range_ref(buffers)) {
            if (buffer.size() > 0) return buffer;
        }
        return {};
    }

    /// Beast's handlers can only be moved.
    template <class Done>
    static Handler Shared(Done&& done) {
        return [shared = std::make_shared<std::decay_t<Done>>(std::forward<Done>(done))](auto error, size_t count) {
            (*shared)(error, count);
        };
    }

    void Secure(const std::string& host, const std::string& trustedCertificates, Handler done);
    void Read(boost::asio::mutable_buffer buffer, Handler done);
    void Write(std::string bytes, Handler done);
    void Later(std::function<void()> work);

    executor_type _executor;
    std::unique_ptr<Parts> _parts;
};

}  // namespace Orvane
