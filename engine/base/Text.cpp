#include "engine/base/Text.h"

#include <algorithm>
#include <bit>
#include <charconv>

#include "engine/base/FromChars.h"

namespace Orvane {
namespace {

constexpr char32_t k_brokenCharacter = 0xFFFD;

bool SameLetter(char a, char b) {
    return ToLower(a) == ToLower(b);
}

bool IsValidCharacter(char32_t character) {
    return character < 0xD800 || (character > 0xDFFF && character <= 0x10FFFF);
}

std::uint32_t MixedIn(std::uint32_t hash, std::uint32_t unit) {
    hash += unit;
    hash = (hash ^ hash >> 16) * 0x45D9F3B;
    hash = (hash ^ hash >> 16) * 0x45D9F3B;
    return hash ^ hash >> 16;
}

std::string Padding(std::string_view text, int width, char filler) {
    return std::string(std::max(0, width - static_cast<int>(CountCharacters(text))), filler);
}

template <class Number>
std::optional<Number> ParseNumber(std::string_view text) {
    text = Trim(text);
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    Number number{};
    const auto [end, error] = FromChars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return number;
}

}  // namespace

std::uint32_t StableHash(std::string_view text) {
    // The hash is defined over UTF-16, where a character beyond the basic plane takes two units.
    std::uint32_t hash = 0;
    while (!text.empty()) {
        const char32_t character = TakeCharacter(text);
        if (character <= 0xFFFF) {
            hash = MixedIn(hash, character);
        } else {
            hash = MixedIn(hash, 0xD800 + ((character - 0x10000) >> 10));
            hash = MixedIn(hash, 0xDC00 + (character & 0x3FF));
        }
    }
    return hash;
}

std::string ToLower(std::string_view text) {
    std::string result(text);
    for (char& letter : result) letter = ToLower(letter);
    return result;
}

std::string ToUpper(std::string_view text) {
    std::string result(text);
    for (char& letter : result) letter = ToUpper(letter);
    return result;
}

bool EqualsIgnoringCase(std::string_view a, std::string_view b) {
    return std::ranges::equal(a, b, SameLetter);
}

bool ContainsIgnoringCase(std::string_view text, std::string_view part) {
    return part.empty() || !std::ranges::search(text, part, SameLetter).empty();
}

std::string_view Trim(std::string_view text) {
    return TrimEnd(TrimStart(text));
}

std::string_view TrimStart(std::string_view text) {
    while (!text.empty() && IsSpace(text.front())) text.remove_prefix(1);
    return text;
}

std::string_view TrimEnd(std::string_view text) {
    while (!text.empty() && IsSpace(text.back())) text.remove_suffix(1);
    return text;
}

std::vector<std::string> Split(std::string_view text, char separator, EmptyParts empty) {
    return Split(text, std::string_view(&separator, 1), empty);
}

std::vector<std::string> Split(std::string_view text, std::string_view separator, EmptyParts empty) {
    std::vector<std::string> parts;
    while (true) {
        const std::size_t end = separator.empty() ? text.npos : text.find(separator);
        const std::string_view part = text.substr(0, end);
        if (!part.empty() || empty == EmptyParts::Keep) parts.emplace_back(part);
        if (end == text.npos) return parts;
        text.remove_prefix(end + separator.size());
    }
}

std::pair<std::string_view, std::string_view> SplitOnce(std::string_view text, char separator) {
    const std::size_t place = text.find(separator);
    if (place == text.npos) return {text, {}};
    return {text.substr(0, place), text.substr(place + 1)};
}

std::string Replace(std::string_view text, std::string_view part, std::string_view replacement) {
    std::string result;
    for (std::size_t place; !part.empty() && (place = text.find(part)) != text.npos;) {
        result.append(text.substr(0, place)).append(replacement);
        text.remove_prefix(place + part.size());
    }
    return result += text;
}

std::string PadLeft(std::string_view text, int width, char filler) {
    return Padding(text, width, filler).append(text);
}

std::string PadRight(std::string_view text, int width, char filler) {
    return std::string(text) + Padding(text, width, filler);
}

std::optional<int> ParseInt(std::string_view text) {
    return ParseNumber<int>(text);
}
std::optional<std::int64_t> ParseLong(std::string_view text) {
    return ParseNumber<std::int64_t>(text);
}
std::optional<float> ParseFloat(std::string_view text) {
    return ParseNumber<float>(text);
}
std::optional<double> ParseDouble(std::string_view text) {
    return ParseNumber<double>(text);
}

std::optional<bool> ParseBool(std::string_view text) {
    if (EqualsIgnoringCase(Trim(text), "true")) return true;
    if (EqualsIgnoringCase(Trim(text), "false")) return false;
    return std::nullopt;
}

char32_t TakeCharacter(std::string_view& text) {
    const auto lead = static_cast<unsigned char>(text.front());
    text.remove_prefix(1);
    if (lead < 0x80) return lead;

    const std::size_t following = std::countl_one(lead) - 1;
    if (following < 1 || following > 3 || following > text.size()) return k_brokenCharacter;
    char32_t character = lead & 0x3F >> following;
    for (const char byte : text.substr(0, following)) {
        if ((byte & 0xC0) != 0x80) return k_brokenCharacter;
        character = character << 6 | (byte & 0x3F);
    }

    constexpr char32_t k_leastThatNeeds[] = {0, 0x80, 0x800, 0x10000};
    if (character < k_leastThatNeeds[following] || !IsValidCharacter(character)) return k_brokenCharacter;
    text.remove_prefix(following);
    return character;
}

void AppendCharacter(std::string& text, char32_t character) {
    if (!IsValidCharacter(character)) character = k_brokenCharacter;
    constexpr unsigned k_leadMarks[] = {0, 0xC0, 0xE0, 0xF0};
    int following = character < 0x80 ? 0 : character < 0x800 ? 1 : character < 0x10000 ? 2 : 3;
    text += static_cast<char>(k_leadMarks[following] | character >> 6 * following);
    while (following-- > 0) text += static_cast<char>(0x80 | (character >> 6 * following & 0x3F));
}

std::size_t CountCharacters(std::string_view text) {
    std::size_t count = 0;
    for (; !text.empty(); ++count) TakeCharacter(text);
    return count;
}

}  // namespace Orvane
