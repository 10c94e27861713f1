/*
 * Plays the shipped skills in simulated fights and holds them to what their cards promise. Tables
 * list, per weapon, the card texts and the measured values that should follow; a fight is watched
 * before and after each gift, and ExpectKept compares the two. Further tests check the skill
 * files' references to each other, passive bonuses, pools, chests and allocations. Since the
 * numbers come from the real assets, rebalancing a skill means changing its row here too.
 */
#include <set>

#include "engine/scene/Scenes.h"
#include "game/arena/skills/SkillConditions.h"
#include "game/arena/timeline/PoolingConfig.h"
#include "game/arena/timeline/data/ArenaData.h"
#include "game/arena/troopers/TrooperData.h"
#include "game/combat/feedback/DamageIndicatorData.h"
#include "game/combat/pickups/PickupProviders.h"
#include "game/combat/setup/PoolPlan.h"
#include "game/economy/gear/GearPieceData.h"
#include "tests/game/arena/skills/SkillFight.h"
#include "tests/support/Allocations.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr float k_earlyCrabHealth = 40;  // so that shots both kill and fail to
constexpr float k_lateCrabHealth = 150;  // against the base damage, by the time of an evolution
// The Foghorn's first card cuts its cooldown by 20% to 6.4 seconds, so it starts at 8. Blasts 8
// seconds apart span 16, and 17 seconds leave room for three.
constexpr double k_threeHornBlasts = 17;

// Names a measurement by pointer to member and gives the value it should reach, not the change.
// "Pierce +2" is therefore written as 3 hits.
struct Promise {
    double Sightings::*What;
    double Becomes;
};

struct Card {
    std::string Text;
    std::vector<Promise> Promises;
};

struct Ladder {
    std::string Weapon;
    std::vector<Card> Cards;

    // Supplies the name of the test case through PrintToStringParamName, so the weapon's name must
    // be unique and made of letters, digits or underscores.
    friend void PrintTo(const Ladder& ladder, std::ostream* out) { *out << ladder.Weapon; }
};

constexpr auto k_hit = &Sightings::HardestHit, k_rate = &Sightings::Rate, k_inTheAir = &Sightings::InTheAir,
               k_released = &Sightings::Released, k_hits = &Sightings::MostHits, k_reach = &Sightings::Reach,
               k_turn = &Sightings::Turn, k_patch = &Sightings::Patch;

// clang-format off
const Ladder k_ladders[] = {
    {"Repeater",   {{"Side shots +3",               {{k_released, 3}}},
                    {"Pierce +2",                   {{k_hits, 3}}},
                    {"Kills explode",               {{k_patch, 3.2}}},
                    {"Damage +50%",                 {{k_hit, 30}}}}},
    {"Harpoon",    {{"Pierce +4",                   {{k_hits, 10}}},
                    {"Fire rate +40%",              {{k_rate, 0.7 * 1.4}}},
                    {"Damage +120%",                {{k_hit, 110}}},
                    {"Fire rate +80%\nSplinters +8", {{k_rate, 0.7 * 2.2}, {k_released, 16}}}}},
    {"Blades",     {{"Blades +1",                   {{k_inTheAir, 4}}},
                    {"Damage +60%",                 {{k_hit, 12.8}}},
                    {"Blades +2",                   {{k_inTheAir, 6}}},
                    {"Radius +20%\nSpeed +40%",     {{k_reach, 2.6 * 1.2}, {k_turn, 280}}}}},
    {"Breakers",   {{"Waves +2",                    {{k_inTheAir, 7}}},
                    {"Damage +80%",                 {{k_hit, 18}}},
                    {"Cooldown -25%",               {{k_rate, 7 / 3.}}},
                    {"Waves +3\nReach +3 m",        {{k_inTheAir, 10}, {k_reach, 10}}}}},
    {"LampOil",    {{"Fires +1",                    {{k_rate, 2 / 2.5}}},
                    {"Size +25%",                   {{k_patch, 1.8 * 1.25}}},
                    {"Fires +1",                    {{k_rate, 3 / 2.5}}},
                    {"Damage +80%",                 {{k_hit, 15.3}}}}},
    {"GlassFloat", {{"Floats +1",                   {{k_rate, 2 / 5.}}},
                    {"Damage +60%",                 {{k_hit, 16}}},
                    {"Floats +1",                   {{k_rate, 3 / 5.}}},
                    {"Shock size +40%\nHits +10",   {{k_patch, 4.9 * 1.4}, {k_hits, 25}}}}},
    {"SignalBuoy", {{"Damage +50%",                 {{k_hit, 18}}},
                    {"Sparks +1",                   {{k_released, 2}}},
                    {"Cooldown -30%",               {{k_rate, 1 / 2.8}}},
                    {"Buoys +1",                    {{k_rate, 2 / 2.8}}}}},
    {"Foghorn",    {{"Cooldown -20%",               {{k_rate, 1 / 6.4}}},
                    {"Damage +80%",                 {{k_hit, 18}}},
                    {"Cooldown -20%",               {{k_rate, 1 / 4.8}}},
                    {"Damage +120%",                {{k_hit, 30}}}}},
};
// clang-format on

/// A weapon holds its fire for a moment after each kill, so rates come out a little low.
constexpr double k_tolerance = 0.12;

// Asks for two things: the old value lies clearly below the promise, and the new one lies close to
// it. For the Repeater's 30 damage, the hit before must be under 26.4 and the hit after between
// 26.4 and 33.6. Without the first check, a card that does nothing could pass. An empty list
// checks nothing, as with EelStorm.
void ExpectKept(const std::vector<Promise>& promises, const Sightings& before, const Sightings& after) {
    for (const auto& [what, becomes] : promises) {
        EXPECT_LT(before.*what, becomes * (1 - k_tolerance));
        EXPECT_NEAR(after.*what, becomes, becomes * k_tolerance);
    }
}

struct Stars : testing::TestWithParam<Ladder> {};

TEST_P(Stars, DoWhatTheirCardsSay) {
    const auto& [weapon, cards] = GetParam();
    SkillFight fight(k_earlyCrabHealth);
    // The first star comes with the weapon itself and has no card, so four cards mean five stars.
    // A mismatch stops the test before the loop asks for a star that does not exist.
    ASSERT_EQ(fight.Skill(weapon).GetMaxStarsLevel(), std::ssize(cards) + 1);
    fight.Give(weapon);
    const Sightings first = fight.Watch(k_threeHornBlasts);

    Sightings before = first;
    for (const Card& card : cards) {
        SCOPED_TRACE(card.Text);
        // Read before the star is given: the description at the present level tells what the next
        // star will bring.
        EXPECT_EQ(fight.Skill(weapon).GetDescription(*fight.Skills->StarLevelOf(weapon)), card.Text);
        fight.Give(weapon);
        const Sightings after = fight.Watch(k_threeHornBlasts);
        // The exchange hands over the previous measurement and keeps the new one for the next
        // card, so each card is compared with the star just below it.
        ExpectKept(card.Promises, std::exchange(before, after), after);
    }
    // Measures the ladder as a whole, since a card may keep its own promise and still add little
    // damage.
    EXPECT_GT(before.Damage, 1.5 * first.Damage);
}

INSTANTIATE_TEST_SUITE_P(ShippedSkills, Stars, testing::ValuesIn(k_ladders), testing::PrintToStringParamName());

// Promises here too are the values to reach with the evolution, measured against the weapon at
// five stars. PartnerStars is the level the partner skill is given before the evolution is
// expected on offer.
struct Evolving {
    std::string Evolution, Weapon, Partner;
    int PartnerStars;
    std::vector<Promise> Promises;

    friend void PrintTo(const Evolving& row, std::ostream* out) { *out << row.Evolution; }
};

const Evolving k_evolutions[] = {
    {"Hailstorm", "Repeater", "QuickHands", 1, {{k_rate, 6}}},
    {"Maelstrom", "Blades", "WideWick", 1, {{k_inTheAir, 8}, {k_hit, 25.6}}},
    {"SeaOfFire", "LampOil", "SlowMatch", 1, {{k_inTheAir, 6}}},
    {"EelStorm", "SignalBuoy", "OldChart", 1, {}},
    {"SpringTide", "Breakers", "Foghorn", 3, {{k_released, 12}}},
};

struct Evolutions : testing::TestWithParam<Evolving> {};

TEST_P(Evolutions, AboutDoubleTheDamage) {
    const Evolving& row = GetParam();
    SkillFight fight(k_lateCrabHealth);
    fight.Give(row.Weapon, 5);
    fight.Give(row.Partner, row.PartnerStars);
    // Proves that weapon and partner open up the evolution in play; Give alone would not show
    // that.
    ASSERT_THAT(fight.Offerable(10), testing::Contains(row.Evolution));

    const Sightings before = fight.Watch(60);
    fight.Give(row.Evolution);
    const Sightings after = fight.Watch(60);

    // The evolution has to take the weapon's place, not join it, or the damage below would be the
    // sum of both.
    EXPECT_THAT(fight.Carried(), testing::ElementsAre(row.Evolution));
    // Accepts a factor from 1.5 to 2.7. The wide band and the 60 seconds of watching allow for the
    // random arrival of crabs.
    EXPECT_NEAR(after.Damage / before.Damage, 2.1, 0.6);
    ExpectKept(row.Promises, before, after);
}

INSTANTIATE_TEST_SUITE_P(ShippedSkills, Evolutions, testing::ValuesIn(k_evolutions), testing::PrintToStringParamName());

// Tells the file in which a line was forgotten.
TEST(ShippedSkills, AreOnTheListAndNameTheEvolutionsThatNeedThem) {
    SkillWorld world;
    // Goes by the files in the folder and not by the list, as a skill missing from the list could
    // not be found through it.
    for (const SkillData* skill : Assets::LoadAll<SkillData>("Data/Skills")) {
        EXPECT_TRUE(std::ranges::count(world.Config.Skills, skill))
            << "assets/" << world.Config.Path() << ".json lacks " << skill->Id();
        if (!As<EvolutionSkillData>(skill)) continue;
        // The link between an evolution and a skill it needs is written down twice: as a condition
        // in the evolution and in the needed skill's own list. This takes the first and looks for
        // the second. Conditions of other kinds are passed over.
        for (const auto& condition : skill->Conditions) {
            const auto* unlocked = As<UnlockedSkillCondition>(condition);
            if (!unlocked) continue;
            const SkillData& needed = *unlocked->RequiredSkill;
            EXPECT_TRUE(std::ranges::count(needed.EvolutionSkill, skill))
                << "assets/" << needed.Path() << ".json lacks " << skill->Id();
        }
    }
}

TEST(ShippedSkills, PassivesStrengthenTheWeapons) {
    // Passives are given three stars, and each row holds the weapon's one-star value times the
    // bonus. QuickHands raises the Harpoon's rate by 36%, but for the Foghorn it shortens the 8
    // second cooldown by 24%, to 6.08.
    const std::tuple<std::string, std::string, Promise> rows[] = {
        {"DryPowder", "Repeater", {k_hit, 20 * 1.45}},       {"QuickHands", "Harpoon", {k_rate, 0.7 * 1.36}},
        {"QuickHands", "Foghorn", {k_rate, 1 / 6.08}},       {"WideWick", "LampOil", {k_patch, 1.8 * 1.45}},
        {"SlowMatch", "SignalBuoy", {k_reach, 10.5 * 1.75}}, {"SlowMatch", "Blades", {k_turn, 200 * 1.3}},
    };
    for (const auto& [passive, weapon, promise] : rows) {
        SCOPED_TRACE(passive + " and " + weapon);
        SkillFight fight(k_lateCrabHealth);
        fight.Give(weapon);
        // Nine seconds is just enough for two Foghorn blasts 8 seconds apart, and a rate needs
        // two.
        const Sightings before = fight.Watch(9);
        fight.Give(passive, 3);
        ExpectKept({promise}, before, fight.Watch(9));
    }
}

TEST(ShippedSkills, PassivesStrengthenHeroAndCrew) {
    SkillWorld world;
    const PlayerData& hero = world.Hero.GetPlayerData();
    const auto& burner = Assets::Require<TrooperData>("Data/Squads/Burner");
    // Called before the skills are given, so that their bonuses land on an initialised value.
    burner.Damage.Initialise();
    for (const char* id : {"HotSoup", "SeaLegs", "OldChart", "BosunsWhistle"}) world.Give(id, 3);

    EXPECT_FLOAT_EQ(hero.MaxHealth.GetValue(), 145);
    EXPECT_FLOAT_EQ(hero.HealthRegen.GetValue(), 0.009f);
    EXPECT_FLOAT_EQ(hero.MovementSpeed.GetTotalModifier(), 1.24f);
    EXPECT_FLOAT_EQ(hero.CollectRadius.GetTotalModifier(), 1.75f);
    EXPECT_FLOAT_EQ(hero.ExperienceMultiplier.GetValue(), 1.36f);
    EXPECT_FLOAT_EQ(hero.GoldMultiplier.GetValue(), 1.3f);
    EXPECT_FLOAT_EQ(burner.Damage.GetValue(), 20.5f);
    // Bonuses are summed and not multiplied: 1 + 0.45 + 0.75 is 2.2, whereas 1.45 * 1.75 would be
    // about 2.54.
    EXPECT_FLOAT_EQ(burner.MaxHealth.GetTotalModifier(), 1 + 0.45f + 0.75f);  // the soup is for all hands
}

TEST(ShippedSkills, EveryWeaponThatCanBeWornArmsTheHero) {
    SkillWorld world;
    for (const GearPieceData* piece : Assets::LoadAll<GearPieceData>("Data/Gear/Pieces")) {
        // Gear without a weapon is passed over, as it has nothing to arm the hero with.
        if (!piece->WeaponData) continue;
        world.Skills->SetPrimaryWeaponSkill(piece->WeaponData);
        // Stops here if no weapon was set, because the next line dereferences it.
        ASSERT_TRUE(world.Arms.GetPrimary());
        EXPECT_EQ(world.Arms.GetPrimary()->Data(), piece->WeaponData);
    }
    // A floor on the result, since a loop that found no weapon pieces would otherwise pass without
    // a check.
    EXPECT_THAT(world.Carried(), testing::SizeIs(testing::Ge(2u)));
}

TEST(ShippedSkills, HaveTheirPoolsInEveryArenaAndSoHasWhateverCanBeWorn) {
    SkillFight fight(k_earlyCrabHealth);
    DamageIndicatorData numbers;
    // Built from the arena's own data and the weapons on the skill list, apart from the pools that
    // the fight made for itself.
    const PoolingConfig pools(Assets::Require<ArenaData>("Data/Arena/SeaFloor"),
                              Assets::Require<GlobalPoolBehaviourConfig>(GlobalPoolBehaviourConfig::ResourcePath),
                              numbers, fight.Config.GetWeapons());

    std::set<const IProjectileData*> fired;
    // Inactive projectiles are included because the pooled ones that are not in flight matter as
    // well.
    for (const Projectile* shot : Scenes::FindComponents<Projectile>(Include::Inactive)) fired.insert(&shot->Data());
    // More kinds of shot than weapons means that the set also holds shots which weapons release,
    // such as splinters. It has to be checked before the gear's weapons are added, as they could
    // make up the number.
    EXPECT_GT(fired.size(), fight.Config.GetWeapons().size());
    for (const GearPieceData* piece : Assets::LoadAll<GearPieceData>("Data/Gear/Pieces"))
        if (piece->WeaponData) fired.insert(piece->WeaponData);
    // The cast only matches the key type of the container; the data is looked up and not changed.
    for (const IProjectileData* shot : fired)
        EXPECT_TRUE(pools.Behaviours.contains(const_cast<IProjectileData*>(shot)));
}

TEST(ShippedSkills, ChestsTellOfTheirStarsWhenTheHeroPicksThemUp) {
    SkillWorld world;
    Services::TimeScaleService timeScale;
    const auto plan = std::make_shared<PoolPlan>();
    std::vector<DropData*> chests;
    // Each chest goes into the plan and into the list, so that the loop below spawns the very data
    // that has a pool.
    for (const std::string name : {"DittyBox", "SeaChest", "KingsHoard"})
        plan->AddDrop(*chests.emplace_back(&Assets::Require<DropData>("Data/Drops/" + name)));
    // The plan has to be complete and the pools created before anything is spawned from them.
    world.Pools->Set(plan, world.Combat.Items(), timeScale);
    world.Pools->CreateAllPools();
    world.Hero.Kickstart(world.Skills);
    std::vector<int> stars;
    SkillChestCollectableProvider::OnSkillChestCollect().Subscribe(
        [&](const Drops::Data::SkillLotteryData& chest) { stars.push_back(chest.SkillAmount); });

    for (DropData* chest : chests) {
        world.Combat.GetDropSpawner().Spawn(chest, {2, 0, 0});
        // Two seconds let the hero collect one chest before the next appears, which keeps the
        // stars in the order of the names.
        world.Run(2);
    }

    EXPECT_THAT(stars, testing::ElementsAre(1, 3, 5));
}

TEST(ShippedSkills, AllocateNothingPerShotOrHit) {
    if (!k_countsAllocations) GTEST_SKIP();
    // With 1500 health few crabs die, so the time goes into shots and hits.
    SkillFight fight(10 * k_lateCrabHealth);
    for (const Ladder& ladder : k_ladders) fight.Give(ladder.Weapon, 5);
    // A pool or a list that reaches a new high mark does allocate, ever more rarely.
    const auto comesToRest = [&] {
        // One stretch of 17 seconds without a single allocation is enough, and ten are tried.
        // Fight is used and not Watch, whose bookkeeping could allocate by itself.
        for (int tries = 0; tries < 10; ++tries) {
            const long before = AllocationsSoFar();
            fight.Fight(k_threeHornBlasts);
            if (AllocationsSoFar() == before) return true;
        }
        return false;
    };

    EXPECT_TRUE(comesToRest());
    // The evolutions release shots of their own, so the pools have to settle a second time. They
    // are given outside the counted stretches.
    for (const Evolving& row : k_evolutions) fight.Give(row.Evolution);
    EXPECT_TRUE(comesToRest());
}

}  // namespace
}  // namespace Veskar::Mirel::Game
