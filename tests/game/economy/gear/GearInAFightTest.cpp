// The shipped hero, in what he wears, before a row of dummies.

#include "engine/assets/Template.h"
#include "game/combat/hero/Player.h"
#include "game/combat/hero/VariableDamageReceiver.h"
#include "game/combat/weapons/ActorWeaponsController.h"
#include "game/common/actors/TargetContainerData.h"
#include "game/common/utils/ServicesData.h"
#include "tests/game/economy/gear/GearWorld.h"
#include "tests/support/game/Dummy.h"
#include "tests/support/game/FixedView.h"
#include "tests/support/game/PoolsOnDemand.h"

namespace Veskar::Mirel::Game {
namespace {

using enum GearQualityType;

constexpr float k_dummyHealth = 100'000;

struct Fight : GearWorld {
    /// With the gear that the account holds, as after a restart.
    Player& StartHero() {
        StartGear();
        Assets::Require<ServicesData>(ServicesData::ResourcePath).PoolingService = Pools;
        Player& hero = Instantiate(Assets::Require<Player>(Player::TemplatePath));
        hero.Setup();
        hero.Initialise(View);
        hero.Kickstart();
        return hero;
    }

    /// What each dummy of the row has lost when the primary weapon's first shot has passed.
    std::vector<float> FirstShot() {
        std::vector<DamageReceiver*> row;
        for (int place = 0; place < 10; ++place) row.push_back(&AddDummy({0, 0.9f, 4 + place * 1.1f}));
        auto& weapons = StartHero().GetActorWeaponsController();
        weapons.SetPrimaryWeapon(*HeroData.GetEquippedPrimaryWeapon());
        EXPECT_TRUE(RunUntil([&] { return Pools->CountInUse() > 0; }));
        weapons.SetEnabled(false);
        Run(2);

        std::vector<float> losses;
        for (const DamageReceiver* dummy : row)
            if (dummy->Health() < k_dummyHealth) losses.push_back(k_dummyHealth - dummy->Health());
        return losses;
    }

    /// How many shots a weapon has out after its first volley.
    int FirstVolleyOf(const std::string& weapon) {
        AddDummy({0, 0.9f, 10});
        StartHero().GetActorWeaponsController().AddSecondaryWeapon(
            Assets::Require<WeaponData>("Data/Weapons/" + weapon));
        EXPECT_TRUE(RunUntil([&] { return Pools->CountInUse() > 0; }));
        Run(0.3);
        return Pools->CountInUse();
    }

    DamageReceiver& AddDummy(Vector3 position) {
        const Dummy dummy(Assets::Require<TargetContainerData>(TargetContainerData::ResourcePath), position);
        dummy.Mark.Tag = TargetTag::RegularEnemy;
        dummy.Receiver.SetMaxHealth(k_dummyHealth);
        return dummy.Receiver;
    }

    FixedView View{{40, 10, 40}};
    std::shared_ptr<PoolsOnDemand> Pools = std::make_shared<PoolsOnDemand>(View);
};

TEST(GearInAFight, TheWornWeaponFiresWithItsBonusAndItsEffects) {
    struct Case {
        const char* Id;
        GearQualityType Quality;
        int Level;
        std::size_t Hits;
        float Damage;
    };
    for (const Case& it : {Case{"repeater", Grey, 1, 1, 2 * (10 + 1)},
                           {"repeater", Blue, 5, 2, 2 * (10 + 6 + 4)},
                           {"harpoon", Grey, 1, 6, 5 * (10 + 1)},
                           {"harpoon", Blue, 5, 8, 5 * (10 + 6 + 4) * 1.15f}}) {
        SCOPED_TRACE(Format("{0} {1}", it.Id, it.Quality));
        Fight fight;
        fight.Wear(it.Id, it.Quality, it.Level);
        EXPECT_THAT(fight.FirstShot(),
                    testing::AllOf(testing::SizeIs(it.Hits), testing::Each(testing::FloatNear(it.Damage, 0.1f))));
    }
}

TEST(GearInAFight, ACoatLetsTheHeroTakeMoreAndMendsHim) {
    Fight fight;
    fight.Wear("oilskin", Purple, 11);
    auto& hero = fight.StartHero().GetDamageReceiver();
    const float full = (100 + 100 + 10 * 10) * 1.17f;
    EXPECT_NEAR(hero.Health(), full, 0.01);

    hero.Receive(200, nullptr, {});
    fight.Run(10.5);
    EXPECT_NEAR(hero.Health(), full - 200 + 10 * 0.002f * full, 0.1);
}

TEST(GearInAFight, BeltsAddShotsToTheWeaponsOfSkills) {
    struct Case {
        const char* Belt;
        const char* Weapon;
        int Shots;
    };
    for (const Case& it :
         {Case{"knife_belt", "Blades", 3}, {"knife_belt", "Breakers", 5}, {"powder_belt", "Bouncer", 1}}) {
        for (const GearQualityType quality : {Green, Purple}) {
            Fight fight;
            fight.Wear(it.Belt, quality);
            EXPECT_EQ(fight.FirstVolleyOf(it.Weapon), it.Shots + (quality == Purple)) << it.Weapon;
        }
    }
}

}  // namespace
}  // namespace Veskar::Mirel::Game
