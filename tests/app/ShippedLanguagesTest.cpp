// Names the rows that the tables in assets/Database lack, and those that nobody needs.

#include <filesystem>
#include <regex>
#include <set>

#include "app/AllTypes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/json/JsonValue.h"
#include "engine/reflect/Enums.h"
#include "game/common/loot/GearQuality.h"
#include "player/localisation/BuiltInLanguagesProvider.h"
#include "player/localisation/LocalisedLabels.h"
#include "tests/support/Files.h"
#include "tests/support/TestWorld.h"

namespace Veskar {
namespace {

using Core::Localisation::Language::StringTable;

/// Each text, with a file that uses it.
using Uses = std::map<std::string, std::string>;

// Gives what the first group of the pattern caught, not the whole match, so a pattern without a
// group will not do here. Being a multiset, it keeps repeats, on which the comparison of markup
// below relies.
std::multiset<std::string> MatchesIn(const std::string& text, const std::regex& pattern) {
    return {std::sregex_token_iterator(text.begin(), text.end(), pattern, 1), std::sregex_token_iterator()};
}

Uses KeysOfLayouts() {
    Uses uses;
    for (const Template* file : Assets::LoadAll<Template>("")) {
        for (auto* label : file->Root().GetComponentsInChildren<Core::Localisation::LabelLocaliser>(Include::Inactive))
            uses.emplace(label->LocalisedKey, Format("assets/{0}.json", file->Path()));
    }
    // Labels without a key all end up in this one entry, and no table needs a row for it.
    uses.erase("");
    return uses;
}

// The first group of `pattern` has to include the quotes, because the match is parsed as a JSON
// string. That turns escapes into the characters they stand for, so the texts equal the keys of
// the loaded tables. If several files use a text, the last one read is named.
Uses TextsInFiles(const std::string& folder, const std::string& extension, const std::regex& pattern) {
    Uses uses;
    for (const auto& file : std::filesystem::recursive_directory_iterator(SOURCE_FOLDER "/" + folder)) {
        if (file.path().extension() != extension) continue;
        for (const std::string& text : MatchesIn(ContentOf(file.path()), pattern))
            uses[JsonValue::Parse(text).Text()] = file.path().lexically_relative(SOURCE_FOLDER);
    }
    return uses;
}

/// All that is translated where it goes to the screen. The member lists are those of the data's texts.
Uses ShippedTexts() {
    // A text with an @ in it does not match and so needs no row.
    const std::regex inData(
        R"re("(?:ToastText|ObjectiveName|DisplayName|ModifierText|TitleLabel|DescriptionLabel|Heading|Text|GearName|GearDescription|EffectDescription|ConfirmationText|AcceptText|DeclineText)": *("[^"@]+"))re");
    // Finds a literal that is the sole argument, as in Translate("Resume"). A call with a variable
    // is not found, so its texts have to come from one of the other sources.
    const std::regex inCode(R"re(Translate\(\s*("[^"]+")\))re");
    Uses uses = KeysOfLayouts();
    // `merge` leaves texts that are already there alone, so a text of a layout and of the data is
    // listed with the layout.
    uses.merge(TextsInFiles("assets/Data", ".json", inData));
    for (const char* squad : {"assets/Data/Squads", "assets/Data/SquadUpgrades"})
        uses.merge(TextsInFiles(squad, ".json", std::regex(R"re("(?:Description|DisplayText)": *("[^"]+"))re")));
    uses.merge(TextsInFiles("assets/Data/Skills", ".json", std::regex(R"re("(?:Name|UnlockText)": *("[^"]+"))re")));
    uses.merge(TextsInFiles("assets/Data/Drops", ".json", std::regex(R"re("Title": *("[^"]+"))re")));
    for (const char* floor : {"player", "game", "standins"}) uses.merge(TextsInFiles(floor, ".cpp", inCode));
    // There is no quote before LocKey and InKey, so member names that merely end in them match
    // too, while "Response" has to be the whole name.
    uses.merge(TextsInFiles("assets/Prefabs", ".json", std::regex(R"re((?:LocKey|InKey|"Response)": *("[^"]+"))re")));
    const std::regex spoken(R"re("(?:Description|CommanderText|TapToContinueText)": *("[^"]+"))re");
    for (const char* folder : {"assets/Data/Unlocks", "assets/Data/Arena/Entrances"})
        uses.merge(TextsInFiles(folder, ".json", spoken));
    using enum Mirel::Game::GearQualityType;
    // These names come from a function and stand in none of the files searched above, so they are
    // added by hand.
    for (const auto quality : {Grey, Green, Blue, Purple})
        uses.emplace(Mirel::Game::GearQualityExtension::ToRarityName(quality), "the rarities");
    return uses;
}

class ShippedLanguages : public testing::Test {
protected:
    // Has to stay the first member, so that the types are registered before the provider is built.
    TestWorld _world{{.Registrations = {RegisterAllTypes}}};
    Core::Localisation::Language::BuiltInLanguagesProvider _languages;
};

TEST_F(ShippedLanguages, HaveARowForEveryTextOfLayoutsDataAndCode) {
    const Uses uses = ShippedTexts();
    // Two known texts show that the search works. With no texts found, no language could lack a
    // row.
    EXPECT_TRUE(uses.contains("RESUME") && uses.contains("Small eggs first!"));

    for (const auto& language : _languages.AllLanguages()) {
        const StringTable table = *language->GetLocalisationStrings();
        std::string missing;
        // Collects all missing rows into one message, written as lines of the table with the text
        // as its own translation.
        for (const auto& [text, file] : uses)
            if (!table.contains(text)) missing += Format("  {0}: {0},  // {1}\n", JsonValue(text).ToJson(), file);
        EXPECT_TRUE(missing.empty()) << "assets/Database/mtf_" << language->LanguageCode()
                                     << ".json lacks these rows, here still in English:\n"
                                     << missing;
    }
}

// Looks at the base language alone, since the next test holds the others to the same rows. A key
// also counts as used if it stands in quotes anywhere in a .cpp file, because code can hand a text
// on before it is translated.
TEST_F(ShippedLanguages, HaveNoRowThatNobodyUses) {
    const Uses uses = ShippedTexts();
    std::string code;
    for (const char* floor : {"player", "game", "standins"}) {
        for (const auto& file : std::filesystem::recursive_directory_iterator(Format(SOURCE_FOLDER "/{0}", floor)))
            if (file.path().extension() == ".cpp") code += ContentOf(file.path());
    }

    const StringTable english = *_languages.BaseLanguage()->GetLocalisationStrings();
    for (const auto& [key, text] : english)
        EXPECT_TRUE(uses.contains(key) || code.find(Format("\"{0}\"", key)) != std::string::npos) << key;
}

TEST_F(ShippedLanguages, HaveTheRowsOfEnglishWithTheSamePlacesAndMarkup) {
    // Finds places such as {0}, even without their closing brace, single closing braces, tags and
    // @@. For "{0} of {1} <b>eggs</b>" the shape is {0}, {1}, <b> and </b>.
    const std::regex placeOrMarkup(R"((\{[^}]*\}?|\}|<[^>]*>|@@))");
    // Keeps the key and the shape of each row but not its wording. A translation may change the
    // order of places, but not drop or double one, and a missing or additional key shows as a
    // difference as well.
    const auto shapeOf = [&](const std::optional<StringTable>& table) {
        std::set<std::pair<std::string, std::multiset<std::string>>> rows;
        for (const auto& [key, text] : *table) rows.emplace(key, MatchesIn(text, placeOrMarkup));
        return rows;
    };

    // Catches a language that is in the enum but not offered by the provider, or the reverse.
    EXPECT_EQ(_languages.AllLanguages().size(), EnumValues<Core::Localisation::Language::BuiltInLanguage>().size());
    const auto english = _languages.BaseLanguage();
    for (const auto& language : _languages.AllLanguages()) {
        SCOPED_TRACE(language->LanguageCode());
        EXPECT_THAT(shapeOf(language->GetLocalisationStrings()),
                    testing::ContainerEq(shapeOf(english->GetLocalisationStrings())));
        EXPECT_THAT(shapeOf(language->GetTimeSpanFormatStrings()),
                    testing::ContainerEq(shapeOf(english->GetTimeSpanFormatStrings())));
    }
}

}  // namespace
}  // namespace Veskar
