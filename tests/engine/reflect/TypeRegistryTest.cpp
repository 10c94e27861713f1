/*
 * Checks how TypeRegistry names classes, finds them by full or shortened names and explains a
 * failed search. The fixture registers two classes called Body in different namespaces, along with
 * a nested class and a template, so that most lookups hang on which base is asked for and how much
 * of the name is given.
 */
#include "engine/base/Casts.h"
#include "engine/reflect/TypeRegistry.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Sample {

struct IPart {
    virtual ~IPart() = default;
};

struct IHeavy : IPart {
    virtual int Mass() const = 0;
};

struct Painted {
    virtual ~Painted() = default;
    int Coats = 2;
};

namespace Weapons {
// Painted comes first and is no IPart, so the IPart within this object need not lie at its start
// and creation has to convert the pointer properly.
struct Body : Painted, IHeavy {
    int Mass() const override { return 3; }
};
}  // namespace Weapons

namespace Enemies {
struct Body : IPart {
    struct Shell : IPart {
        // Sets a full name with a plus sign before the nested class; it is still found as
        // "Body.Shell" below.
        static void Describe(RulesOf<Shell>& rules) { rules.FullName("Veskar.Sample.Enemies.Body+Shell"); }
    };
};
}  // namespace Enemies

template <class T>
struct Crate : IPart {};

namespace {

struct TypeRegistryTest : testing::Test {
    TypeRegistryTest() {
        Types.Add<IHeavy>();
        Types.Add<Weapons::Body>();
        Types.Add<Enemies::Body>();
        // Added a second time on purpose: "Enemies.Body" must not become ambiguous through it.
        Types.Add<Enemies::Body>();
        Types.Add<Enemies::Body::Shell>();
        Types.Add<Crate<Painted>>();
    }

    TypeRegistry Types;
};

TEST_F(TypeRegistryTest, NamesComeFromTheCode) {
    EXPECT_EQ(TypeOf<Weapons::Body>().FullName, "Veskar.Sample.Weapons.Body");
    EXPECT_EQ(TypeOf<Enemies::Body::Shell>().Name, "Shell");
    EXPECT_TRUE(IsExactly<Crate<Painted>>(Types.Create<IPart>("Crate<Painted>")));
}

TEST_F(TypeRegistryTest, ANameIsLookedForAmongTheClassesThatFit) {
    // Two classes are called Body, but only the one in Weapons is an IHeavy, so the short name is
    // enough here.
    EXPECT_EQ(Types.Create<IHeavy>("Body")->Mass(), 3);
    EXPECT_TRUE(IsExactly<Enemies::Body>(Types.Create<IPart>("Enemies.Body")));
    EXPECT_TRUE(IsExactly<Weapons::Body>(Types.Create<IPart>("Veskar.Sample.Weapons.Body")));
    EXPECT_TRUE(Types.Create<IPart>("Body.Shell"));
    // The count includes IHeavy itself beside Weapons::Body.
    EXPECT_EQ(Types.AllDerivedFrom(typeid(IHeavy)).size(), 2u);

    // As an IPart "Body" fits two classes, "mies.Body" starts in the middle of a word, IHeavy is
    // abstract and Painted is no IPart.
    for (const char* name : {"Body", "mies.Body", "IHeavy", "Painted", "", "."}) {
        EXPECT_FALSE(Types.Create<IPart>(name)) << name;
    }
}

TEST_F(TypeRegistryTest, TellsWhyANameIsNoGood) {
    EXPECT_EQ(Types.WhyNotFound("Shlel", typeid(IPart)), "unknown type \"Shlel\", did you mean \"Shell\"?");
    EXPECT_EQ(Types.WhyNotFound("Turret", typeid(IPart)), "unknown type \"Turret\"");
    // A name that is known but does not fit the wanted base gets its own message instead of
    // "unknown type".
    EXPECT_EQ(Types.WhyNotFound("Shell", typeid(IHeavy)), "the type \"Shell\" cannot be made as IHeavy");
    EXPECT_THAT(Types.WhyNotFound("Body", typeid(IPart)),
                testing::HasSubstr("Enemies.Body or Veskar.Sample.Weapons.Body"));
}

}  // namespace
}  // namespace Veskar::Sample
