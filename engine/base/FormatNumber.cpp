#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>

#include "engine/base/Format.h"
#include "engine/base/Text.h"

namespace Orvane {
namespace {

/// A number as decimal digits, so that rounding treats 2.675 as it is written and not as it is stored.
class Decimal {
public:
    template <class Number>
    explicit Decimal(Number value) {
        char buffer[32];
        std::string_view text;
        if constexpr (std::integral<Number>) {
            text = {buffer, std::to_chars(buffer, std::end(buffer), value).ptr};
        } else {
            text = {buffer, std::to_chars(buffer, std::end(buffer), value, std::chars_format::scientific).ptr};
        }
        const auto [mantissa, exponent] = SplitOnce(text, 'e');
        _isNegative = mantissa.starts_with('-');
        std::copy_if(mantissa.begin(), mantissa.end(), std::back_inserter(_digits), IsDigit);
        _point = exponent.empty() ? Length() : *ParseInt(exponent) + 1;
        DropTrailingZeros();
    }

    /// The power of ten of the first digit.
    int Exponent() const { return _digits.empty() ? 0 : _point - 1; }
    /// Empty for what is, or was rounded to, zero.
    std::string Sign() const { return _isNegative && !_digits.empty() ? "-" : ""; }

    void MultiplyByPowerOfTen(int power) { _point += _digits.empty() ? 0 : power; }
    void RoundToDecimals(int count) { RoundToDigits(_point + count); }

    void RoundToDigits(int count) {
        if (count >= Length()) return;
        const bool roundsUp = DigitAt(count) >= '5';
        _digits.resize(std::max(count, 0));
        if (roundsUp) {
            _digits.erase(_digits.find_last_not_of('9') + 1);
            if (_digits.empty()) {
                _digits = "0";
                ++_point;
            }
            ++_digits.back();
        }
        DropTrailingZeros();
    }

    std::string WholePart(int minDigits, bool grouped = false) const {
        std::string text;
        for (int left = std::max(_point, minDigits); left > 0; --left) {
            text += DigitAt(_point - left);
            if (grouped && left > 1 && left % 3 == 1) text += ',';
        }
        return text;
    }

    /// With its point; empty when there are no digits to show.
    std::string Fraction(int minDigits) const {
        std::string text;
        for (int index = _point; index < std::max(Length(), _point + minDigits); ++index) text += DigitAt(index);
        return text.empty() ? text : "." + text;
    }

private:
    int Length() const { return static_cast<int>(_digits.size()); }
    char DigitAt(int index) const { return index >= 0 && index < Length() ? _digits[index] : '0'; }

    void DropTrailingZeros() {
        _digits.erase(_digits.find_last_not_of('0') + 1);
        if (_digits.empty()) _point = 0;
    }

    bool _isNegative = false;
    std::string _digits;
    int _point = 0;  // how many digits stand before the point
};

/// A letter, perhaps with a count: "F", "D2".
struct NamedPattern {
    char Letter = 'G';
    std::optional<int> Count;

    static std::optional<NamedPattern> Read(std::string_view pattern) {
        if (pattern.empty()) return NamedPattern{};
        const std::string_view count = pattern.substr(1);
        if (!IsLetter(pattern[0]) || count.size() > 2 || !std::all_of(count.begin(), count.end(), IsDigit)) return {};
        return NamedPattern{pattern[0], ParseInt(count)};
    }
};

std::string Fixed(Decimal number, int decimals, bool grouped) {
    number.RoundToDecimals(decimals);
    return number.Sign() + number.WholePart(1, grouped) + number.Fraction(decimals);
}

std::string General(Decimal number, int digits) {
    number.RoundToDigits(digits);
    const int exponent = number.Exponent();
    if (exponent > -5 && exponent < digits) return number.Sign() + number.WholePart(1) + number.Fraction(0);
    number.MultiplyByPowerOfTen(-exponent);
    return Format("{0}E{1}{2:D2}", General(number, digits), exponent < 0 ? '-' : '+', std::abs(exponent));
}

/// "0" is a digit that always shows and "#" one that may. A comma between digits groups thousands, and one after
/// them divides by a thousand. What stands before and after is copied; a "%" there multiplies by a hundred.
std::string Drawn(Decimal number, std::string_view pattern) {
    const std::size_t start = std::min(pattern.find_first_of("0#."), pattern.size());
    const std::size_t end = std::min(pattern.find_first_not_of("0#.,", start), pattern.size());
    if (start == end) return std::string(pattern);

    auto [whole, fraction] = SplitOnce(pattern.substr(start, end - start), '.');
    for (; whole.ends_with(','); whole.remove_suffix(1)) number.MultiplyByPowerOfTen(-3);
    if (Contains(pattern, "%")) number.MultiplyByPowerOfTen(2);
    number.RoundToDecimals(static_cast<int>(fraction.size()));

    const auto zeros = [](std::string_view part) {
        return static_cast<int>(std::count(part.begin(), part.end(), '0'));
    };
    const auto literal = [](std::string_view part) { return Replace(Replace(part, "\\", ""), "'", ""); };
    return number.Sign() + literal(pattern.substr(0, start)) + number.WholePart(zeros(whole), Contains(whole, ",")) +
           number.Fraction(zeros(fraction)) + literal(pattern.substr(end));
}

std::string Hexadecimal(std::uint64_t bits, NamedPattern pattern) {
    char buffer[16];
    const std::string digits(buffer, std::to_chars(buffer, std::end(buffer), bits, 16).ptr);
    return PadLeft(pattern.Letter == 'X' ? ToUpper(digits) : digits, pattern.Count.value_or(0), '0');
}

/// `usualDigits` are shown when the pattern is empty.
template <class Number>
std::string Write(Number value, std::string_view pattern, int usualDigits) {
    if (std::isnan(value)) return "NaN";
    if (std::isinf(value)) return value > 0 ? "Infinity" : "-Infinity";

    Decimal number(value);
    const std::optional<NamedPattern> named = NamedPattern::Read(pattern);
    if (!named) return Drawn(number, pattern);

    const char letter = ToUpper(named->Letter);
    if constexpr (std::integral<Number>) {
        if (letter == 'D') return number.Sign() + number.WholePart(std::max(named->Count.value_or(1), 1));
        if (letter == 'X') return Hexadecimal(value, *named);
    }
    switch (letter) {
        case 'G': return General(number, named->Count > 0 ? *named->Count : usualDigits);
        case 'R': return General(number, std::max(usualDigits, std::numeric_limits<Number>::max_digits10));
        case 'F': return Fixed(number, named->Count.value_or(2), false);
        case 'N': return Fixed(number, named->Count.value_or(2), true);
        case 'P': number.MultiplyByPowerOfTen(2); return Fixed(number, named->Count.value_or(2), true) + "%";
        default: throw FormatError(Format("\"{0}\" is no pattern for this kind of number.", pattern));
    }
}

}  // namespace

std::string FormatValue(std::int64_t value, std::string_view pattern) {
    return pattern.empty() ? std::to_string(value) : Write(value, pattern, 20);
}

std::string FormatValue(std::uint64_t value, std::string_view pattern) {
    return pattern.empty() ? std::to_string(value) : Write(value, pattern, 20);
}

std::string FormatValue(float value, std::string_view pattern) {
    return Write(value, pattern, 7);
}

std::string FormatValue(double value, std::string_view pattern) {
    return Write(value, pattern, 15);
}

}  // namespace Orvane
