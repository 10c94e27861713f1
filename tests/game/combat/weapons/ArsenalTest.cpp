#include "game/common/utils/ChildTransform.h"
#include "tests/game/combat/weapons/FiringRange.h"

namespace Veskar::Mirel::Game {
namespace {

std::vector<std::string> PathsOfWeapons() {
    FiringRange range;
    std::vector<std::string> paths;
    for (const WeaponData* weapon : Assets::LoadAll<WeaponData>("Data/Weapons")) paths.push_back(weapon->Path());
    return paths;
}

TEST(Arsenal, EveryWeaponHurtsAndGetsAllItsShotsBack) {
    const std::vector<std::string> paths = PathsOfWeapons();
    ASSERT_GE(paths.size(), 8u);

    for (const std::string& path : paths) {
        SCOPED_TRACE(path);
        FiringRange range;
        Assets::Load<Stats::StatVariable>("Data/Stats/PlayerBaseDamage")->Initialize(10);
        range.Actor.AddChild("Body").AddComponent<ChildTransform>();
        WeaponData& weapon = *Assets::Load<WeaponData>(path);

        const bool isOurs = weapon.TargetLayer.Contains(Layers::Find("Enemy"));
        std::vector<DamageReceiver*> dummies;
        for (const float z : {2.6f, 4.f, 5.5f})
            for (const float x : {0.f, 1.5f, -1.5f})
                dummies.push_back(range.AddDummy({x, 0, z}, TargetTag::RegularEnemy, isOurs ? "Enemy" : "Player")
                                      .GetComponent<DamageReceiver>());
        range.Arms.SetPrimaryWeapon(weapon);
        range.Run(10);
        EXPECT_TRUE(std::ranges::any_of(dummies, [](auto* it) { return it->Health() < FiringRange::DummyHealth; }));

        // Only what circles its holder stays out until the weapon goes.
        range.Arms.SetEnabled(false);
        if (dynamic_cast<Weapon::OrbitData*>(weapon.Direction.get())) range.Arms.Dispose();
        range.Run(10);
        EXPECT_EQ(range.Pools.CountInUse(), 0);
    }
}

}  // namespace
}  // namespace Veskar::Mirel::Game
