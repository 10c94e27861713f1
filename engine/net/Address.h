#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Orvane.h"

namespace Orvane {

/// An http, https, ws or wss address, taken apart. The fragment is dropped.
struct WebAddress {
    std::string Scheme;  // in lower case, as is the host
    std::string Host;    // an IPv6 number without its brackets
    int Port = 0;        // the scheme's own where none was written
    std::string Path = "/";
    std::string Query;     // with its "?", or empty
    std::string UserInfo;  // "name:password@", or empty; web requests send it, and no text form shows it

    /// None for another scheme, no host, a bad port or a control character. What no address may hold, such as a space,
    /// a "|" or a letter beyond ASCII, is percent-encoded in path and query; the rest stays as written.
    static std::optional<WebAddress> Parse(std::string_view text);

    bool IsSecure() const { return Scheme == "https" || Scheme == "wss"; }
    bool IsWebSocket() const { return Scheme == "ws" || Scheme == "wss"; }

    /// Host and port as a Host header tells them.
    std::string Authority() const;
    std::string ToString() const { return WithoutQuery() + Query; }
    std::string WithoutQuery() const { return Scheme + "://" + Authority() + Path; }
};

/// The address as a log may show it: without credentials, query and fragment.
std::string AddressForLog(std::string_view address);

/// Makes any text one path segment or query value, so that it cannot change the address around it.
std::string EncodeAddressPart(std::string_view text);
/// Undoes percent-encoding; a "%" that begins none stays.
std::string DecodeAddressPart(std::string_view text);

}  // namespace Orvane
