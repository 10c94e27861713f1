#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/base/OrderedMap.h"

namespace Veskar::GameManager::Utils {

/// The encoding of a query's values, as UTF-8. For ids and codes in an address there is `PathOf`.
struct UrlEncoder {
    static std::string UrlEncode(std::string_view text);
    /// Ends at a "%" with fewer than two characters after it; one that is followed by no hexadecimal digits stays.
    static std::string UrlDecode(std::string_view text);

    /// The bytes of the text as UTF-16, low byte first.
    static std::string ToHexString(std::string_view text);
    /// Throws `ArgumentError` for anything else.
    static std::string FromHexString(std::string_view hex);
};

class HttpQueryStringCollection {
public:
    /// Several values of one key are joined by commas.
    void Add(const std::string& key, const std::string& value);
    void Set(const std::string& key, const std::string& value) { _values[key] = value; }

    /// As it was given, before any encoding.
    std::optional<std::string> Get(const std::string& key) const;

    /// Without a leading "?". Only the values are encoded.
    std::string ToString() const;

private:
    OrderedMap<std::string, std::string> _values;
};

}  // namespace Veskar::GameManager::Utils
