// Names the rows that the tables in assets/Database lack.

#include <filesystem>
#include <regex>
#include <set>

#include "app/AllTypes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/json/JsonValue.h"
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

std::multiset<std::string> MatchesIn(const std::string& text, const std::regex& pattern) {
    return {std::sregex_token_iterator(text.begin(), text.end(), pattern, 1), std::sregex_token_iterator()};
}

Uses KeysOfLayouts() {
    Uses uses;
    for (const Template* file : Assets::LoadAll<Template>("")) {
        for (auto* label : file->Root().GetComponentsInChildren<Core::Localisation::LabelLocaliser>(Include::Inactive))
            uses[label->LocalisedKey] = file->Path();
    }
    uses.erase("");
    return uses;
}

Uses TextsInFiles(const std::string& folder, const std::string& extension, const std::regex& pattern) {
    Uses uses;
    for (const auto& file : std::filesystem::recursive_directory_iterator(SOURCE_FOLDER "/" + folder)) {
        if (file.path().extension() != extension) continue;
        for (const std::string& text : MatchesIn(ContentOf(file.path()), pattern))
            uses[JsonValue::Parse(text).Text()] = file.path();
    }
    return uses;
}

class ShippedLanguages : public testing::Test {
protected:
    TestWorld _world{{.Registrations = {RegisterAllTypes}}};
    Core::Localisation::Language::BuiltInLanguagesProvider _languages;
};

TEST_F(ShippedLanguages, HaveARowForEveryTextOfLayoutsDataAndCode) {
    const std::regex inData(
        R"re("(?:ToastText|ObjectiveName|DisplayName|ModifierText|TitleLabel|DescriptionLabel|Heading|Text|GearName|GearDescription|EffectDescription)": *("[^"@]+"))re");
    const std::regex inCode(R"re(Translate\(\s*("[^"]+")\))re");
    Uses uses = KeysOfLayouts();
    uses.merge(TextsInFiles("assets/Data", ".json", inData));
    for (const char* squad : {"assets/Data/Squads", "assets/Data/SquadUpgrades"})
        uses.merge(TextsInFiles(squad, ".json", std::regex(R"re("(?:Description|DisplayText)": *("[^"]+"))re")));
    uses.merge(TextsInFiles("assets/Data/Skills", ".json", std::regex(R"re("(?:Name|UnlockText)": *("[^"]+"))re")));
    uses.merge(TextsInFiles("assets/Data/Drops", ".json", std::regex(R"re("Title": *("[^"]+"))re")));
    for (const char* floor : {"player", "game", "standins"}) uses.merge(TextsInFiles(floor, ".cpp", inCode));
    uses.merge(TextsInFiles("assets/Prefabs", ".json", std::regex(R"re((?:LocKey|InKey|"Response)": *("[^"]+"))re")));
    const std::regex spoken(R"re("(?:Description|CommanderText|TapToContinueText)": *("[^"]+"))re");
    for (const char* folder : {"assets/Data/Unlocks", "assets/Data/Arena/Entrances"})
        uses.merge(TextsInFiles(folder, ".json", spoken));
    using enum Mirel::Game::GearQualityType;
    for (const auto quality : {Grey, Green, Blue, Purple})
        uses.emplace(Mirel::Game::GearQualityExtension::ToRarityName(quality), "the rarities");
    EXPECT_TRUE(uses.contains("RESUME") && uses.contains("Small eggs first!"));

    for (const auto& language : _languages.AllLanguages()) {
        const StringTable table = *language->GetLocalisationStrings();
        for (const auto& [text, file] : uses)
            EXPECT_TRUE(table.contains(text))
                << "mtf_" << language->LanguageCode() << " lacks \"" << text << "\" of " << file;
    }
}

TEST_F(ShippedLanguages, HaveTheRowsOfEnglishWithTheSamePlacesAndIcons) {
    const std::regex placeOrIcon(R"((\{[^}]*\}?|\}|<sprite[^>]*>))");
    const auto shapeOf = [&](const std::optional<StringTable>& table) {
        std::set<std::pair<std::string, std::multiset<std::string>>> rows;
        for (const auto& [key, text] : *table) rows.emplace(key, MatchesIn(text, placeOrIcon));
        return rows;
    };

    std::vector<std::string> codes;
    const auto english = _languages.BaseLanguage();
    for (const auto& language : _languages.AllLanguages()) {
        SCOPED_TRACE(codes.emplace_back(language->LanguageCode()));
        EXPECT_THAT(shapeOf(language->GetLocalisationStrings()),
                    testing::ContainerEq(shapeOf(english->GetLocalisationStrings())));
        EXPECT_THAT(shapeOf(language->GetTimeSpanFormatStrings()),
                    testing::ContainerEq(shapeOf(english->GetTimeSpanFormatStrings())));
    }
    EXPECT_THAT(codes, testing::IsSupersetOf({"en", "de", "ja", "ar"}));
}

}  // namespace
}  // namespace Veskar
