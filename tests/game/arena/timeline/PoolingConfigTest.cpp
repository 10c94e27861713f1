#include "game/arena/ground/ArenaTypeData.h"
#include "game/arena/timeline/PoolingConfig.h"
#include "game/combat/feedback/DamageIndicatorData.h"
#include "tests/support/arena/TestArena.h"

namespace Veskar::Mirel::Game::GameplaySequencing {
namespace {

using testing::ElementsAre;

/// Each pool as "name/start size", which tells its kind: 1 shots, 2 effects, 3 enemies, 4 drops, 5 experience,
/// 6 objectives, 7 numbers, 8 actions.
std::vector<std::string> PoolsOf(const ArenaData& arena) {
    GlobalPoolBehaviourConfig config;
    config.OptionalVFXPoolBehaviour.StartSize = 2;
    config.EnemyPoolBehaviour = {{{.StartSize = 3}, TargetTag::RegularEnemy}, {{}, TargetTag::RegularEnemy}};
    config.DropsPoolBehaviour.StartSize = 4;
    config.ExperiencePoolBehaviour.StartSize = 5;
    config.ObjectivePoolBehaviour.StartSize = 6;
    config.DamageTextPoolBehaviour.StartSize = 7;
    config.ActionsPoolBehaviour.StartSize = 8;

    DamageIndicatorData numbers;
    const PoolingConfig pooling(arena, config, numbers);
    std::vector<std::string> pools;
    for (const auto& [data, behaviour] : pooling.BehaviourDictionary())
        pools.push_back(Format("{0}/{1}", Mirel::Services::Pooling::NameOf(data), behaviour.StartSize));
    return pools;
}

TEST(PoolingConfig, FindsAllThatAnArenaNeedsInOrderAndTheFirstKindDecides) {
    TestArena arena;
    Assets::AddFile("Box.json", R"({ "$type": "BreakableDropData",
                                     "Drops": [{ "CollectData": "@Data/Drops/ExperienceLarge" }] })");
    Assets::AddFile("Goal.json", R"({ "$type": "ObjectiveData", "Drops": [{ "Drop": "@Data/Drops/Gems" }] })");
    Assets::AddFile("Gun.json", R"({ "$type": "TurretData" })");
    const ArenaData& data = arena.Define(R"(
        "Weapons": ["@Data/Weapons/Carrier", "@Data/Weapons/Rifle"],
        "Troopers": [
            { "$type": "TrooperData", "Weapons": [{ "WeaponData": "@Data/Weapons/Flare" }] },
            { "$type": "TrooperData", "HasWeapons": true,
              "Weapons": [{ "WeaponData": "@Data/Weapons/Rifle" }, { "WeaponData": "@Data/Weapons/Blades" }] }],
        "Enemies": [{ "Enemy": "@Data/Enemy/Runner", "Drops": [
            { "Drop": "@Data/Drops/ExperienceSmall" }, { "Drop": "@Data/Drops/ExperienceLarge" },
            { "Drop": "@Data/Drops/Gold" }] }],
        "Objectives": ["@Goal"],
        "DropSequence": { "$type": "DropSequenceData", "Drops": ["@Box"],
                          "Actions": { "m_items": [{ "Item": {} }, { "Item": { "Action": "@Gun" } }] } })");

    EXPECT_THAT(PoolsOf(data), ElementsAre("Carrier/1", "ProjectileData/1", "Rifle/1", "Blades/1", "EnemyHit/2",
                                           "CrabDeath/2", "Runner/3", "Box/4", "ExperienceLarge/4", "Gold/4", "Gems/4",
                                           "ExperienceSmall/5", "Goal/6", "TextIndicatorData/7", "Gun/8"));
}

TEST(PoolingConfig, FindsWhatOnlyAnotherThingBrings) {
    TestArena arena;
    const auto leadsTo = [&](const std::string& members) { return PoolsOf(arena.Define(members)); };
    Assets::AddFile("Gunner.json",
                    R"({ "$type": "EnemyData", "Template": "Data/Enemy/Shooter", "Tag": "RegularEnemy" })");
    Assets::AddFile("Box.json",
                    R"({ "$type": "BreakableDropData", "Drops": [{ "CollectData": "@Data/Drops/Gold" }] })");
    Assets::AddFile("Quarry.json", R"({ "$type": "QuarryData", "DropData": { "Drops": ["@Box"] } })");
    Assets::AddFile("Gun.json", R"({ "$type": "TurretData", "Weapon": "@Data/Weapons/Rifle" })");
    Assets::AddFile("Slots.json", R"({
        "Name": "Slots", "Components": [{ "$type": "Chunk" }, { "$type": "ActionSlot" }], "Children": [
            { "Name": "Rock", "Components": [{ "$type": "ActionSlot", "IsRandom": false, "Action": "@Quarry" }] },
            { "Name": "Gun", "Components": [{ "$type": "ActionSlot", "IsRandom": false, "Action": "@Gun" }] }] })");
    Assets::AddFile("Vines.json", R"({ "$type": "VinesFlameData" })");
    Assets::AddFile("Duel.json", R"({ "$type": "ObjectiveData", "PrefabPath": "Slots",
        "EntitiesData": [{ "$type": "UnitMiniBossData", "Guid": "King", "Boss": "@Gunner" }] })");
    const std::string offer =
        R"("Enemies": [], "DropSequence": { "$type": "DropSequenceData",
                                            "Actions": { "m_items": [{ "Item": { "Action": "@Vines" } }] } },)";
    const auto fromSlots = testing::IsSupersetOf({"Quarry/8", "Gun/8", "Rifle/1", "Box/4", "Gold/4", "Vines/8"});

    EXPECT_THAT(leadsTo(R"("Enemies": [{ "Enemy": "@Gunner", "Drops": [{ "Drop": "@Box" }] }])"),
                testing::IsSupersetOf({"Gunner/3", "EnemyShot/1", "Box/4", "Gold/4"}));
    EXPECT_THAT(leadsTo(offer + R"("ArenaType": { "$type": "ConfinedArenaTypeData",
                                    "ChunkData": { "$type": "SingleChunkControllerData", "Chunk": "@Slots" } })"),
                fromSlots);
    EXPECT_THAT(leadsTo(offer + R"("Objectives": ["@Duel"])"), fromSlots);
    EXPECT_THAT(
        leadsTo(R"("Enemies": [], "Objectives": ["@Duel"])"),
        testing::AllOf(testing::IsSupersetOf({"Gunner/3", "EnemyShot/1"}), testing::Not(testing::Contains("Gun/8"))));
}

TEST(PoolingConfig, ReportsWhatIsMissingAndGoesOn) {
    TestArena arena;
    const ArenaData& data = arena.Define(R"(
        "DropSequence": null, "Weapons": [null, "@Data/Weapons/Rifle"], "Objectives": [null],
        "Enemies": [{}, { "Enemy": "@Data/Enemy/Elite", "Drops": [{}, { "Drop": "@Data/Drops/Gold" }] }])");
    for (const char* message :
         {"Weapon at index: 0 is null for", "No pool behaviour found for EliteEnemy",
          "There is no drop sequence for arena : Arena1", "is null for Enemies, in arena: Arena1",
          "Element at index: 0 is null for Elite", "is null for Objectives", "is null for objectives"})
        arena.ExpectError(message);

    EXPECT_THAT(PoolsOf(data), ElementsAre("Rifle/1", "Gold/4", "TextIndicatorData/7"));
}

}  // namespace
}  // namespace Veskar::Mirel::Game::GameplaySequencing
