#pragma once

// Small work on UTF-8 texts, the same in every language. Case and white space are those of ASCII.
// A `string_view` that comes back looks into the text that went in.

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/Orvane.h"

namespace Orvane {

/// The same on every run and device, so it may be stored and sent.
std::uint32_t StableHash(std::string_view text);

constexpr bool IsDigit(char letter) {
    return letter >= '0' && letter <= '9';
}
constexpr bool IsUpper(char letter) {
    return letter >= 'A' && letter <= 'Z';
}
constexpr bool IsLower(char letter) {
    return letter >= 'a' && letter <= 'z';
}
constexpr bool IsLetter(char letter) {
    return IsUpper(letter) || IsLower(letter);
}
constexpr bool IsSpace(char letter) {
    return letter == ' ' || (letter >= '\t' && letter <= '\r');
}
constexpr char ToLower(char letter) {
    return IsUpper(letter) ? static_cast<char>(letter - 'A' + 'a') : letter;
}
constexpr char ToUpper(char letter) {
    return IsLower(letter) ? static_cast<char>(letter - 'a' + 'A') : letter;
}

std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);
bool EqualsIgnoringCase(std::string_view a, std::string_view b);
bool ContainsIgnoringCase(std::string_view text, std::string_view part);
constexpr bool Contains(std::string_view text, std::string_view part) {
    return text.find(part) != text.npos;
}

std::string_view Trim(std::string_view text);
std::string_view TrimStart(std::string_view text);
std::string_view TrimEnd(std::string_view text);
/// Empty, or nothing but white space.
inline bool IsBlank(std::string_view text) {
    return TrimStart(text).empty();
}

enum class EmptyParts { Keep, Drop };

/// Its opposite, `Join`, lives with `Format`.
std::vector<std::string> Split(std::string_view text, char separator, EmptyParts empty = EmptyParts::Keep);
std::vector<std::string> Split(std::string_view text, std::string_view separator, EmptyParts empty = EmptyParts::Keep);
/// What stands before and after the first separator; the whole text and nothing when there is none.
std::pair<std::string_view, std::string_view> SplitOnce(std::string_view text, char separator);

/// Replaces every occurrence, from left to right.
std::string Replace(std::string_view text, std::string_view part, std::string_view replacement);
/// `width` counts characters.
std::string PadLeft(std::string_view text, int width, char filler = ' ');
std::string PadRight(std::string_view text, int width, char filler = ' ');

/// None unless the whole text is such a number and fits. White space around it and a "+" are allowed.
std::optional<int> ParseInt(std::string_view text);
std::optional<std::int64_t> ParseLong(std::string_view text);
std::optional<float> ParseFloat(std::string_view text);
std::optional<double> ParseDouble(std::string_view text);
/// "true" or "false", in any case.
std::optional<bool> ParseBool(std::string_view text);

/// Takes the first character off a text that is not empty. A broken byte reads as U+FFFD.
char32_t TakeCharacter(std::string_view& text);
void AppendCharacter(std::string& text, char32_t character);
std::size_t CountCharacters(std::string_view text);

}  // namespace Orvane
