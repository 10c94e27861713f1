#pragma once

// How one language and country write numbers and dates. Digits are always Latin, the calendar is Gregorian, and halves
// round away from zero. A culture is only its tag: the rules are read when something is formatted.

#include <optional>
#include <string>
#include <string_view>

#include "engine/base/DateTime.h"

namespace Veskar::Core::Localisation {

class CultureInfo {
public:
    /// The invariant culture, which writes as `Format` does.
    CultureInfo() = default;
    /// "fr-FR", "zh-Hant", "es-419", "ar". Throws `ArgumentError` for a tag that is not `IsKnown`.
    explicit CultureInfo(std::string tag);

    /// Whether it is well formed, and its language and country exist.
    static bool IsKnown(std::string_view tag);

    /// Empty for the invariant culture.
    const std::string& Tag() const { return _tag; }
    /// "fr" of "fr-FR".
    std::string_view TwoLetterLanguage() const { return std::string_view(_tag).substr(0, _tag.find('-')); }

    /// By a pattern of "engine/base/Format.h".
    std::string FormatNumber(double value, std::string_view pattern) const;
    /// By a pattern of `DateTime::ToString`, or by one letter for a form of the culture's own: d and D for the short
    /// and long date, t and T for the time, g and G for the short date with either, f and F for the long one.
    std::string FormatDate(DateTime date, std::string_view pattern) const;

    bool operator==(const CultureInfo&) const = default;

private:
    std::string _tag;
};

}  // namespace Veskar::Core::Localisation
