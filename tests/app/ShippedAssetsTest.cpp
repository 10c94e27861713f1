/*
 * Checks the asset folder as a whole, and the loader's complaints about faulty data. Some of the
 * tests read the raw texts and compare names, tags and paths across files, while others create a
 * TestWorld with the registered types and look at the loaded objects. The AuthoredData tests work
 * the other way round: they write a copy of a good asset with a slip in it, under the name Wrong,
 * and expect one particular warning or error. As that name is the same for each case, each case
 * has a world of its own.
 */
#include <filesystem>
#include <map>
#include <set>

#include "app/AllTypes.h"
#include "engine/assets/AssetFiles.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/base/Casts.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/json/JsonReader.h"
#include "engine/reflect/Enums.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "game/combat/enemies/data/EnemyData.h"
#include "tests/support/Files.h"
#include "tests/support/TestWorld.h"

namespace Veskar {
namespace {

// The reader is made from a temporary text that lives until `visit` returns, so a visitor has to
// copy whatever it wants to keep. The file is passed with its extension and relative to the asset
// folder.
void ForEachJsonFile(const auto& visit) {
    const auto folder = OpenAssetFolder(Device::ShippedFolder());
    for (const std::string& file : folder->List("", Subfolders::Enter))
        if (file.ends_with(".json")) visit(file, JsonReader(*folder->Read(file)));
}

// Scenes load as templates here. Whatever is wrong in a file is a warning, which fails the test.
TEST(ShippedAssets, EveryFileLoadsWithoutComplaint) {
    TestWorld world({.Registrations = {RegisterAllTypes}});
    const std::vector<std::string> paths = Assets::PathsBelow("");

    // With an empty list the loop below would check nothing and the test would pass.
    EXPECT_FALSE(paths.empty());
    for (const std::string& path : paths) EXPECT_TRUE(Assets::LoadAny(path)) << path;
}

// Also where the loader cannot know that a text is a path, as in the argument of a clip's event.
TEST(ShippedAssets, EveryTextThatLooksLikeAPathLeadsToAFile) {
    // The set below holds views into these strings, so the list has to outlive it and stay
    // unchanged.
    const std::vector<std::string> files = OpenAssetFolder(Device::ShippedFolder())->List("", Subfolders::Enter);
    std::set<std::string_view> paths;
    for (const std::string& file : files) paths.insert(WithoutExtension(file));

    ForEachJsonFile([&](const std::string& file, JsonReader reader) {
        while (reader.Read()) {
            // Paths are compared without their extension, so a text that ends in ".json" fails
            // even where its file exists.
            if (!reader.Text().starts_with("Prefabs/") && !reader.Text().starts_with("Audio/")) continue;
            EXPECT_TRUE(paths.contains(reader.Text())) << file << ':' << reader.Line() << ": " << reader.Text();
        }
    });
}

// Else a step was forgotten: a skill is on no list, an enemy in no arena, a layout in no scene.
TEST(ShippedAssets, AllAreReachedFromTheCode) {
    // Files in these folders count as reached from the start, without any quoted path that leads
    // to them. Their contents are therefore searched along with the sources.
    const auto isFoundByName = [](const std::string& file) {
        constexpr const char* folders[] = {"Audio/Groups/",  "Autoplay/", "Database/",
                                           "Prefabs/Debug/", "Scenes/",   "Sprites/Inline/"};
        return std::ranges::any_of(folders, [&](const char* folder) { return file.starts_with(folder); });
    };
    const auto folder = OpenAssetFolder(Device::ShippedFolder());
    std::vector<std::string> texts;
    // The key has no extension, as that is how texts name a file. If two files differ only in
    // their extension, `emplace` keeps the first and the second is not tracked.
    std::map<std::string, std::string> unreached;  // each path with its file
    for (const std::string& file : folder->List("", Subfolders::Enter)) {
        if (isFoundByName(file))
            texts.push_back(*folder->Read(file));
        else
            unreached.emplace(WithoutExtension(file), file);
    }
    // A folder directly below the source folder counts as code if it has a CMakeLists.txt. All its
    // regular files are searched, whatever their extension.
    for (const auto& floor : std::filesystem::directory_iterator(SOURCE_FOLDER)) {
        if (!std::filesystem::exists(floor.path() / "CMakeLists.txt")) continue;
        for (const auto& file : std::filesystem::recursive_directory_iterator(floor))
            if (file.is_regular_file()) texts.push_back(ContentOf(file.path()));
    }

    // A search with a work list: a text that names an unreached file adds the content of that file
    // to the list. The file leaves `unreached` at the same moment, so it is read once at most, and
    // files that name each other cannot keep the loop going.
    while (!texts.empty()) {
        // The text is taken out of the list first, because the loop below adds to the same vector
        // and may move its elements.
        const std::string text = std::move(texts.back());
        texts.pop_back();
        // Splitting at quotes yields the quoted words and also what stands between them. From
        // "ArtPath": "@Prefabs/Box" come ArtPath, a colon and @Prefabs/Box, and whatever is no
        // path finds nothing in the map. The comparison in `substr` gives 1 or 0, which drops a
        // leading @.
        for (const std::string& quoted : Split(text, '"')) {
            const auto found = unreached.extract(quoted.substr(quoted.starts_with('@')));
            if (found) texts.push_back(*folder->Read(found.mapped()));
        }
    }
    for (const auto& [path, file] : unreached) ADD_FAILURE() << "assets/" << file << ": nothing in the game leads here";
}

// A misspelt tag is told on loading. Here it is the wrong one: then a star, a piece of gear or a ramp does nothing.
TEST(ShippedAssets, EveryModifierHasAStatToChange) {
    // `Place` is the file and line for the failure message, as the tags alone would not tell where
    // to look.
    struct Modifier {
        std::string Place;
        std::set<std::string> Tags;
    };
    std::vector<Modifier> modifiers;
    // Whole sets are compared, so order and repeats do not matter but the number of different tags
    // does: a modifier with A and B matches a stat with B and A, but not one with A alone.
    std::set<std::set<std::string>> tagsOfStats;
    ForEachJsonFile([&](const std::string& file, JsonReader reader) {
        while (reader.Read()) {
            if (reader.Token() != JsonToken::StartObject) continue;
            // An object with tags and a "Value" is taken for a modifier, one with tags but no
            // "Value" for a stat. Modifiers are collected and checked after the last file, since
            // the matching stat may come later.
            const auto note = [&](const std::set<std::string>& tags) {
                if (reader.FindMember("Value"))
                    modifiers.push_back({Format("assets/{0}:{1}", file, reader.Line()), tags});
                else
                    tagsOfStats.insert(tags);
            };
            // "SingleTags" is one set as a whole, while each element of "GroupTags" is a set of
            // its own. With A and B under "GroupTags", a modifier is noted twice, and there must
            // be a stat with just A and one with just B.
            if (auto tags = reader.FindMember("SingleTags")) note(tags->ReadAs<std::set<std::string>>());
            if (auto tags = reader.FindMember("GroupTags"))
                tags->ForEachElement([&] { note({std::string(tags->AsText())}); });
        }
    });

    EXPECT_FALSE(modifiers.empty());
    for (const auto& [place, tags] : modifiers)
        EXPECT_TRUE(tagsOfStats.contains(tags)) << place << ": no stat has the tags " << testing::PrintToString(tags);
}

TEST(ShippedAssets, EveryEnemyCanBeAimedAtAndHit) {
    TestWorld world({.Registrations = {RegisterAllTypes}});
    for (const auto* enemy : Assets::LoadAll<Mirel::Game::EnemyData>("Data/Enemy")) {
        // The expectations below print bare values, so the trace adds which enemy they belong to.
        SCOPED_TRACE(Format("assets/{0}.json", enemy->Path()));
        EXPECT_GT(enemy->Health.GetValue(), 0);
        EXPECT_GT(enemy->Layer, 0);
        EXPECT_NE(enemy->Tag, Mirel::Game::TargetTag::Undefined);
    }
}

// docs/effects.md gives the reasons.
TEST(ShippedAssets, ShotsHideNobodyAndOursLookLikeNeitherTheHeroNorDanger) {
    TestWorld world({.Registrations = {RegisterAllTypes}});
    const LayerMask ours = LayerMask::Named({"PlayerShot", "Area"}), theirs = LayerMask::Named({"EnemyShot"});
    // Compared as hex texts with the alpha set to 1, so a half transparent #FF5A66 counts as taken
    // too.
    const std::set<std::string> takenColours = {"#FFCE38", "#FF5A66"};

    std::map<bool, int> counts;
    for (const Template* shot : Assets::LoadAll<Template>("Prefabs")) {
        // The layer of the root alone decides whether a template is a shot and whose it is.
        // Templates on other layers are passed over.
        const bool isOurs = ours.Contains(shot->Root().Layer());
        if (!isOurs && !theirs.Contains(shot->Root().Layer())) continue;
        ++counts[isOurs];

        // Inactive children are included, as a part that starts switched off has to keep to the
        // rules as well.
        for (const Renderer* renderer : shot->Root().GetComponentsInChildren<Renderer>(Include::Inactive)) {
            const auto* particles = As<ParticleSystem>(renderer);
            // Rings and particles that face the ground are flat and must draw in the layer on the
            // ground. Other renderers may use either layer: a ring of ours in Effects fails, while
            // particles with another facing pass there.
            const bool isFlat = As<RingRenderer>(renderer) || (particles && particles->Facing == Facing::Ground);
            const DrawLayer onTheGround = isOurs ? DrawLayer::Underfoot : DrawLayer::Warnings;
            const DrawLayer inTheAir = isOurs ? DrawLayer::Effects : DrawLayer::Above;
            EXPECT_TRUE(renderer->Layer == onTheGround || (renderer->Layer == inTheAir && !isFlat))
                << shot->Name() << " draws in " << EnumName(renderer->Layer);
            // The colour rule is for our shots; those of enemies may use the taken colours.
            if (!isOurs) continue;

            std::vector<Colour> colours = {renderer->Tint};
            if (particles) {
                colours.insert(colours.end(), particles->Colours.begin(), particles->Colours.end());
                colours.insert(colours.end(), particles->ColourOverLife.begin(), particles->ColourOverLife.end());
            }
            for (const Colour& colour : colours)
                EXPECT_FALSE(takenColours.contains(colour.WithAlpha(1).ToHex())) << shot->Name();
        }
    }
    // Shows that the loop found shots of both sides at all, as it would pass without a check if
    // the layers matched nothing.
    EXPECT_GT(counts[true], 20);
    EXPECT_GT(counts[false], 1);
}

/// A copy of a shipped asset, with one fault in its second line.
Asset* LoadSpoilt(const std::string& kind, const std::string& original, const std::string& members) {
    Assets::AddFile("Wrong.json", Format(R"({{ "$type": "{0}", "Template": "Data/{1}",
                                              {2} }})",
                                         kind, original, members));
    return Assets::LoadAny("Wrong");
}

// These slips are warnings, and the asset is still loaded.
TEST(AuthoredData, SlipsAreToldOnLoading) {
    // Holds the type, the original below Data/, the changed members and the warning as it goes on
    // after the file name. Some warnings give a line and others do not, so the line is part of the
    // text here.
    const std::tuple<const char*, const char*, const char*, const char*> cases[] = {
        {"EnemyData", "Enemy/Runner", R"("ArtPath": "Prefabs/Enemies/Runer")",
         R"(:2: unknown asset "Prefabs/Enemies/Runer", did you)"},
        {"EnemyData", "Enemy/Runner", R"("ArtPath": "Prefabs/UI/Box")",
         R"(:2: "Prefabs/UI/Box" is a Template, not a EnemyView)"},
        {"EnemyData", "Enemy/Shooter", R"("ArtPath": "Prefabs/Enemies/Runner")",
         R"(:2: "Prefabs/Enemies/Runner" has no animation "Attack")"},
        {"EnemyData", "Enemy/Shooter", R"("ArtPath": "Prefabs/Enemies/Spitter")",
         R"(:2: "Prefabs/Enemies/Spitter" has no animation "Attack")"},
        {"EnemyData", "Enemy/Shooter",
         R"("States": [{"$type": "EnemyIdleStateData", "StateId": "Rest",
                        "Transition": {"$type": "DurationTransitionData", "NextStateId": "Rset"}}])",
         R"(:3: "Rest" leads to no state "Rset")"},
        {"ArenaData", "Arena/SeaFloor",
         R"("Enemies": [{}], "Sequence": [{}, {"Spawns": [{"$type": "SingleEnemyPhaseData", "EnemyIndex": 1}]}])",
         R"(: "EnemyIndex" 1 is not among the 1 listed (at Sequence[1].Spawns[0]))"},
        {"ArenaData", "Arena/SeaFloor", R"("Sequence": [{"Spawns": [{"$type": "ObjectivePhaseData", "Index": -1}]}])",
         R"(: "Index" -1 is not)"},
        {"ArenaData", "Arena/SeaFloor", R"("Enemies": [], "Sequence": [])", R"(: "EnemyIndex" 0 is not)"},
        {"DropSequenceData", "Arena/Drops/SeaFloor", R"("Drops": [])", R"(: "Index" 0 is not)"},
        {"ArenaData", "Arena/SeaFloor", R"("Sequence": [{}, {"Timestamp": 60}, {"Timestamp": 30}])",
         R"(: "Timestamp" 30 follows 60 (at Sequence[2]))"},
        {"DropSequenceData", "Arena/Drops/SeaFloor", R"("Sequence": [{"Timestamp": 60}, {"Timestamp": 30}])",
         R"(: "Timestamp" 30 follows 60 (at Sequence[1]))"},
        {"RandomGearTable", "Gear/DropTables/A", R"("RandomGearData": {"MinLevel": 3, "MaxLevel": 2})",
         R"(: "MinLevel" 3 is above "MaxLevel" 2)"},
    };
    for (const auto& [kind, original, members, warning] : cases) {
        TestWorld world({.Registrations = {RegisterAllTypes}});
        world.ExpectWarning(std::string("assets/Wrong.json") + warning);
        EXPECT_TRUE(LoadSpoilt(kind, original, members));
    }
}

// In contrast to the slips above, these are errors, and loading gives null. The expected line is 2
// in all of them.
TEST(AuthoredData, WhatCannotWorkIsToldOnLoadingAndNotUsed) {
    const std::tuple<const char*, const char*, const char*, const char*> cases[] = {
        {"ArenaData", "Arena/SeaFloor", R"("ArenaType": null)", "ArenaType not set on arena: Wrong"},
        {"ArenaData", "Arena/SeaFloor", R"("ArenaType": {"FovData": null})", "FovData not set on arena: Wrong"},
        {"ArenaData", "Arena/Marsh", R"("ArenaType": {"ChunkData": null})", "ChunkData not set on arena: Wrong"},
        {"ArenaData", "Arena/SeaFloor", R"("WinTimeSeconds": 0)", "WinTimeSeconds not set on arena: Wrong"},
        {"EnemyData", "Enemy/Runner", R"("MoverData": null)", "MoverData not set on enemy: Wrong"},
        {"EnemyData", "Enemy/Runner", R"("DamageData": null)", "DamageData not set on enemy: Wrong"},
        {"EnemyData", "Enemy/Shooter", R"("States": [null])", "State with index: 0 not set on enemy: Wrong"},
        {"WeaponData", "Weapons/Rifle", R"("MoveType": null)", "MoveType not set on weapon: Wrong"},
        {"WeaponData", "Weapons/Rifle", R"("Direction": {"Target": null})", "Target not set on weapon: Wrong"},
        {"WeaponData", "Weapons/Rifle", R"("Durability": {"Durability": []})", "Durability not set on weapon: Wrong"},
        {"ActiveSkillData", "Skills/Blades", R"("WeaponData": null)", "WeaponData not set on active skill: Wrong"},
    };
    for (const auto& [kind, original, members, complaint] : cases) {
        TestWorld world({.Registrations = {RegisterAllTypes}});
        world.ExpectError(std::string("assets/Wrong.json:2: ") + complaint);
        EXPECT_FALSE(LoadSpoilt(kind, original, members)) << complaint;
    }
}

TEST(AuthoredData, AChoiceThatNoCodeCarriesOutIsToldOnLoading) {
    // The first entry spells out std::pair so that the others can be plain braces.
    for (const auto& [member, choice] : {std::pair{"Direction", "SweepData"},
                                         {"Direction", "SplineData"},
                                         {"Spawn", "RandomAroundSpawnData"},
                                         {"Damage", "DamageData"}}) {
        TestWorld world({.Registrations = {RegisterAllTypes}});
        world.ExpectWarning(Format("assets/Wrong.json:2: a {0} does nothing (at {1}", choice, member));
        // The doubled braces come out as single ones, so the first case becomes "Direction":
        // {"$type": "SweepData"}.
        EXPECT_TRUE(LoadSpoilt("WeaponData", "Weapons/Rifle", Format(R"("{0}": {{"$type": "{1}"}})", member, choice)));
    }
}

}  // namespace
}  // namespace Veskar
