/*
 * Writes numbers and dates by a culture's rules, with ICU supplying the separators, signs, names
 * and field order. The tag is checked once, in the constructor, and turned into an ICU locale
 * again at each formatting call. Common patterns go to ICU as a whole; other patterns are written
 * in the invariant way, with the culture's separators or names worked in. An empty tag ends in the
 * engine's own formatting.
 */
#include "player/localisation/CultureInfo.h"

#include <algorithm>
#include <memory>

#include <unicode/dcfmtsym.h>
#include <unicode/decimfmt.h>
#include <unicode/dtptngen.h>
#include <unicode/gregocal.h>
#include <unicode/smpdtfmt.h>

#include "engine/base/Format.h"
#include "engine/base/Text.h"

namespace Veskar::Core::Localisation {
namespace {

/// The error code that each call of ICU takes.
struct Outcome {
    UErrorCode Code = U_ZERO_ERROR;

    // ICU calls do nothing when handed a code that has already failed, so one check can stand
    // after several calls. Warnings, such as a fallback to a parent locale's data, pass.
    void Check() const {
        if (U_FAILURE(Code)) throw FormatError(u_errorName(Code));
    }
};

// The list ends with a null pointer. The comparison is by content and case, so "FR" is no
// language.
bool IsListed(const char* const* list, std::string_view word) {
    while (*list && *list != word) ++list;
    return *list != nullptr;
}

// True for empty text as well, which lets a bare "N" count as a standard pattern.
bool IsDigits(std::string_view text) {
    return text.find_first_not_of("0123456789") == std::string_view::npos;
}

// "fr-FR" becomes "fr_FR@calendar=gregorian;numbers=latn". The keywords keep a locale from
// bringing its own calendar or digits.
icu::Locale LocaleOf(const std::string& tag) {
    return icu::Locale((Replace(tag, "-", "_") + "@calendar=gregorian;numbers=latn").c_str());
}

std::string ToUtf8(const icu::UnicodeString& text) {
    std::string bytes;
    return text.toUTF8String(bytes);
}

/// N, F or P with that many decimals: the culture also says how digits are grouped, and where the signs stand.
std::string FormatStandardNumber(const icu::Locale& locale, double value, char kind, int decimals) {
    Outcome outcome;
    const std::unique_ptr<icu::NumberFormat> format(
        icu::NumberFormat::createInstance(locale, kind == 'p' ? UNUM_PERCENT : UNUM_DECIMAL, outcome.Code));
    outcome.Check();
    format->setGroupingUsed(kind != 'f');
    format->setMinimumFractionDigits(decimals);
    format->setMaximumFractionDigits(decimals);
    // ICU's default sends halves to the even neighbour: 2.5 without decimals would give 2, here it
    // gives 3.
    format->setRoundingMode(icu::NumberFormat::kRoundHalfUp);

    icu::UnicodeString text, zero;
    // With two decimals -0.004 has the same text as zero once its sign is off, so the unsigned
    // zero is returned. ICU appends to the text it is given, hence the remove() before the second
    // use.
    const bool roundsToZero = format->format(std::abs(value), text) == format->format(0.0, zero);
    return ToUtf8(roundsToZero ? zero : format->format(value, text.remove()));  // never "-0"
}

std::string WithSeparatorsOf(const icu::Locale& locale, std::string_view invariant) {
    Outcome outcome;
    const icu::DecimalFormatSymbols symbols(locale, outcome.Code);
    outcome.Check();

    std::string text;
    // One pass, because the two signs may trade places: "1,234.5" becomes "1.234,5" in German,
    // where two replacements in a row would undo each other.
    for (const char letter : invariant) {
        if (letter == '.')
            text += ToUtf8(symbols.getSymbol(icu::DecimalFormatSymbols::kDecimalSeparatorSymbol));
        else if (letter == ',')
            text += ToUtf8(symbols.getSymbol(icu::DecimalFormatSymbols::kGroupingSeparatorSymbol));
        else
            text += letter;
    }
    return text;
}

/// By a pattern of ICU's, with the date's own hour whatever its kind.
std::string FormatByIcuPattern(const icu::Locale& locale, DateTime date, const icu::UnicodeString& pattern) {
    Outcome outcome;
    icu::GregorianCalendar calendar(*icu::TimeZone::getGMT(), locale, outcome.Code);
    // Without this ICU would count days before October 1582 by the Julian calendar.
    calendar.setGregorianChange(U_DATE_MIN, outcome.Code);
    icu::SimpleDateFormat format(pattern, locale, outcome.Code);
    outcome.Check();
    // The format copies the calendar, which may therefore be a local. Its GMT zone matches the
    // date relabelled as UTC, so no offset shifts the hour.
    format.setCalendar(calendar);

    icu::UnicodeString text;
    return ToUtf8(format.format(static_cast<UDate>(date.WithKind(DateTimeKind::Utc).UnixMilliseconds()), text));
}

struct DateForm {
    char Letter;
    const char* Fields;     // the culture puts them in its order
    const char* Invariant;  // a pattern of `DateTime::ToString`
};

// The middle column only names the fields wanted. The j stands for the hour as the locale prefers
// it, on a 12 or 24 hour clock.
constexpr DateForm k_dateForms[] = {{'d', "yMd", "MM/dd/yyyy"},
                                    {'D', "yMMMMEEEEd", "dddd, dd MMMM yyyy"},
                                    {'t', "jm", "HH:mm"},
                                    {'T', "jms", "HH:mm:ss"}};
// The second text holds the letter of the date, then that of the time.
constexpr std::pair<std::string_view, std::string_view> k_joinedDateForms[] = {
    {"g", "dt"}, {"G", "dT"}, {"f", "Dt"}, {"F", "DT"}};

icu::UnicodeString PatternWith(const icu::Locale& locale, const char* fields) {
    Outcome outcome;
    const std::unique_ptr<icu::DateTimePatternGenerator> patterns(
        icu::DateTimePatternGenerator::createInstance(locale, outcome.Code));
    outcome.Check();
    return patterns->getBestPattern(fields, outcome.Code);
}

/// The pattern with the culture's names of months, days and halves of the day written into it as quoted text.
std::string WithNamesOf(const icu::Locale& locale, DateTime date, std::string_view pattern) {
    std::string named;
    while (!pattern.empty()) {
        const char letter = pattern.front();
        std::size_t length = pattern.find_first_not_of(letter);
        // An escaped character and a quoted section move over whole, so that letters inside them
        // are not taken for fields. An unclosed quote or a last run gives too large a length,
        // which substr cuts to what is left.
        if (letter == '\\') length = 2;
        if (letter == '\'') length = std::min(pattern.find('\'', 1), pattern.size()) + 1;
        const std::string_view run = pattern.substr(0, length);
        pattern.remove_prefix(run.size());

        const char* name = nullptr;
        if (letter == 'M' && run.size() >= 3) name = run.size() == 3 ? "MMM" : "MMMM";
        if (letter == 'd' && run.size() >= 3) name = run.size() == 3 ? "EEE" : "EEEE";
        if (letter == 't') name = "a";
        // A straight apostrophe within a name would end the quoted text early.
        named += name ? "'" + Replace(FormatByIcuPattern(locale, date, name), "'", "’") + "'" : std::string(run);
    }
    return named;
}

}  // namespace

CultureInfo::CultureInfo(std::string tag) : _tag(std::move(tag)) {
    // Reads the member, as the parameter has been moved from. An empty tag is refused too; the
    // invariant culture comes from the default constructor.
    if (!IsKnown(_tag)) throw ArgumentError("tag", Format("The culture \"{0}\" is not known.", _tag));
}

// ICU itself makes something of any tag.
bool CultureInfo::IsKnown(std::string_view tag) {
    const std::vector<std::string> words = Split(tag, '-');
    if (words.empty() || !IsListed(icu::Locale::getISOLanguages(), words.front())) return false;

    // A second word of four characters counts as a script by its length alone and moves the
    // country to third place. "zh-Hant" then has no country and passes, while "fr-FR-x" has a word
    // too many and fails.
    const bool hasScript = words.size() > 1 && words[1].size() == 4;
    const std::size_t country = hasScript ? 2 : 1;
    if (words.size() != country + 1) return words.size() == country;
    const bool isRegion = words[country].size() == 3 && IsDigits(words[country]);
    return isRegion || IsListed(icu::Locale::getISOCountries(), words[country]);
}

std::string CultureInfo::FormatNumber(double value, std::string_view pattern) const {
    if (_tag.empty()) return ToText(value, pattern);

    const std::string lower = ToLower(pattern);
    // One letter and at most two digits, so stoi cannot overflow. The first test also fails on an
    // empty pattern, before substr(1) could throw.
    const bool isStandard = lower.find_first_of("nfp") == 0 && lower.size() <= 3 && IsDigits(lower.substr(1));
    if (!isStandard) return WithSeparatorsOf(LocaleOf(_tag), ToText(value, pattern));
    return FormatStandardNumber(LocaleOf(_tag), value, lower[0], lower.size() > 1 ? std::stoi(lower.substr(1)) : 2);
}

std::string CultureInfo::FormatDate(DateTime date, std::string_view pattern) const {
    for (const auto& [joined, parts] : k_joinedDateForms) {
        // "g" is formatted as "d", a space and "t". The halves are single forms, so the recursion
        // ends there.
        if (pattern == joined) return FormatDate(date, parts.substr(0, 1)) + " " + FormatDate(date, parts.substr(1));
    }
    const icu::Locale locale = LocaleOf(_tag);
    for (const DateForm& form : k_dateForms) {
        // Only the lone letter matches; "dd" goes on to be read as a pattern.
        if (pattern != std::string_view(&form.Letter, 1)) continue;
        if (_tag.empty()) return date.ToString(form.Invariant);
        return FormatByIcuPattern(locale, date, PatternWith(locale, form.Fields));
    }
    return date.ToString(_tag.empty() ? std::string(pattern) : WithNamesOf(locale, date, pattern));
}

}  // namespace Veskar::Core::Localisation
