#pragma once

#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/DateTime.h"

namespace Orvane {

/// Headers in their order. Names are compared ignoring case.
class WebHeaders {
public:
    using Header = std::pair<std::string, std::string>;

    WebHeaders() = default;
    WebHeaders(std::initializer_list<Header> headers) : _headers(headers) {}

    std::optional<std::string> Find(std::string_view name) const;
    /// When the answer was given, by the server's clock: "Date: Tue, 15 Nov 1994 08:12:31 GMT".
    std::optional<DateTime> Date() const;
    /// A header that is there keeps its place.
    void Set(std::string_view name, std::string_view value);
    /// A header that is there gets the value after a comma, as HTTP joins repeated ones.
    void Append(std::string_view name, std::string_view value);
    void Remove(std::string_view name);

    bool empty() const { return _headers.empty(); }
    auto begin() const { return _headers.begin(); }
    auto end() const { return _headers.end(); }

private:
    std::vector<Header> _headers;
};

}  // namespace Orvane
