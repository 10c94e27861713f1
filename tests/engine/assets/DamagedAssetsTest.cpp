/*
 * Feeds the asset loader input that is broken, endlessly deep or endlessly wide, and checks that
 * it still comes to an end. One test damages a pair of valid files in a way set by a seed and puts
 * whatever loads to use. The others build long chains with AddChain and look for the logged line
 * that tells where loading gave up.
 */
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "tests/engine/assets/SampleKinds.h"
#include "tests/support/Damage.h"

namespace Veskar::Sample {
namespace {

/// Files "Chain/0" and on, in each of which "NEXT" stands for the one after it.
void AddChain(int length, std::string_view json) {
    // The last file names "Chain/" plus length, which is never added, so the chain ends in a
    // missing asset if loading gets that far.
    for (int link = 0; link < length; ++link) {
        Assets::AddFile(Format("Chain/{0}.json", link), Replace(json, "NEXT", Format("Chain/{0}", link + 1)));
    }
}

// The result itself does not matter, only that each file gives an asset or a line naming it. What
// loads is also instantiated or copied, since damage may show only in use.
TEST(DamagedAssets, EndInAnAssetOrALoggedLine) {
    const std::string beast =
        R"({"$type":"Beast","Health":5,"Rival":{"Rival":"@Beast0"},"Moves":"Hop",)"
        R"("KeeperTemplate":"@Hut0","Attacks":[{"$type":"Slam","Radius":3}],"Fears":{"@Beast0":1}})";
    const std::string hut =
        R"({"Name":"Hut","Layer":0,"Rotation":[0,9,0],"Scale":2,"Components":[{"$type":"Keeper",)"
        R"("Ward":"@Beast0","Partner":"@./A","Watches":[0],"Enabled":true}],"Children":[{"Name":"A",)"
        R"("Template":"Plain","Children":[{"Name":"B","Active":false}]}]})";
    SampleWorld world;
    world.AllowAnyLog();
    Assets::SetFolder("/nowhere");
    Assets::AddFile("Plain.json", R"({"Components": ["Keeper"], "Children": [{"Name": "B"}]})");

    for (unsigned seed = 0; seed < 600; ++seed) {
        const std::string number = ToText(seed);
        // The search text includes the closing quote, so with seed 17 "@Beast0" becomes "@Beast17"
        // while numbers such as "Layer":0 stay. Each pair thus refers to itself and not to files
        // of earlier rounds.
        Assets::AddFile("Beast" + number + ".json", Damaged(Replace(beast, "0\"", number + '"'), seed));
        Assets::AddFile("Hut" + number + ".json", Damaged(Replace(hut, "0\"", number + '"'), seed));
        for (const std::string& path : {"Beast" + number, "Hut" + number}) {
            if (!Assets::LoadAny(path)) ASSERT_GT(world.CountLogged("assets/" + path + ".json"), 0);
            if (const auto* loaded = Assets::Load<Template>(path)) loaded->Instantiate().Destroy();
            if (const auto* loaded = Assets::Load<Beast>(path)) Assets::Copy(*loaded);
        }
    }
}

TEST(DamagedAssets, AChainOfReferencesHasAnEnd) {
    SampleWorld world;
    // Each Rival is loaded on behalf of the one before it, so without a limit the depth would grow
    // with the 5000 files. The first beast must survive the cut further down.
    AddChain(5000, R"({"$type": "Beast", "Rival": "@NEXT"})");
    world.ExpectWarning("the chain of references that leads here is too long");
    world.ExpectWarning("cannot be read");
    EXPECT_TRUE(Assets::LoadAny("Chain/0"));
}

TEST(DamagedAssets, TemplatesCannotMultiplyWithoutEnd) {
    SampleWorld world;
    world.AllowAnyLog();
    // Each link holds the next one three times, so ten links already make 59049 objects and a
    // hundred could never be finished. A limit on depth alone would not help.
    AddChain(100, R"({"Children": [{"Template": "NEXT"}, {"Template": "NEXT"}, {"Template": "NEXT"}]})");

    EXPECT_TRUE(Assets::LoadAny("Chain/0"));
    EXPECT_EQ(world.CountLogged("more is wrong"), 1);
    EXPECT_EQ(world.CountLogged("assets/Chain/"), 2) << "the same fault is told once";
}

}  // namespace
}  // namespace Veskar::Sample
