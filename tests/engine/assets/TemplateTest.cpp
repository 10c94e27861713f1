/*
 * Checks how JSON templates become trees of objects, and how scenes and other templates build on
 * them. The fixture supplies a hut with a loft and a bed, whose keepers refer to each other by
 * object path. Tests read the template itself, instantiate it, or lay further data over it by
 * child name, component type or named parameter. References are the delicate part: each must be
 * resolved from where it was written, and within the copy it belongs to.
 */
#include "tests/engine/assets/SampleKinds.h"

namespace Veskar::Sample {
namespace {

struct TemplateTest : testing::Test {
    TemplateTest() {
        // The position in this list is the layer's number: Default 0, Player 1, Enemy 2.
        Layers::SetNames({"Default", "Player", "Enemy"});
        Assets::AddFile("Zoo/Crab.json", R"({"$type": "Beast", "KeeperTemplate": "@Zoo/Hut"})");
        // The references show three forms: "@/Hut/Loft" starts at the top, "@.." is the parent and
        // "@./Bed" a child. Ward leads back to the crab, whose KeeperTemplate is this hut, so the
        // two files form a circle.
        Assets::AddFile("Zoo/Hut.json", R"({"Name": "Hut", "Layer": "Enemy", "Rotation": [0, 90, 0], "Scale": 2,
            "Components": [{"$type": "Keeper", "Rank": 1, "Pay": 5, "Ward": "@Zoo/Crab", "Partner": "@/Hut/Loft",
                            "Watches": ["Player", "Enemy"]}],
            "Children": [
                {"Name": "Loft", "Components": [{"$type": "Keeper", "Enabled": false, "Partner": "@..", "Post": "@./Bed"}],
                 "Children": [{"Name": "Bed", "Active": false, "Position": [0, 1, 0]}]}]})");
    }

    SampleWorld World;
};

// A loaded template can be read like an object, but it is in no scene and its components have not
// woken.
TEST_F(TemplateTest, AnswersQuestionsWithoutWaking) {
    const Template* hut = Assets::Load<Template>("Zoo/Hut");
    ASSERT_TRUE(hut);
    const Keeper* keeper = hut->GetComponent<Keeper>();

    EXPECT_EQ(hut->Root().Layer(), 2);
    // A single number for Scale is spread over the three axes.
    EXPECT_EQ(hut->Root().GetTransform().LocalScale(), (Vector3{2, 2, 2}));
    // One bit for each layer number: Player sets bit 1 and Enemy bit 2, which gives 0b110.
    EXPECT_EQ(keeper->Watches.Bits, 0b110u);
    EXPECT_EQ(keeper->Ward->KeeperTemplate, keeper);
    // Asking for a component type at a template's path gives the template's own component, the
    // same one that references from data receive.
    EXPECT_EQ(Assets::Load<Keeper>("Zoo/Hut"), keeper);
    EXPECT_FALSE(Assets::Load<IAttack>("Zoo/Hut"));
    EXPECT_FALSE(keeper->HasWoken());
    EXPECT_FALSE(Scenes::FindObject("Hut", Include::Inactive));
}

// References inside the template must lead to the copy's own objects, while Ward, an asset, stays
// shared.
TEST_F(TemplateTest, ACopyIsAWorldOfItsOwn) {
    SceneObject& hut = Assets::Load<Template>("Zoo/Hut")->Instantiate();
    const Keeper* keeper = hut.GetComponent<Keeper>();

    // Holds only if the references are bound before OnWake is called.
    EXPECT_TRUE(keeper->HasWokenWithPartner);
    EXPECT_EQ(keeper->Partner->Partner.Get(), keeper);
    EXPECT_EQ(&keeper->Partner->Post->GetObject(), hut.FindChild("Loft/Bed"));
    EXPECT_FALSE(keeper->Partner->IsEnabled());
    EXPECT_FALSE(hut.FindChild("Loft/Bed")->IsActiveSelf());
    EXPECT_EQ(keeper->Ward, Assets::Load<Beast>("Zoo/Crab"));
}

// Data over a template changes what matches and adds what does not. The first Keeper in the list
// goes to the template's Keeper, and the second finds none left and becomes a new component.
TEST_F(TemplateTest, ASceneLaysItsOwnWordsOverATemplate) {
    Assets::AddFile("Scenes/Yard.json", R"({"Objects": [
        {"Template": "Zoo/Hut"},
        {"Template": "Zoo/Hut", "Name": "Tower", "Position": [5, 0, 0],
         "Components": [{"$type": "Keeper", "Rank": 9, "Post": "@/Hut/Loft"}, {"$type": "Keeper", "Rank": 2}],
         "Children": [{"Name": "Loft/Bed", "Active": true}, {"Name": "Flag"}, {"Name": "Flag"}]}]})");

    ASSERT_TRUE(Scenes::LoadNow("Yard"));

    SceneObject& tower = *Scenes::FindObject("/Tower");
    const std::vector<Keeper*> keepers = tower.GetComponents<Keeper>();
    ASSERT_EQ(keepers.size(), 2u);
    EXPECT_EQ(keepers[0]->Rank, 9);
    // Not named by the scene, so it keeps the template's 5; the added Keeper below has the plain
    // default of 0.
    EXPECT_EQ(keepers[0]->Pay, 5);
    EXPECT_EQ(keepers[1]->Pay, 0);
    // The same text "@/Hut/Loft" means two things. Written in the template, it follows the copy
    // even though that is now called Tower; written in the scene, as for Post, it finds the real
    // Hut.
    EXPECT_EQ(keepers[0]->Partner->GetObject().Path(), "Tower/Loft");
    EXPECT_EQ(keepers[0]->Post->GetObject().Path(), "Hut/Loft");
    EXPECT_TRUE(keepers[0]->HasWokenWithPartner);
    // Loft and the two Flags. "Loft/Bed" is a path to an existing child and adds nothing, while
    // equal new names do not merge.
    EXPECT_EQ(tower.ChildCount(), 3);
    EXPECT_TRUE(tower.FindChild("Loft/Bed")->IsActive());
    // The tower gives x = 5, and the bed's local height of 1 is doubled by the hut's scale to 2.
    // The turn about the y axis leaves a point on that axis alone.
    EXPECT_EQ(tower.FindChild("Loft/Bed")->GetTransform().Position(), (Vector3{5, 2, 0}));
    // The scene's Rank of 9 must not reach the shared template.
    EXPECT_EQ(Assets::Load<Keeper>("Zoo/Hut")->Rank, 1);
}

// A parameter names a place as child path, colon, then member: "Keeper.Pay" is on the root,
// "Loft/Bed:Active" on a child, "Loft/Bed:Keeper" is a whole component and "Loft:" a whole child.
// A list sends one value to several places.
TEST_F(TemplateTest, ParametersLeadValuesToTheirPlaces) {
    Assets::AddFile("Zoo/Inn.json", R"({"Template": "Zoo/Hut",
        "Parameters": {"Pay": ["Keeper.Pay", "Loft:Keeper.Pay"], "Post": "Loft:Keeper.Post", "Sleeps": "Loft/Bed:Active",
                       "Guest": "Loft/Bed:Keeper", "Loft": "Loft:"}})");
    Assets::AddFile("Zoo/Street.json", R"({"Parameters": {"Wage": "Inn:Pay"}, "Children": [
        {"Template": "Zoo/Inn", "Name": "Inn", "Pay": 7, "Post": "@../Plain", "Sleeps": true, "Guest": {"Rank": 4},
         "Loft": {"Children": [{"Name": "Lamp"}]}},
        {"Template": "Zoo/Inn", "Name": "Plain", "Guest": false}]})");
    Assets::AddFile("Zoo/RichStreet.json", R"({"Template": "Zoo/Street", "Wage": 9})");

    SceneObject& street = Assets::Load<Template>("Zoo/RichStreet")->Instantiate();
    const auto keeperOf = [&](const char* path) { return street.FindChild(path)->GetComponent<Keeper>(); };

    // Wage leads to the Inn's Pay, which leads on to both keepers. The outermost file wins, so 9
    // replaces the 7 written in Street.
    EXPECT_EQ(keeperOf("Inn")->Pay, 9);
    EXPECT_EQ(keeperOf("Inn/Loft")->Pay, 9);
    // "@../Plain" is read from the Inn, where it was written, not from the Loft, where the value
    // ends up.
    EXPECT_EQ(&keeperOf("Inn/Loft")->Post->GetObject(), street.FindChild("Plain"));
    // The hut's bed has no Keeper, so giving Guest a value adds one; false, as for Plain, leaves
    // it without.
    EXPECT_EQ(keeperOf("Inn/Loft/Bed")->Rank, 4);
    EXPECT_TRUE(street.FindChild("Inn/Loft/Bed")->IsActive());
    EXPECT_TRUE(street.FindChild("Inn/Loft/Lamp"));
    EXPECT_EQ(keeperOf("Plain")->Pay, 5);
    EXPECT_FALSE(keeperOf("Plain/Loft/Bed"));
}

// A wrong place in a parameter is blamed on Inn, a wrong value on Street. "Keeper.Tip" comes to
// light only when Street sets Tip, and is therefore reported there.
TEST_F(TemplateTest, SlipsInParametersAndOverridesAreToldWhereTheyWereMade) {
    Assets::AddFile("Zoo/Inn.json", R"({"Template": "Zoo/Hut",
        "Parameters": {"Wage": "Keeper.Pay", "Tip": "Keeper.Tip", "Bed": "Lotf:Active", "Scale": "Keeper.Rank"}})");
    Assets::AddFile("Zoo/Street.json", R"({"Template": "Zoo/Inn", "Wages": 1,
        "Wage": "much", "Tip": 1,
        "Children": [{"Name": "Lotf"}, {"Name": "loft"}, {"Name": "Lofts"}, {"Name": "Loft/Bad"},
                     {"Name": "Loft2"}, {"Name": "Lamp"}]})");
    // A new child whose name is nearly that of an existing one is added but questioned. No warning
    // is listed for "Loft2" and "Lamp", which pass as names of their own.
    for (const char* warning : {
             R"(Inn.json:2: the template has no child "Lotf", did you mean "Loft"?)",
             R"(Inn.json:2: "Scale" is a member of every object)",
             R"(Street.json:1: unknown member "Wages" of an object, did you mean "Wage"?)",
             R"(Street.json:2: expected a whole number)",
             R"(Street.json:2: the parameter leads to an unknown member "Tip" of Keeper)",
             R"(Street.json:3: "Lotf" is added as a new child, did you mean "Loft"?)",
             R"(Street.json:3: "loft" is added as a new child, did you mean "Loft"?)",
             R"(Street.json:3: "Lofts" is added as a new child, did you mean "Loft"?)",
             R"(Street.json:3: the template has no child "Loft/Bad", did you mean "Loft/Bed"?)",
         }) {
        World.ExpectWarning(warning);
    }

    // "much" is refused, so the hut's 5 shows through two layers of templates.
    EXPECT_EQ(Assets::Load<Keeper>("Zoo/Street")->Pay, 5);
}

// Losing one component can cost another: Night's guard finds no Charge and is dropped, which
// leaves the Chief's guard without its own. The template Post lacks a Charge too but draws no
// warning, as the scene supplies it.
TEST_F(TemplateTest, AComponentWithoutWhatItNeedsIsNotUsedNorAreThoseThatNeedIt) {
    Assets::AddFile("Zoo/Post.json", R"({"Components": ["Guard"]})");
    Assets::AddFile("Scenes/Gate.json", R"({"Objects": [
        {"Name": "Chief", "Components": [{"$type": "Guard", "Charge": "@/Night"}, "Keeper"]},
        {"Name": "Night", "Components": [{"$type": "NightGuard", "Charge": "@/Nobody"}]},
        {"Template": "Zoo/Post", "Components": [{"$type": "Guard", "Charge": "@/Hut"}]}, {"Template": "Zoo/Hut"}]})");
    World.ExpectWarning(R"(Gate.json:3: unknown object "/Nobody")");
    World.ExpectWarning(R"(Gate.json:3: the NightGuard of "Night" is not used: it needs "Charge")");
    World.ExpectWarning(R"(Gate.json:2: the Guard of "Chief" is not used: it needs "Charge")");

    ASSERT_TRUE(Scenes::LoadNow("Gate"));
    World.RunFrames(2);

    // Post names Hut, which comes later in the file, so references are looked up after the objects
    // have been made.
    EXPECT_THAT(Scenes::FindComponents<Guard>(),
                testing::ElementsAre(Scenes::FindObject("/Post")->GetComponent<Guard>()));
    // Only the guard is dropped; the Keeper on the same object still wakes.
    EXPECT_TRUE(Scenes::FindObject("/Chief")->GetComponent<Keeper>()->HasWoken());
}

// Cage exists but cannot be parsed, so those who name it are told just that. Suggesting another
// name would send the reader after the wrong fault.
TEST_F(TemplateTest, AFileThatDoesNotParseIsNotTakenForAMisspeltName) {
    Assets::AddFile("Zoo/Cage.json", R"({"Name": "Cage" "Active": true})");
    Assets::AddFile("Zoo/Shed.json",
                    R"({"Template": "Zoo/Cage", "Components": [{"$type": "Keeper", "Ward": "@Zoo/Cage"}]})");
    World.ExpectWarning("Cage.json:1: Missing a comma");
    World.ExpectWarning(R"(Shed.json:1: the template "Zoo/Cage" cannot be read)");
    World.ExpectWarning(R"(Shed.json:1: the asset "Zoo/Cage" cannot be read)");

    EXPECT_TRUE(Assets::LoadAny("Zoo/Shed"));
    EXPECT_EQ(World.CountLogged("did you mean"), 0);
}

// The file holds itself as a child, which must be cut off rather than followed.
TEST_F(TemplateTest, FaultsLeaveTheRestStanding) {
    Assets::AddFile("Zoo/Shed.json", R"({"Layer": "Enemi", "Postion": [1, 0, 0],
        "Components": [{"$type": "Keper"}, {"$type": "Keeper", "Partner": "@/Shed/Dor", "Post": "@../..", "Rank": 3},
                       {"$type": "Keeper", "Partner": "@/Door"}],
        "Children": [{"Name": "Door"}, {"Template": "Zoo/Shed"}, {"Template": "Zoo/Hat"}, {"Template": "Zoo/Crab"}]})");
    for (const char* warning : {
             R"(Shed.json:1: unknown layer "Enemi", did you mean "Enemy"?)",
             R"(Shed.json:1: unknown member "Postion" of an object, did you mean "Position"?)",
             R"(Shed.json:2: unknown type "Keper", did you mean "Keeper"?)",
             R"(Shed.json:2: unknown object "/Shed/Dor", did you mean "/Shed/Door"?)",
             R"(Shed.json:2: unknown object "../..")",
             R"(Shed.json:3: "/Door" has no Keeper)",
             R"(Shed.json:4: the template "Zoo/Shed" holds itself)",
             R"(Shed.json:4: unknown template "Zoo/Hat", did you mean "Zoo/Hut"?)",
             R"(Shed.json:4: "Zoo/Crab" is no template)",
         }) {
        World.ExpectWarning(warning);
    }

    // The misspelt "Keper" is skipped, so the first Keeper is the one with Rank 3. Instantiating a
    // component copies its object and gives back the matching component.
    EXPECT_EQ(Instantiate(*Assets::Load<Keeper>("Zoo/Shed")).Rank, 3);
}

}  // namespace
}  // namespace Veskar::Sample
