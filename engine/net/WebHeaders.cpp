/*
 * Finds, changes and joins headers by a linear search through the list. `Append` is built from
 * `Find` and `Set`, and `Date` parses what `Find` returns.
 */
#include "engine/net/WebHeaders.h"

#include <algorithm>
#include <ctime>
#include <iomanip>
#include <sstream>

#include "engine/base/Text.h"

namespace Orvane {
namespace {

// The predicate keeps only a view of `name`, so it must not outlive the caller's string.
auto Named(std::string_view name) {
    return [name](const WebHeaders::Header& header) { return EqualsIgnoringCase(header.first, name); };
}

}  // namespace

std::optional<std::string> WebHeaders::Find(std::string_view name) const {
    const auto header = std::ranges::find_if(_headers, Named(name));
    if (header == _headers.end()) return std::nullopt;
    return header->second;
}

std::optional<DateTime> WebHeaders::Date() const {
    std::istringstream text(Find("Date").value_or(""));
    text.imbue(std::locale::classic());
    std::tm date{};
    text >> std::get_time(&date, "%a, %d %b %Y %H:%M:%S GMT");
    // A missing header leaves the text empty, which fails to parse. `tm_year` counts from 1900, so
    // below 70 is before 1970.
    if (!text || date.tm_year < 70) return std::nullopt;
    return DateTime::FromUnixSeconds(timegm(&date));
}

void WebHeaders::Set(std::string_view name, std::string_view value) {
    const auto header = std::ranges::find_if(_headers, Named(name));
    if (header == _headers.end()) {
        _headers.emplace_back(name, value);
    } else {
        header->second = value;
    }
}

void WebHeaders::Append(std::string_view name, std::string_view value) {
    const std::optional<std::string> earlier = Find(name);
    // "a" and then "b" gives "a, b".
    Set(name, (earlier ? *earlier + ", " : "").append(value));
}

void WebHeaders::Remove(std::string_view name) {
    std::erase_if(_headers, Named(name));
}

}  // namespace Orvane
