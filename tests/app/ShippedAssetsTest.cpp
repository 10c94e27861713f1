#include <map>
#include <set>

#include "app/AllTypes.h"
#include "engine/assets/AssetFiles.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/base/Casts.h"
#include "engine/device/Device.h"
#include "engine/json/JsonReader.h"
#include "engine/reflect/Enums.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "tests/support/TestWorld.h"

namespace Veskar {
namespace {

// Scenes load as templates here. Whatever is wrong in a file is a warning, which fails the test.
TEST(ShippedAssets, EveryFileLoadsWithoutComplaint) {
    TestWorld world({.Registrations = {RegisterAllTypes}});
    const std::vector<std::string> paths = Assets::PathsBelow("");

    EXPECT_FALSE(paths.empty());
    for (const std::string& path : paths) EXPECT_TRUE(Assets::LoadAny(path)) << path;
}

// Also where the loader cannot know that a text is a path, as in the argument of a clip's event.
TEST(ShippedAssets, EveryTextThatLooksLikeAPathLeadsToAFile) {
    const auto folder = OpenAssetFolder(Device::ShippedFolder());
    const std::vector<std::string> files = folder->List("", Subfolders::Enter);
    std::set<std::string_view> paths;
    for (const std::string& file : files) paths.insert(WithoutExtension(file));

    for (const std::string& file : files) {
        if (!file.ends_with(".json")) continue;
        for (JsonReader reader(*folder->Read(file)); reader.Read();) {
            if (!reader.Text().starts_with("Prefabs/") && !reader.Text().starts_with("Audio/")) continue;
            EXPECT_TRUE(paths.contains(reader.Text())) << file << ':' << reader.Line() << ": " << reader.Text();
        }
    }
}

// docs/effects.md gives the reasons.
TEST(ShippedAssets, ShotsHideNobodyAndOursLookLikeNeitherTheHeroNorDanger) {
    TestWorld world({.Registrations = {RegisterAllTypes}});
    const LayerMask ours = LayerMask::Named({"PlayerShot", "Area"}), theirs = LayerMask::Named({"EnemyShot"});
    const std::set<std::string> takenColours = {"#FFCE38", "#FF5A66"};

    std::map<bool, int> counts;
    for (const Template* shot : Assets::LoadAll<Template>("Prefabs")) {
        const bool isOurs = ours.Contains(shot->Root().Layer());
        if (!isOurs && !theirs.Contains(shot->Root().Layer())) continue;
        ++counts[isOurs];

        for (const Renderer* renderer : shot->Root().GetComponentsInChildren<Renderer>(Include::Inactive)) {
            const auto* particles = As<ParticleSystem>(renderer);
            const bool isFlat = As<RingRenderer>(renderer) || (particles && particles->Facing == Facing::Ground);
            const DrawLayer onTheGround = isOurs ? DrawLayer::Underfoot : DrawLayer::Warnings;
            const DrawLayer inTheAir = isOurs ? DrawLayer::Effects : DrawLayer::Above;
            EXPECT_TRUE(renderer->Layer == onTheGround || (renderer->Layer == inTheAir && !isFlat))
                << shot->Name() << " draws in " << EnumName(renderer->Layer);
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
    EXPECT_GT(counts[true], 20);
    EXPECT_GT(counts[false], 1);
}

TEST(AuthoredData, WrongPathsAndIndicesAreToldOnLoading) {
    const std::pair<const char*, const char*> cases[] = {
        {R"("EnemyData", "ArtPath": "Prefabs/Enemies/Runer")", R"(:1: unknown asset "Prefabs/Enemies/Runer", did you)"},
        {R"("EnemyData", "ArtPath": "Prefabs/UI/Box")", R"(:1: "Prefabs/UI/Box" is a Template, not a EnemyView)"},
        {R"("ArenaData", "Enemies": [{}], "Sequence": [{}, {"Spawns": [{"$type": "SingleEnemyPhaseData", "EnemyIndex": 1}]}])",
         R"(: "EnemyIndex" 1 is not among the 1 listed (at Sequence[1].Spawns[0]))"},
        {R"("ArenaData", "Sequence": [{"Spawns": [{"$type": "ObjectivePhaseData", "Index": -1}]}])",
         R"(: "Index" -1 is not)"},
        {R"("ArenaData", "Objectives": [{"Sequence": [{"Spawns": [{"$type": "SingleEnemyPhaseData"}]}]}])",
         R"(: "EnemyIndex" 0 is not)"},
        {R"("DropSequenceData", "Sequence": [{"Spawns": [{"$type": "DefaultDropPhaseData", "DropsWithChance": [{}]}]}])",
         R"(: "Index" 0 is not)"},
    };
    for (const auto& [members, warning] : cases) {
        TestWorld world({.Registrations = {RegisterAllTypes}});
        Assets::AddFile("Wrong.json", std::string(R"({"$type": )") + members + "}");
        world.ExpectWarning(std::string("assets/Wrong.json") + warning);
        EXPECT_TRUE(Assets::LoadAny("Wrong"));
    }
}

}  // namespace
}  // namespace Veskar
