/*
 * Starts the localisation manager with various device locales and checks which language it picks,
 * what its lookups return and how it writes numbers, dates and durations. Each test builds its own
 * LanguageWorld, and many call Start repeatedly in it to compare several locales. Damaged or
 * missing tables are put in place before Start, since the tests judge what the start makes of
 * them.
 */
#include <filesystem>

#include "engine/device/Device.h"
#include "player/localisation/Translate.h"
#include "tests/player/localisation/LanguageWorld.h"

namespace Veskar::Core::Localisation {
namespace {

TEST(Languages, TheFirstLocaleThatIsOfferedDecides) {
    LanguageWorld world;
    // Each pair holds the device's locales and the language expected from them. A region without
    // its own table goes to a relative: es-MX and es-US to es-419, but es-AR to es. Script goes
    // before region, so zh-Hant-HK is traditional while zh-HK is simplified. In "nl-NL,de-DE"
    // Dutch is not offered and German is next; with no match at all, English remains.
    const std::pair<const char*, const char*> cases[] = {
        {"pt-PT", "pt_BR"},   {"zh-TW", "zh_Hant"},  {"zh-Hant-HK", "zh_Hant"}, {"zh-HK", "zh_Hans"},
        {"zh-CN", "zh_Hans"}, {"es-MX", "es-419"},   {"es-419", "es-419"},      {"es-US", "es-419"},
        {"es-AR", "es"},      {"nl-NL,de-DE", "de"}, {"ar-SA", "ar"},           {"he", "en"},
        {"xx", "en"},         {"en-GB,fr", "en"}};
    for (const auto& [locales, code] : cases) EXPECT_EQ(world.Start(locales).CurrentLanguageCode(), code) << locales;
    // Still thirteen after all those starts, so languages do not pile up from one start to the
    // next.
    EXPECT_EQ(world.Manager().LanguagesProvider().AllLanguages().size(), 13u);
}

TEST(Languages, EnglishTakesTheFirstCountryThatExists) {
    LanguageWorld world;
    world.ExpectWarning("Could not create a language definition for locale en-:");
    world.ExpectWarning("Could not create a language definition for locale en-QQ:");
    // "en" names no country, which causes the first warning and ends in en-US. In the next start
    // en-QQ causes the second warning, and en-GB is taken before en-AU.
    EXPECT_EQ(world.Start("en").CurrentLanguage()->GetCultureInfo()->Tag(), "en-US");
    EXPECT_EQ(world.Start("en-QQ,en-GB,en-AU").CurrentLanguage()->GetCultureInfo()->Tag(), "en-GB");
}

TEST(Languages, ADamagedTableCostsItsLanguageAndNotTheStart) {
    // The damage includes JSON that breaks off, a list where a text belongs, and a list where the
    // whole table belongs.
    for (const char* damaged : {R"({"Hello": "Hal)", R"({"Hello": ["Hallo"]})", "[1]", ""}) {
        LanguageWorld world;
        world.AllowAnyLog();
        world.SetTexts("de", damaged);
        world.SetTexts("es", damaged);
        EXPECT_EQ(world.Start("de,fr").CurrentLanguageCode(), "fr") << damaged;
        // Thirteen less de and es, the two with damaged tables.
        EXPECT_EQ(world.Manager().LanguagesProvider().AllLanguages().size(), 11u);
        // es-ES would normally get es. As that table is damaged, the other Spanish one steps in.
        EXPECT_EQ(world.Start("es-ES").CurrentLanguageCode(), "es-419");
    }
}

TEST(Languages, WithoutEnglishTextsStayAsTheyAre) {
    LanguageWorld world;
    // A table of "null" takes English away, so no language is left to fall back on. Lookups then
    // return the key, while numbers are still grouped and rounded.
    world.SetTexts("en", "null");
    EXPECT_EQ(world.Start("en-GB").CurrentLanguage(), nullptr);
    EXPECT_EQ(Translate("Hello"), "Hello");
    EXPECT_EQ(world.Manager().NumbersLocalisationManager.FormatDoubleToString(1234.5), "1,235");
    // en-GB has no usable table now, so the choice moves on to the second locale.
    world.Start("en-GB,de");
    EXPECT_EQ(Translate("Hello"), "de");
}

TEST(Languages, AStoredChoiceHoldsUntilItIsDeleted) {
    LanguageWorld world;
    int changes = 0;
    // Counts a notification only if the new language already answers lookups at that moment, so it
    // checks the order of the change as well as the number of calls.
    world.Start("fr").LocaleChanged.Subscribe([&] { changes += Translate("Hello") == "de"; });
    world.ChangeTo("de");
    // Choosing the current language again must not notify anyone.
    world.ChangeTo("de");
    EXPECT_EQ(changes, 1);

    // The choice is saved explicitly here; from then on it outweighs the device's locale at each
    // start until it is deleted.
    world.Manager().SavePersistedLanguage();
    const std::filesystem::directory_iterator files(Device::SaveFolder() + "/Datastores");
    // This looks at the first entry of the folder, so the save above must have written its file by
    // now. The expected name spells out the type that is stored.
    EXPECT_THAT(files->path().filename(),
                testing::StartsWith("Veskar.Core.Localisation.LocalisationManager+LanguageDataStore"));
    EXPECT_EQ(world.Start("fr").CurrentLanguageCode(), "de");
    world.Manager().DeletePersistedLanguage();
    EXPECT_EQ(world.Start("fr").CurrentLanguageCode(), "fr");
}

TEST(Lookup, FallsBackToEnglishAndThenToTheKey) {
    LanguageWorld world;
    // "pair" exists in English alone, so a German lookup can find it only by falling back.
    world.SetTexts("en", R"({"pair": "{0} and {1}"})");
    TextLocalisationManager& texts = world.Start("de").TextLocalisationManager;
    std::string missing;
    // Joins key and language code without a separator, hence "Wave {0}de" below. "pair" is absent
    // from that result: a text found in English does not count as missing.
    texts.OnMissingKey.Subscribe([&](const std::string& key, const std::string& code) { missing += key + code; });

    // Translate leaves the placeholder as it stands, while LookupString fills it, here padding 3
    // to two digits.
    EXPECT_EQ(Translate("Lvl. {0}"), "de {0:00}");
    EXPECT_EQ(texts.LookupString("Lvl. {0}", {3}), "de 03");
    EXPECT_EQ(texts.LookupString("pair", {1.5, "two"}), "1.5 and two");
    EXPECT_EQ(texts.LookupString("Wave {0}", {3}), "Wave {0}");
    EXPECT_EQ(missing, "Wave {0}de");

    // The text of "pair" has two placeholders and gets one argument. The key comes back instead of
    // a half-filled text.
    world.ExpectError("do not match the number or arguments for key pair");
    EXPECT_EQ(texts.LookupString("pair", {1}), "pair");
    world.ExpectError("Tried to look up null string");
    world.ExpectError("Stacktrace for debugging");
    EXPECT_EQ(texts.LookupString(std::nullopt), "NULL");

    // The switches stay set for the rest of the test, so these checks come last. With QABuild on,
    // the English fallback is gone and the key shows.
    texts.GetSwitches().QABuild = true;
    EXPECT_EQ(Translate("pair"), "pair");
    texts.GetSwitches().OutputBlank = true;
    EXPECT_EQ(Translate("Hello") + Translate("pair"), "<color=red> ERROR </color>");
}

TEST(Lookup, OnlyEnglishHasOrdinals) {
    LanguageWorld world;
    const TextLocalisationManager& texts = world.Start("en-US").TextLocalisationManager;
    // The input is the expected text without its last two letters, so "121st" is looked up as
    // "121". Numbers ending in 11, 12 or 13 take "th" in spite of their last digit, and so does a
    // negative number.
    for (const std::string ordinal : {"1st", "121st", "2nd", "3rd", "4th", "11th", "13th", "112th", "-1th"})
        EXPECT_EQ(texts.FormatRelativePosition(ordinal.substr(0, ordinal.size() - 2)), ordinal);
    EXPECT_EQ(texts.FormatRelativePosition("last"), "last");
    world.ChangeTo("fr");
    EXPECT_EQ(texts.FormatRelativePosition("1"), "1");
}

TEST(Formatters, NumbersFollowTheCulture) {
    LanguageWorld world;
    // Locale, format, abbreviation, value and expected text. Halves round away from zero, so 2.5
    // gives 3 and -2.5 gives -3, and a value that rounds to zero loses its minus sign. When
    // abbreviating, the unit is chosen before rounding: 999,999 is still counted in thousands and
    // becomes "1,000K", while a million becomes "1M". Negative values are not abbreviated.
    const std::tuple<const char*, const char*, bool, double, const char*> cases[] = {
        {"en-US", "N0", false, 2.5, "3"},           {"en-US", "N0", false, -2.5, "-3"},
        {"en-US", "N0", false, -0.2, "0"},          {"en-IN", "N0", false, 1234567, "12,34,567"},
        {"de", "N2", false, 1234.125, "1.234,13"},  {"de", "F1", false, 1234.25, "1234,3"},
        {"de", "#,0.##", false, 1234.5, "1.234,5"}, {"ar", "N0", false, 1234567, "1,234,567"},
        {"en-US", "N0", true, 999, "999"},          {"en-US", "N0", true, 1600, "2K"},
        {"en-US", "N0", true, 999'999, "1,000K"},   {"en-US", "N0", true, 1e6, "1M"},
        {"en-US", "N0", true, 2.6e9, "3B"},         {"en-US", "N0", true, -5000, "-5,000"}};
    for (const auto& [locale, format, abbreviate, value, text] : cases) {
        NumbersLocalisationManager& numbers = world.Start(locale).NumbersLocalisationManager;
        numbers.Format = format;
        numbers.Abbreviate = abbreviate;
        EXPECT_EQ(numbers.FormatDoubleToString(value), text) << locale << " " << format;
    }
}

TEST(Formatters, DatesFollowTheCulture) {
    LanguageWorld world;
    // Without a format, the date comes with a time to the second. Quoted text and a character
    // after a backslash are copied as they are, so 'MMM' stays MMM instead of becoming a month
    // name, and \h stays an h.
    const std::tuple<const char*, std::optional<std::string>, const char*> cases[] = {
        {"de", std::nullopt, "7.3.2031 14:05:09"},
        {"en-GB", "g", "07/03/2031 14:05"},
        {"ja", "D", "2031年3月7日金曜日"},
        {"fr", "dddd d MMMM 'MMM' HH\\h", "vendredi 7 mars MMM 14h"},
        {"ar", "d MMMM yyyy", "7 مارس 2031"}};
    for (const auto& [locale, format, text] : cases) {
        DateLocalisationManager& dates = world.Start(locale).DateLocalisationManager;
        dates.Format = format;
        EXPECT_EQ(dates.LocaliseDateTime(DateTime(2031, 3, 7, 14, 5, 9)), text);
    }
    // Arabic keeps the Gregorian year in its short date as well.
    EXPECT_THAT(CultureInfo("ar").FormatDate(DateTime(2031, 3, 7), "d"), testing::HasSubstr("2031"));
}

TEST(Formatters, DurationsTakeTheRowThatFits) {
    using enum TimeFormatType;
    LanguageWorld world;
    TimeLocalisationManager& times = world.Start("en-US").TimeLocalisationManager;
    // Default drops a trailing zero unit, so 120 s is "2m", but zero itself still reads "0s".
    // ShortVariable shows at most two units and keeps a zero, as in "1h 0m". The fixed forms let
    // their first unit run on: 5405 s is 90 x 60 + 5, or "90:05", and 90,061 s is 25 hours, 1
    // minute and 1 second.
    const std::tuple<TimeFormatType, int, const char*> cases[] = {{Default, 0, "0s"},
                                                                  {Default, 65, "1m 05s"},
                                                                  {Default, 120, "2m"},
                                                                  {Default, 3600, "1h"},
                                                                  {Default, 3660, "1h 01m"},
                                                                  {Default, 90'061, "1d 1h 1m"},
                                                                  {ShortVariable, 45, "45s"},
                                                                  {ShortVariable, 65, "1m 5s"},
                                                                  {ShortVariable, 3600, "1h 0m"},
                                                                  {ShortVariable, 90'061, "1d 1h"},
                                                                  {CompactVariable, 65, "1:05"},
                                                                  {CompactVariable, 5400, "1:30:00"},
                                                                  {CompactMinuteSecond, 5405, "90:05"},
                                                                  {LongMinuteSecond, 5405, "90:05"},
                                                                  {LongHourMinuteSecond, 90'061, "25:01:01"}};
    for (const auto& [format, seconds, text] : cases)
        EXPECT_EQ(times.LocaliseTimeSpan(TimeSpan::FromSeconds(seconds), format), text);

    // Custom has no built-in form and throws until a delegate is set.
    EXPECT_THROW(times.LocaliseTimeSpan({}, Custom), ArgumentError);
    times.CustomTimeSpanDel = [](TimeSpan) { return "soon"; };
    world.ChangeTo("fr");  // whose table is empty
    // The delegate survives the change of language and needs no table, whereas the default format
    // throws when its table has no rows.
    EXPECT_EQ(times.LocaliseTimeSpan({}, Custom), "soon");
    EXPECT_THROW(times.LocaliseTimeSpan({}), InvalidOperationError);
}

}  // namespace
}  // namespace Veskar::Core::Localisation
