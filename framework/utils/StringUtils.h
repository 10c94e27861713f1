#pragma once

#include <initializer_list>

#include "engine/base/Text.h"

namespace Veskar::Framework::Utils {

/// Lengths and places count characters, not bytes. One outside the text throws `ArgumentOutOfRangeError`.
struct StringUtils {
    /// Keeps U+0020 to U+007F and nothing else.
    static std::string StripControlChars(std::string_view text);
    /// A text of exactly `length` gets the suffix too; an empty cut never does.
    static std::string Truncate(std::string_view value, int length, std::string_view truncatedSuffix = {});
    static bool IsNullOrEmpty(const std::optional<std::string>& text) { return !text || text->empty(); }
    static bool ContainsAny(std::string_view text, std::initializer_list<std::string_view> parts);
    static std::string ReplaceAt(std::string_view text, int index, char32_t replacement);
};

}  // namespace Veskar::Framework::Utils
