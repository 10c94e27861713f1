/*
 * Checks how stats work out their value from a base, the modifiers that reach them by tag, and
 * their limits. Modifiers are held by one shared system, which stats ask through their tags, so a
 * change there shows in stats that were made earlier. The tests build stats both in code and from
 * JSON, and the last one looks at a value that was read before its settings changed.
 */
#include "engine/assets/Assets.h"
#include "engine/json/Json.h"
#include "engine/reflect/TypeRegistry.h"
#include "game/common/stats/Stat.h"
#include "game/common/stats/Types.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Mirel::Game::Stats {
namespace {

StatValue Amount(float value) {
    return {StatValue::Mode::BaseValue, value};
}
StatValue Share(float value) {
    return {StatValue::Mode::NormalizedPercent, value};
}

TEST(Stat, SumsAmountsBeforeSharesOverAllTagsThatReachIt) {
    TestWorld world;
    SingleTag &rifle = Assets::Make<SingleTag>("Rifle"), &damage = Assets::Make<SingleTag>("Damage");
    auto& weapons = Assets::Make<GroupTag>("Weapons");
    const Stat stat(10, {&weapons}, {&rifle, &damage});
    auto& system = StatModifierSystem::GetInstance();
    // Reading the value now means that the reads below must notice modifiers added after a first
    // answer.
    EXPECT_EQ(stat.GetValue(), 10);

    const std::vector<StatModifier> modifiers = {{Amount(5), {}, {&damage, &rifle}},
                                                 {Share(0.2f), {&weapons}},
                                                 {Share(0.2f), {}, {&rifle, &damage}},
                                                 {Amount(100), {}, {&damage}},
                                                 {Amount(100) * 1, {&weapons}}};
    system.ModifyStat(modifiers);
    // (10 + 5) x (1 + 0.2 + 0.2) = 21: amounts come first and shares are summed, not multiplied
    // with each other. Single tags match in either order but as a full set, so the 100 for damage
    // alone does not count.
    EXPECT_FLOAT_EQ(stat.GetValue(), 21);
    EXPECT_FLOAT_EQ(stat.GetTotalModifier(), 2.1f);

    system.RemoveStatModification(modifiers[0]);
    // Without the amount of 5 the shares apply to the base alone: 10 x 1.4 = 14.
    EXPECT_FLOAT_EQ(stat.GetValue(), 14);
    system.ClearAllStatModifiers();
    EXPECT_EQ(stat.GetValue(), 10);
}

struct Cannon : Asset {
    Stat Rate, Range;
    CoreStat Power;
    std::unique_ptr<IStatValue> Damage;
    StatModifier Upgrade;
    ORVANE_MEMBERS(Cannon, (Asset), Rate, Range, Power, Damage, Upgrade)
};

TEST(Stat, IsAuthoredAsANumberWithLimitsOrAsAShareOfAVariable) {
    TestWorld world({.Registrations = {RegisterStatsTypes, [](TypeRegistry& types) { types.Add<Cannon>(); }}});
    Assets::AddFile("All.json", R"({"$type": "GroupTag"})");
    Assets::AddFile("Power.json", R"({"$type": "StatVariable", "GroupTags": ["@All"]})");
    Assets::AddFile("Cannon.json", R"({"$type": "Cannon", "Rate": 2,
        "Range": {"DefaultValue": 8, "HasLimits": true, "Max": 12, "GroupTags": ["@All"]},
        "Power": {"DefaultValue": 20, "StatVariable": "@Power"},
        "Damage": {"$type": "AggregatedStat", "StatVariable": "@Power", "NormalisedPercent": 1.5},
        "Upgrade": {"Value": {"Mode": "NormalizedPercent", "PercentMultiplier": 1}, "GroupTags": ["@All"]}})");
    const Cannon& cannon = *Assets::Load<Cannon>("Cannon");

    // Lets the stat feed its variable, from which Damage then takes its share.
    cannon.Power.Initialise();
    StatModifierSystem::GetInstance().ModifyStat(cannon.Upgrade);

    // The upgrade adds 100% to what carries the tag All. Rate has no tags and stays at 2; Range
    // would be 16 but stops at its limit of 12; Power becomes 40, and Damage is 1.5 times that,
    // 60.
    EXPECT_EQ(cannon.Rate.GetValue(), 2);
    EXPECT_EQ(cannon.Range.GetValue(), 12);
    EXPECT_EQ(cannon.Damage->GetValue(), 60);
}

TEST(StatModifier, TextsShowTheValueAndSkipThoseWithout) {
    const std::vector<StatModifier> modifiers = {{.Value = Share(0.1f), .ModifierText = "+{0} speed"},
                                                 {.ModifierText = "secret", .IgnoreModifierText = true},
                                                 {.Value = Amount(2.5f), .ModifierText = "+{0} m"}};
    // A share is shown as a percentage and an amount as it is; the ignored text leaves no empty
    // line behind.
    EXPECT_EQ(StatExtensions::ToDisplayString(modifiers), "+10% speed\n+2.5 m");
}

TEST(Stat, ForgetsItsValueWhenSettingsAreReadOverIt) {
    TestWorld world({.Registrations = {RegisterStatsTypes}});
    Cannon cannon;
    // This first read matters: it gives the stat a value to remember, which reading the settings
    // has to throw away.
    ASSERT_EQ(cannon.Rate.GetValue(), 0);

    PopulateFromJson(R"({"Rate": 3})", cannon);

    EXPECT_EQ(cannon.Rate.GetValue(), 3);
}

}  // namespace
}  // namespace Veskar::Mirel::Game::Stats
