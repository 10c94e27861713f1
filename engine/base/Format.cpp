/*
 * Fills the places in a text with arguments, and writes vectors, quaternions and colours.
 * `FormatList` copies the plain stretches and hands what stands between two braces to `FillPlace`,
 * which splits it into index, width and pattern, lets the argument write itself and pads the
 * result. A malformed place throws, so the caller never gets a half-filled text.
 */
#include "engine/base/Format.h"

#include <algorithm>

#include "engine/base/Colour.h"
#include "engine/base/Quaternion.h"
#include "engine/base/Text.h"

namespace Orvane {
namespace {

constexpr int k_maxWidth = 1000;

/// Fills what stands between two braces.
std::string FillPlace(std::string_view place, std::span<const FormatArgument> arguments) {
    const auto [head, pattern] = SplitOnce(place, ':');
    const auto [indexText, widthText] = SplitOnce(head, ',');
    const std::optional<int> index = ParseInt(indexText);
    const std::optional<int> width = indexText.size() == head.size() ? 0 : ParseInt(widthText);
    // A place must begin with a digit, which rules out a negative index; only the upper end is
    // left to test below.
    if (!index || !IsDigit(place.front()) || !width || *width < -k_maxWidth || *width > k_maxWidth) {
        throw FormatError(Format("\"{{{0}}}\" is not a valid place.", place));
    }
    if (*index >= std::ssize(arguments)) throw FormatError(Format("There is no argument {0}.", *index));

    const std::string text = arguments[*index].Write(pattern);
    // The width counts characters, not bytes. Width 5 puts three spaces before "ab", -5 puts them
    // after it, and a longer text is not cut.
    const std::string padding(std::max(0, std::abs(*width) - static_cast<int>(CountCharacters(text))), ' ');
    return *width < 0 ? text + padding : padding + text;
}

// Without a pattern the numbers get two decimals: 1 and 2.5 give "(1.00, 2.50)".
std::string InBrackets(std::initializer_list<float> numbers, std::string_view pattern) {
    std::vector<std::string> parts;
    for (const float number : numbers) parts.push_back(FormatValue(number, pattern.empty() ? "F2" : pattern));
    return "(" + Join(parts, ", ") + ")";
}

}  // namespace

FormatArgument::FormatArgument(const char* text)
    : _value(text ? text : ""),
      _write([](const void* erased, std::string_view) { return std::string(static_cast<const char*>(erased)); }) {}

std::string ListedName(std::string_view names, std::size_t index) {
    return std::string(Trim(Split(names, ',').at(index)));
}

std::string FormatList(std::string_view text, std::span<const FormatArgument> arguments) {
    std::string result;
    for (std::size_t brace; (brace = text.find_first_of("{}")) != text.npos;) {
        result += text.substr(0, brace);
        text.remove_prefix(brace);
        if (text.starts_with("{{") || text.starts_with("}}")) {
            result += text.front();
            text.remove_prefix(2);
            continue;
        }

        // The next brace of either kind must be the closing one, so a pattern cannot hold braces.
        // In "{0:D2}" it stands at 5, and `substr(1, 4)` gives "0:D2".
        const std::size_t end = text.find_first_of("{}", 1);
        if (text.front() == '}' || end == text.npos || text[end] == '{') throw FormatError("A brace has no partner.");
        result += FillPlace(text.substr(1, end - 1), arguments);
        text.remove_prefix(end + 1);
    }
    return result += text;
}

std::string FormatValue(const Vector2& value, std::string_view pattern) {
    return InBrackets({value.x, value.y}, pattern);
}

std::string FormatValue(const Vector3& value, std::string_view pattern) {
    return InBrackets({value.x, value.y, value.z}, pattern);
}

// Does not go through `InBrackets`, whose default would give whole numbers two decimals.
std::string FormatValue(const Vector2Int& value, std::string_view pattern) {
    return Format("({0}, {1})", ToText(value.x, pattern), ToText(value.y, pattern));
}

std::string FormatValue(const Vector3Int& value, std::string_view pattern) {
    return Format("({0}, {1}, {2})", ToText(value.x, pattern), ToText(value.y, pattern), ToText(value.z, pattern));
}

std::string FormatValue(const Quaternion& value, std::string_view pattern) {
    return InBrackets({value.x, value.y, value.z, value.w}, pattern);
}

std::string FormatValue(const Colour& value, std::string_view) {
    return value.ToHex();
}

}  // namespace Orvane
