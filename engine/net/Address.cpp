/*
 * Takes web addresses apart, puts them back together and percent-encodes their pieces. Parse cuts
 * the text at its marks and hands the part before path and query to ReadAuthority, which fills in
 * credentials, port and host. Parse and EncodeAddressPart share Encode and differ in the test that
 * says which bytes stay.
 */
#include "engine/net/Address.h"

#include <algorithm>
#include <cctype>
#include <charconv>

#include "engine/base/Text.h"

namespace Orvane {
namespace {

constexpr size_t k_none = std::string_view::npos;

bool IsUnreserved(unsigned char sign) {
    return IsLetter(sign) || IsDigit(sign) || sign == '-' || sign == '.' || sign == '_' || sign == '~';
}

// "%" passes, so what is already encoded is not encoded twice: "/a%20b" stays, and "/a b" becomes
// the same.
bool IsAllowed(unsigned char sign) {
    return sign > ' ' && sign < 0x7F && std::string_view("\"<>\\^`{|}").find(sign) == k_none;
}

bool IsPartOfIpv6(unsigned char sign) {
    return std::isxdigit(sign) || sign == ':' || sign == '.';
}

std::string Encode(std::string_view text, bool (*stays)(unsigned char)) {
    constexpr const char* digits = "0123456789ABCDEF";
    std::string encoded;
    // The bytes must be unsigned, or one above 0x7F would give a negative index. A space is 32: 32
    // / 16 = 2 and 32 % 16 = 0 make "%20".
    for (const unsigned char sign : text) {
        if (stays(sign)) {
            encoded += static_cast<char>(sign);
        } else {
            encoded += {'%', digits[sign / 16], digits[sign % 16]};
        }
    }
    return encoded;
}

int DefaultPort(const WebAddress& address) {
    return address.IsSecure() ? 443 : 80;
}

bool ReadAuthority(std::string_view authority, WebAddress& address) {
    // Credentials go first, since "name:password" has a colon that the search for the port could
    // take for its own.
    if (const size_t at = authority.rfind('@'); at != k_none) {
        address.UserInfo = Encode(authority.substr(0, at + 1), IsAllowed);
        authority.remove_prefix(at + 1);
    }

    address.Port = DefaultPort(address);
    // After a closing bracket no port follows: "[::1]" keeps the default, "[::1]:8080" gives 8080.
    // The digits must reach the end, so "host:" and "host:80x" fail.
    if (const size_t colon = authority.rfind(':'); colon != k_none && !authority.ends_with(']')) {
        const char* end = authority.data() + authority.size();
        const auto read = std::from_chars(authority.data() + colon + 1, end, address.Port);
        if (read.ec != std::errc() || read.ptr != end || address.Port < 1 || address.Port > 65535) return false;
        authority = authority.substr(0, colon);
    }

    const bool isIpv6 = authority.starts_with('[') && authority.ends_with(']');
    address.Host = ToLower(isIpv6 ? authority.substr(1, authority.size() - 2) : authority);
    return !address.Host.empty() && std::ranges::all_of(address.Host, isIpv6 ? IsPartOfIpv6 : IsUnreserved);
}

}  // namespace

std::optional<WebAddress> WebAddress::Parse(std::string_view text) {
    const size_t schemeEnd = text.find("://");
    if (schemeEnd == k_none) return std::nullopt;
    if (std::ranges::any_of(text, [](unsigned char sign) { return sign < ' ' || sign == 0x7F; })) return std::nullopt;

    WebAddress address{.Scheme = ToLower(text.substr(0, schemeEnd))};
    if (address.Scheme != "http" && address.Scheme != "https" && !address.IsWebSocket()) return std::nullopt;

    // The scheme has passed by now, so a "#" cannot stand before schemeEnd + 3, and the second
    // substr stays in range.
    text = text.substr(0, text.find('#')).substr(schemeEnd + 3);
    const size_t queryStart = std::min(text.find('?'), text.size());
    const size_t pathStart = std::min(text.find('/'), queryStart);
    if (!ReadAuthority(text.substr(0, pathStart), address)) return std::nullopt;
    if (pathStart < queryStart) address.Path = Encode(text.substr(pathStart, queryStart - pathStart), IsAllowed);
    address.Query = Encode(text.substr(queryStart), IsAllowed);
    return address;
}

std::string WebAddress::Authority() const {
    const std::string host = Host.find(':') == k_none ? Host : "[" + Host + "]";
    return Port == DefaultPort(*this) ? host : host + ":" + std::to_string(Port);
}

std::string AddressForLog(std::string_view address) {
    const std::optional<WebAddress> parsed = WebAddress::Parse(address);
    return parsed ? parsed->WithoutQuery() : "(not a web address)";
}

std::string EncodeAddressPart(std::string_view text) {
    // As a segment, one or two bare dots would lead along the path.
    if (text == "." || text == "..") return Encode(text, [](unsigned char) { return false; });
    return Encode(text, IsUnreserved);
}

std::string DecodeAddressPart(std::string_view text) {
    std::string decoded;
    for (size_t i = 0; i < text.size(); ++i) {
        auto sign = static_cast<unsigned char>(text[i]);
        // Both digits must be there and be read: "%41" becomes "A", "%4G" stays. Decoded bytes are
        // not looked at again, so "%2541" gives "%41".
        if (sign == '%' && i + 2 < text.size()) {
            const char* digits = text.data() + i + 1;
            unsigned char meant = 0;
            if (std::from_chars(digits, digits + 2, meant, 16).ptr == digits + 2) {
                sign = meant;
                i += 2;
            }
        }
        decoded += static_cast<char>(sign);
    }
    return decoded;
}

}  // namespace Orvane
