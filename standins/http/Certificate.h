#pragma once

#include <memory>
#include <string>

struct ssl_ctx_st;

namespace Orvane {

/// What the stand-in server shows its clients. `None`: it speaks no TLS.
enum class Certificate { None, Good, SelfSigned, Expired, OfAnotherHost };

struct ServerTls {
    std::shared_ptr<ssl_ctx_st> Context;  // null without TLS
    std::string Authority;                // PEM text of the authority for the client to trust
};

/// With fresh keys and a fresh authority, neither of which leaves the process.
ServerTls IssueCertificate(Certificate kind, const std::string& host);

}  // namespace Orvane
