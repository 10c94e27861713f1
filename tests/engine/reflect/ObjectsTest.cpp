/*
 * Checks copying, comparing and setting objects through their listed members, and the names of
 * enum values. The types above the tests gather the awkward cases: several bases, a virtual one, a
 * template base, owning pointers, an optional, containers and a private member. MakeWeapon fills
 * them alike on each call, so two fresh weapons should compare equal and one change should tell
 * them apart.
 */
#include <set>
#include <unordered_map>

#include "engine/base/Casts.h"
#include "engine/base/Global.h"
#include "engine/reflect/Enums.h"
#include "engine/reflect/Objects.h"
#include "engine/reflect/TypeRegistry.h"
#include "tests/support/TestWorld.h"

namespace Veskar {
namespace {

// Declared out of order and with a negative value, so that the list sorted by value differs from
// the order of declaration.
enum class Element : std::int8_t { Fire = 2, Void = -1, Ice = 0 };
ORVANE_ENUM(Element, Fire, Void, Ice)

struct IEffect {
    virtual ~IEffect() = default;
};

struct Timed {
    virtual ~Timed() = default;
    float Seconds = 1;
    ORVANE_MEMBERS(Timed, (), Seconds)
};

template <class Amount, int Rank>
struct Strong {
    Amount Strength{};
    ORVANE_MEMBERS(Strong, (), Strength)
};

// IEffect is a virtual base, and C++ allows no static_cast from such a base down to the class, so
// this type tests the casts as well.
struct Burn : Timed, Strong<int, 1>, virtual IEffect {
    // The inner brackets keep the comma in Strong<int, 1> from splitting the macro's argument.
    ORVANE_MEMBERS(Burn, (Timed, Strong<int, 1>))
};

// Lists nothing itself, yet the members listed by Burn and its bases must survive a copy.
struct SlowBurn : Burn {};

class Weapon {
public:
    std::vector<std::unique_ptr<IEffect>> Effects;
    std::shared_ptr<Timed> Reload;
    std::optional<Vector3> Muzzle;
    std::unordered_map<Element, std::vector<bool>> Marks;
    std::set<std::string> Tags;
    std::array<float, 2> Spread{};
    // Left out of the list below, so copies, comparisons and access by name pass it over.
    int ShotsFired = 0;

    int Level() const { return _level; }

private:
    int _level = 1;
    // The private _level is listed as well and is reached by the name "Level".
    ORVANE_MEMBERS(Weapon, (), Effects, Reload, Muzzle, Marks, Tags, Spread, _level)
};

Weapon MakeWeapon() {
    auto burn = std::make_unique<SlowBurn>();
    burn->Strength = 7;
    burn->Seconds = 3;

    Weapon weapon;
    weapon.Effects.push_back(std::move(burn));
    // An empty pointer among the effects must be copied and compared like any other entry.
    weapon.Effects.push_back(nullptr);
    weapon.Reload = std::make_shared<Timed>();
    weapon.Muzzle = Vector3{1, 2, 3};
    weapon.Marks = {{Element::Fire, {true, false}}, {Element::Ice, {}}};
    weapon.Tags = {"loud"};
    // NaN differs from itself under ==, so the weapons compare equal only if DeepEquals treats two
    // NaNs as the same.
    weapon.Spread = {0.5f, std::numeric_limits<float>::quiet_NaN()};
    return weapon;
}

TEST(Objects, ACopyHasItsOwnOfAllThatIsListed) {
    TestWorld world;
    // The effect is held as an IEffect, so its real class has to be registered before it can be
    // copied.
    Global<TypeRegistry>().Add<SlowBurn>();
    Weapon original = MakeWeapon();
    original.ShotsFired = 9;

    const Weapon copy = DeepCopy(original);

    ASSERT_TRUE(IsExactly<SlowBurn>(copy.Effects.at(0)));
    EXPECT_NE(copy.Effects[0], original.Effects[0]);
    EXPECT_EQ(As<Burn>(copy.Effects[0])->Strength, 7);
    EXPECT_EQ(As<Burn>(copy.Effects[0])->Seconds, 3);
    EXPECT_NE(copy.Reload, original.Reload);
    EXPECT_EQ(copy.Marks, original.Marks);
    EXPECT_EQ(copy.ShotsFired, 0);
    // Equal even though ShotsFired is 9 in one and 0 in the other.
    EXPECT_TRUE(DeepEquals(copy, original));
}

TEST(Objects, EveryListedDifferenceIsSeenAndCopiedOver) {
    TestWorld world;
    Global<TypeRegistry>().Add<SlowBurn>();
    Global<TypeRegistry>().Add<Burn>();
    // Each entry makes one change. The second keeps all values and swaps only the class, from
    // SlowBurn to Burn; the one for Element::Void merely adds an empty entry, as operator[] does
    // on a missing key.
    void (*const changes[])(Weapon&) = {
        [](Weapon& it) { As<Burn>(it.Effects[0])->Strength = 8; },
        [](Weapon& it) { it.Effects[0] = std::make_unique<Burn>(*As<Burn>(it.Effects[0])); },
        [](Weapon& it) { it.Effects.pop_back(); },
        [](Weapon& it) { it.Reload = nullptr; },
        [](Weapon& it) { it.Muzzle.reset(); },
        [](Weapon& it) { it.Marks[Element::Fire][1] = true; },
        [](Weapon& it) { it.Marks[Element::Void]; },
        [](Weapon& it) { it.Tags = {"soft"}; },
        [](Weapon& it) { it.Spread[1] = 0; },
    };
    for (const auto& change : changes) {
        // Puts the index of the change into the failure message, since the lambdas have no names.
        SCOPED_TRACE(&change - changes);
        Weapon changed = MakeWeapon(), other = MakeWeapon();
        change(changed);
        EXPECT_FALSE(DeepEquals(changed, other));
        CopyMembers(other, changed);
        EXPECT_TRUE(DeepEquals(changed, other));
    }
}

TEST(Objects, AnUnregisteredClassIsNeverCutDownToItsBase) {
    TestWorld world;
    const Burn burn;
    // Burn is not added here, so Clone must throw rather than return a plain Timed without the
    // strength.
    EXPECT_THROW(Clone<Timed>(burn), InvalidOperationError);
}

TEST(Objects, MembersAreReachedByName) {
    TestWorld world;
    Weapon weapon = MakeWeapon();

    EXPECT_TRUE(SetMember(weapon, "Level", 4));
    // A path leads on through a shared pointer, and below through an optional, to the member
    // inside.
    EXPECT_TRUE(SetMember(weapon, "Reload.Seconds", 2.5f));
    EXPECT_TRUE(SetMember(weapon, "Muzzle.z", 9.f));
    EXPECT_FALSE(SetMember(weapon, "Muzzle.w", 9.f));
    // The type has to fit exactly: a float is refused for an int, and the 4 set above stays.
    EXPECT_FALSE(SetMember(weapon, "Level", 4.f));
    EXPECT_FALSE(SetMember(weapon, "ShotsFired", 4));

    EXPECT_EQ(weapon.Level(), 4);
    EXPECT_EQ(weapon.Reload->Seconds, 2.5f);
    EXPECT_EQ(weapon.Muzzle->z, 9);
}

TEST(Enums, HaveNamesBothWaysAndAListInValueOrder) {
    EXPECT_EQ(EnumName(Element::Void), "Void");
    // A value without a name is given as its number.
    EXPECT_EQ(EnumName(Element{5}), "5");
    EXPECT_EQ(ParseEnum<Element>("fire"), Element::Fire);
    EXPECT_EQ(ParseEnum<Element>("Water"), std::nullopt);
    EXPECT_THAT(EnumValues<Element>(), testing::ElementsAre(Element::Void, Element::Ice, Element::Fire));
}

}  // namespace
}  // namespace Veskar
