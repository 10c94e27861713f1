#include "framework/utils/StringUtils.h"

#include <algorithm>

#include "engine/base/Errors.h"

namespace Veskar::Framework::Utils {
namespace {

/// The first `count` characters, of which the text has enough.
std::string_view Head(std::string_view text, int count) {
    std::string_view rest = text;
    while (count-- > 0) TakeCharacter(rest);
    return text.substr(0, text.size() - rest.size());
}

}  // namespace

std::string StringUtils::StripControlChars(std::string_view text) {
    std::string kept(text);
    std::erase_if(kept, [](unsigned char byte) { return byte < 0x20 || byte > 0x7F; });
    return kept;
}

std::string StringUtils::Truncate(std::string_view value, int length, std::string_view truncatedSuffix) {
    if (value.empty() || length == 0) return {};
    if (length < 0) throw ArgumentOutOfRangeError("length");
    if (std::cmp_less(CountCharacters(value), length)) return std::string(value);
    return std::string(Head(value, length)).append(truncatedSuffix);
}

bool StringUtils::ContainsAny(std::string_view text, std::initializer_list<std::string_view> parts) {
    return std::ranges::any_of(parts, [&](std::string_view part) { return Contains(text, part); });
}

std::string StringUtils::ReplaceAt(std::string_view text, int index, char32_t replacement) {
    if (index < 0 || std::cmp_greater_equal(index, CountCharacters(text))) throw ArgumentOutOfRangeError("index");
    std::string result(Head(text, index));
    AppendCharacter(result, replacement);
    return result.append(text.substr(Head(text, index + 1).size()));
}

}  // namespace Veskar::Framework::Utils
