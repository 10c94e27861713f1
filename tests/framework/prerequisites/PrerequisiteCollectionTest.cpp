/*
 * Tests a collection of conditions in three respects: how it is evaluated, how it is read from and
 * written to JSON, and how it is loaded as part of an asset. The fixture registers the condition
 * types, because entries are made from the type names in the JSON. Most tests read a collection
 * and then put it to use with a small package of a level and an arena.
 */
#include "engine/assets/Assets.h"
#include "engine/json/Json.h"
#include "engine/reflect/Objects.h"
#include "framework/prerequisites/PackagePrerequisites.h"
#include "framework/prerequisites/PrerequisiteCollection.h"
#include "framework/prerequisites/PrerequisitePackage.h"
#include "framework/prerequisites/PrerequisiteTypes.h"
#include "framework/prerequisites/Types.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Framework::Prerequisites {
namespace {

/// Never registered.
struct Answer : IPrerequisite {
    // Gives a fixed answer and counts the questions, so that a test can tell where an evaluation
    // stopped.
    explicit Answer(bool isYes) : IsYes(isYes) {}
    bool IsMet(const PrerequisitePackage*) override {
        ++TimesAsked;
        return IsYes;
    }

    bool IsYes;
    int TimesAsked = 0;
};

// An asset with a collection as a member, which takes the conditions through asset loading instead
// of plain JSON.
struct Unlock : Asset {
    PrerequisiteCollection Needs;
    ORVANE_MEMBERS(Unlock, (Asset), Needs)
};

struct PrerequisiteCollectionTest : testing::Test {
    static PrerequisiteCollection Read(std::string_view json) { return FromJson<PrerequisiteCollection>(json).value(); }
    static bool Admits(const PrerequisiteCollection& conditions, int level, const char* arena) {
        const PrerequisitePackage package{{"level", level}, {"arena", arena}};
        return conditions.CheckPrerequisites(&package);
    }

    TestWorld world{{.Registrations = {RegisterTypes, [](TypeRegistry& types) { types.Add<Unlock>(); }}}};
};

TEST_F(PrerequisiteCollectionTest, AsksNoFurtherThanItMust) {
    const auto yes = std::make_shared<Answer>(true), no = std::make_shared<Answer>(false);
    ORPrerequisite any;
    // Empty lists differ: with no conditions an ORPrerequisite is not met, while the collection
    // itself, which wants all of them, is.
    EXPECT_FALSE(any.IsMet());
    EXPECT_TRUE(any.Prerequisites.CheckPrerequisites());

    // The null entry is passed over. The collection stops at the first no, so yes is not asked.
    // The OR then asks no a second time and stops at yes. Had it gone on, the last entry, which is
    // the same object, would have raised the count to 3.
    any.Prerequisites = {{nullptr, no, yes, no}};
    EXPECT_FALSE(any.Prerequisites.CheckPrerequisites());
    EXPECT_EQ(yes->TimesAsked, 0);
    EXPECT_TRUE(any.IsMet());
    EXPECT_EQ(no->TimesAsked, 2);
}

TEST_F(PrerequisiteCollectionTest, NestedConditionsSurviveJson) {
    // The bare 5 and the unknown member "Note" do no harm. Types may be given by full or short
    // name, and comparisons by number or name: 6 is GreaterEqual.
    const PrerequisiteCollection conditions = Read(R"([5, {"Note": {"a": 1}, "Type": "ORPrerequisite", "Data": {
        "Prerequisites": [
            {"Type": "Veskar.Game.Prerequisites.PackageIntComparisonPrerequisite",
             "Data": {"PackageKey": "level", "Comparison": 6, "Target": 5, "ProgressWeight": 9}},
            {"Type": "PackageStringCheckPrerequisite",
             "Data": {"PackageKey": "arena", "Comparison": "Contains", "Target": "Bog"}}]}}])");
    EXPECT_TRUE(Admits(conditions, 5, "Hill"));
    EXPECT_TRUE(Admits(conditions, 4, "DeepBog"));
    EXPECT_FALSE(Admits(conditions, 4, "Hill"));

    // The hyphenated naming leaves the members of conditions as they are. Types are written with
    // their full names, and the weight of 9 comes back as 1.0.
    const std::string json = ToJson(conditions, {.Names = Naming::Hyphenated});
    EXPECT_THAT(json,
                testing::HasSubstr(
                    R"({"Type":"Veskar.Game.Prerequisites.PackageIntComparisonPrerequisite, Framework.Prerequisites, )"
                    R"(Version=0.0.0.0, Culture=neutral, PublicKeyToken=null","Data":{"Target":5,"PackageKey":"level",)"
                    R"("Comparison":6,"ComparisonBaseValue":0,"ProgressWeight":1.0}})"));
    EXPECT_THAT(json, testing::HasSubstr(R"({"Target":"Bog","PackageKey":"arena","Comparison":"Contains"})"));
    EXPECT_TRUE(DeepEquals(Read(json), conditions));
}

TEST_F(PrerequisiteCollectionTest, MakesNothingButRegisteredConditions) {
    // In turn: a type that is not registered, one that is registered but is no condition, a
    // foreign type, a partly qualified name, Data ahead of Type, and a value of the wrong kind.
    for (const char* entry : {
             R"({"Type": "Answer", "Data": {}})",
             R"({"Type": "Unlock", "Data": {}})",
             R"({"Type": "Orvane.Camera, Engine", "Data": {}})",
             R"({"Type": "Prerequisites.ORPrerequisite", "Data": {}})",
             R"({"Data": {}, "Type": "ORPrerequisite"})",
             R"({"Type": "PackageIntComparisonPrerequisite", "Data": {"Target": "high"}})",
         }) {
        EXPECT_THROW(Read(Format("[{0}]", entry)), JsonMismatchError) << entry;
    }

    TypeRegistry types;
    RegisterTypes(types);
    // RegisterTypes has already added this type, and a second registration is refused.
    EXPECT_THROW(PrerequisiteTypes::Register<ORPrerequisite>(types), ArgumentError);
}

TEST_F(PrerequisiteCollectionTest, LeavesOutWhatCannotBeWritten) {
    // An entry without Data is read as null but keeps its place. With a null list inside its Data
    // it still becomes a condition.
    PrerequisiteCollection conditions = Read(R"([{"Type": "ORPrerequisite"},
        {"Type": "ORPrerequisite", "Data": {"Prerequisites": null}}])");
    EXPECT_EQ(conditions.Prerequisites.at(0), nullptr);
    conditions.Prerequisites.push_back(std::make_shared<Answer>(true));

    world.ExpectError("Answer is not registered");
    // Of the three entries, the null and the unregistered Answer are lost on the way, which leaves
    // the ORPrerequisite.
    EXPECT_EQ(Read(ToJson(conditions)).Prerequisites.size(), 1u);
}

TEST_F(PrerequisiteCollectionTest, IsAuthoredInEitherForm) {
    // An asset may give the members next to "$type" or in the Type and Data form, even mixed in
    // one list. The unknown type on the third line costs a warning that names file and line, and
    // the conditions around it still count.
    Assets::AddFile("Test/Shop.json", R"({"$type": "Unlock", "Needs": [
        {"$type": "PackageIntComparisonPrerequisite", "PackageKey": "level", "Comparison": "Greater", "Target": 2},
        {"Type": "Unheard", "Data": {}},
        {"Type": "PackageStringCheckPrerequisite", "Data": {"PackageKey": "arena", "Target": "Bog"}}]})");
    world.ExpectWarning("Shop.json:3");
    const PrerequisiteCollection& needs = Assets::Load<Unlock>("Test/Shop")->Needs;
    EXPECT_TRUE(Admits(needs, 3, "Bog"));
    EXPECT_FALSE(Admits(needs, 2, "Bog"));
    EXPECT_FALSE(Admits(needs, 3, "Hill"));
}

}  // namespace
}  // namespace Veskar::Framework::Prerequisites
