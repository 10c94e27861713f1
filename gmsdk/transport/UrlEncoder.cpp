/*
 * Encodes text for addresses, turns it into hexadecimal UTF-16 and back, and builds query strings.
 * The hexadecimal pair works unit by unit, four digits each, and splits or joins the pairs that
 * stand for characters beyond 16 bits. The query collection stores plain values and encodes them
 * when it is written out.
 */
#include "gmsdk/transport/UrlEncoder.h"

#include <algorithm>
#include <charconv>

#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/net/Address.h"

namespace Veskar::GameManager::Utils {
namespace {

// A character beyond 16 bits is two units, each with ten bits of it.
constexpr char32_t k_firstPair = 0x10000;
// High halves run from D800 to DBFF and low halves from DC00 to DFFF, so the lower ten bits of a
// half are free for the character.
constexpr char32_t k_highHalves = 0xD800;
constexpr char32_t k_lowHalves = 0xDC00;
constexpr char32_t k_tenBits = 0x3FF;

std::vector<unsigned> Utf16UnitsOf(std::string_view text) {
    std::vector<unsigned> units;
    while (!text.empty()) {
        const char32_t character = TakeCharacter(text);
        // U+1F600 less 0x10000 is 0xF600; its upper bits, 0x3D, give D83D, and the lower ten,
        // 0x200, give DE00. The low half needs no subtraction, as 0x10000 has none of those ten
        // bits.
        if (character >= k_firstPair) units.push_back(k_highHalves + ((character - k_firstPair) >> 10));
        units.push_back(character >= k_firstPair ? k_lowHalves + (character & k_tenBits) : character);
    }
    return units;
}

std::optional<unsigned> ParseHex(std::string_view digits) {
    unsigned value = 0;
    const char* end = digits.data() + digits.size();
    // Parsing stops at the first character that is no digit, so "12G4" does not reach the end and
    // gives none.
    if (std::from_chars(digits.data(), end, value, 16).ptr != end) return std::nullopt;
    return value;
}

}  // namespace

std::string UrlEncoder::UrlEncode(std::string_view text) {
    return EncodeAddressPart(text);
}

std::string UrlEncoder::UrlDecode(std::string_view text) {
    // Looks for a "%" in the last two characters and cuts there: "a%4" becomes "a", while "a%41"
    // stays whole and is decoded. The maximum keeps the start from wrapping below zero for texts
    // shorter than two.
    return DecodeAddressPart(text.substr(0, text.find('%', std::max<std::size_t>(text.size(), 2) - 2)));
}

std::string UrlEncoder::ToHexString(std::string_view text) {
    std::string hex;
    // "A" is the unit 0041 and becomes "4100".
    for (const unsigned unit : Utf16UnitsOf(text)) hex += Format("{0:X2}{1:X2}", unit & 0xFF, unit >> 8);
    return hex;
}

std::string UrlEncoder::FromHexString(std::string_view hex) {
    const auto takeUnit = [&]() -> char32_t {
        const std::optional<unsigned> swapped = hex.size() < 4 ? std::nullopt : ParseHex(hex.substr(0, 4));
        if (!swapped) throw ArgumentError("hex", "Not the digits of UTF-16 text.");
        hex.remove_prefix(4);
        // The digits were read with the low byte in front, so the bytes are swapped: 4100 becomes
        // 0041.
        return (*swapped & 0xFF) << 8 | *swapped >> 8;
    };

    std::string text;
    while (!hex.empty()) {
        const char32_t unit = takeUnit();
        const bool isPair = (unit & ~k_tenBits) == k_highHalves;
        // Reverses the split: D83D and DE00 give 0x10000 + 0xF400 + 0x200, which is U+1F600. A
        // high half at the end of the text makes `takeUnit` throw.
        AppendCharacter(text, isPair ? k_firstPair + ((unit & k_tenBits) << 10) + (takeUnit() & k_tenBits) : unit);
    }
    return text;
}

void HttpQueryStringCollection::Add(const std::string& key, const std::string& value) {
    // The comma becomes part of the stored value, so it goes through the encoding with the rest.
    Set(key, _values.contains(key) ? _values[key] + "," + value : value);
}

std::optional<std::string> HttpQueryStringCollection::Get(const std::string& key) const {
    const std::string* value = _values.Find(key);
    return value ? std::optional(*value) : std::nullopt;
}

std::string HttpQueryStringCollection::ToString() const {
    std::vector<std::string> pairs;
    for (const auto& [key, value] : _values) pairs.push_back(key + "=" + UrlEncoder::UrlEncode(value));
    return Join(pairs, "&");
}

}  // namespace Veskar::GameManager::Utils
