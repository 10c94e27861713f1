#include "engine/assets/Template.h"
#include "engine/base/Errors.h"
#include "engine/base/Global.h"
#include "game/combat/weapons/WeaponBuilder.h"
#include "game/combat/weapons/WeaponController.h"
#include "tests/game/combat/weapons/FiringRange.h"
#include "tests/support/game/SilentAudio.h"

namespace Veskar::Mirel::Game {
namespace {

using testing::ElementsAre;

const std::string k_aimed = R"("Direction": {"$type": "ForwardData", "Target": {"$type": "NearestTargetData"}},
    "Behaviour": {"$type": "ContinuousData", "FireRate": 10, "MagCapacity": 100})";

struct Arming : testing::Test, FiringRange {
    using FiringRange::Run;
};

TEST_F(Arming, AVolleyIsBuiltShotByShotAndReportedOnce) {
    SilentAudio audio;
    Arms.Initialise(nullptr, {Pools, View, &audio});
    WeaponController& weapon = Arms.AddSecondaryWeapon(
        Design(R"("Behaviour": {"$type": "InstantData", "Capacity": 2}, "ShootSfx": "@Audio/Shot")"));
    std::vector<std::string> news;
    weapon.Builder().OnProjectileBuilt.Subscribe([&] { news.push_back("built"); });
    weapon.OnWillFire.Subscribe([&] { news.push_back("will"); });
    weapon.OnFired.Subscribe([&] { news.push_back("fired"); });
    weapon.OnNotFired.Subscribe([&] { news.push_back("not"); });
    AddDummy({0, 0, 5});
    RunSteps(2);

    EXPECT_THAT(news, ElementsAre("built", "will", "built", "fired", "not"));
    EXPECT_EQ(audio.Heard.size(), 1u);
    EXPECT_FALSE(weapon.IsTargetFocused());
    EXPECT_FALSE(weapon.GetTarget());
}

TEST_F(Arming, LimitersHoldFireAndStopTheClock) {
    WeaponController& weapon = Arms.AddSecondaryWeapon(Design(k_aimed + R"(, "Limiters": [
        {"$type": "RangeLimitData", "Range": 10}, {"$type": "FacingLimitData", "Tolerance": 0.5, "Space": "Left"}])"));
    int shots = 0;
    weapon.OnFired.Subscribe([&] { ++shots; });
    weapon.Reset();
    LetFindersLook();
    EXPECT_EQ(weapon.GetTimeToShoot(), 0.1f) << "there is nobody to fire at";

    Target& dummy = AddDummy({50, 0, 0});
    LetFindersLook();
    const auto firesAt = [&](Vector3 position) {
        dummy.GetTransform().SetPosition(position);
        dummy.RefreshPosition();
        shots = 0;
        Run(0.5);
        return shots > 0;
    };
    EXPECT_TRUE(firesAt({-9.9f, 0, 0}));
    EXPECT_FALSE(firesAt({-10.1f, 0, 0}));
    EXPECT_TRUE(firesAt({-3, 0, 5}));
    EXPECT_FALSE(firesAt({-2.8f, 0, 5}));
    EXPECT_FALSE(firesAt({0, 5, 0}));
    EXPECT_EQ(weapon.GetTarget(), Vector3(0, 5, 0));

    Targets.Remove(dummy);
    EXPECT_FALSE(firesAt({-5, 0, 0}));
}

TEST_F(Arming, SkillsReachOnlyTheWeaponsTheyMean) {
    WeaponData& spinner = Design("", "ULT_Spinner");
    Arms.AddSecondaryWeapon(spinner);
    Arms.AddSecondaryWeapon(Design());
    RunSteps(3);
    EXPECT_EQ(Pools.CountInUse(), 2);

    Global<SkillSignals>().OnWeaponUpgraded.Raise(&spinner);
    RunSteps(3);
    EXPECT_EQ(Pools.CountInUse(), 3);

    Global<SkillSignals>().OnUltimateSpinnerUpdate.Raise();
    EXPECT_EQ(Pools.CountInUse(), 1);
}

TEST_F(Arming, ANewVolleyTakesThePlaceOfAnOrbitAndOtherShotsFlyOn) {
    const std::string volley = R"("Behaviour": {"$type": "InstantData", "Capacity": 3})";
    WeaponData& blades =
        Design(volley + R"(, "Direction": {"$type": "OrbitData", "Step": 9, "Radius": 2})", "ULT_Spinner");
    WeaponData& darts = Design(volley);
    for (WeaponData* data : {&blades, &darts}) Arms.AddSecondaryWeapon(*data);
    const auto countShots = [&] {
        RunSteps(2);
        return Pools.CountInUse();
    };
    EXPECT_EQ(countShots(), 3 + 3);

    for (WeaponData* data : {&blades, &darts}) dynamic_cast<Weapon::InstantData&>(*data->Behaviour).Capacity = 4;
    EXPECT_EQ(countShots(), 4 + 3 + 4);

    Global<SkillSignals>().OnWeaponUpgraded.Raise(&blades);
    EXPECT_EQ(countShots(), 4 + 7);
    Global<SkillSignals>().OnWeaponUpgraded.Raise(&darts);
    EXPECT_EQ(countShots(), 4 + 7 + 4);
    Global<SkillSignals>().OnUltimateSpinnerUpdate.Raise();
    EXPECT_EQ(countShots(), 4 + 11);
}

TEST_F(Arming, AWeaponEndsItsOwnFlightsAndNotThoseOfWhoHasItsShotsNow) {
    WeaponData& data = Design(R"("Durability": {"Durability": [{"$type": "LifetimeData", "Duration": 0.5}]})");
    WeaponController& first = Arms.AddSecondaryWeapon(data);
    Run(1);
    Arms.AddSecondaryWeapon(data);
    RunSteps();
    ASSERT_EQ(Pools.CountBuilt(), 1);

    first.RemoveAllTrackedProjectiles();
    EXPECT_EQ(Pools.CountInUse(), 1);
    Arms.Clear();
    EXPECT_EQ(Pools.CountInUse(), 0);
}

TEST_F(Arming, ObserversLearnOfEveryPrimaryWeapon) {
    struct Observer : Referable, IObserver<PrimaryWeaponChangedParams> {
        void OnNext(const PrimaryWeaponChangedParams& change) override {
            const auto nameOf = [](Ref<WeaponController> weapon) { return weapon ? weapon->Name() : "-"; };
            Heard.push_back(nameOf(change.OldWeapon) + nameOf(change.NewWeapon));
        }
        std::vector<std::string> Heard;
    } early, late;

    auto subscription = Arms.Subscribe(early);
    Arms.SetPrimaryWeapon(Design(R"("Name": "A")"));
    WeaponController& secondary = Arms.AddSecondaryWeapon(Design(R"("Name": "S")"));
    Arms.SetPrimaryWeapon(Design(R"("Name": "B")"));
    Arms.Subscribe(late);
    subscription.Dispose();
    Arms.SetPrimaryWeapon(Design(R"("Name": "C")"));
    RunSteps();

    EXPECT_THAT(early.Heard, ElementsAre("--", "-A", "AB"));
    EXPECT_THAT(late.Heard, ElementsAre("AB", "BC"));
    EXPECT_THAT(Arms.GetSecondary(), ElementsAre(&secondary));
    EXPECT_EQ(Pools.CountInUse(), 4) << "earlier primary weapons fire on";
}

TEST_F(Arming, ARemovedWeaponTakesItsShotsAndItsModelAlong) {
    SceneObject& holder = Actor.AddChild("Holder");
    SceneObject& muzzle = holder.AddChild("MuzzleFlash");
    Arms.Initialise(&holder.GetTransform(), {Pools, View});
    WeaponData& rifle = *Assets::Load<WeaponData>("Data/Weapons/Rifle");
    WeaponData& other = Design(k_aimed);
    Arms.SetPrimaryWeapon(rifle);
    Arms.AddSecondaryWeapon(other);
    EXPECT_NE(holder.FindChild("Rifle/Model"), nullptr);
    EXPECT_NE(muzzle.FindChild("0_vfx_MuzzleFlash"), nullptr);
    Run(5);

    Arms.RemoveWeapon(&Design());
    EXPECT_GT(Pools.CountInUse(), 30);
    Arms.RemoveWeapon(&other);
    EXPECT_EQ(Pools.CountInUse(), 0);

    Arms.SetPrimaryWeapon(other);
    EXPECT_EQ(muzzle.ChildCount(), 0);
    Arms.Dispose();
    RunSteps(10);
    EXPECT_EQ(holder.ChildCount(), 1);
    EXPECT_EQ(Arms.GetPrimary(), nullptr);
    EXPECT_EQ(Pools.CountInUse(), 0);
}

TEST_F(Arming, AnIncompleteWeaponIsReportedAndLeavesNothingBehind) {
    for (const char* lack :
         {"Durability", "MoveType", "Spawn", "Damage", "Behaviour", "Direction", "Limiter with index: 1"})
        ExpectError(lack + std::string(" not set on weapon: Stick"));
    Assets::AddFile("Stick.json", R"({"$type": "WeaponData", "Limiters": [{"$type": "RangeLimitData"}, null]})");

    EXPECT_EQ(Assets::Load<WeaponData>("Stick"), nullptr);

    EXPECT_THROW(Arms.SetPrimaryWeapon(Assets::Make<WeaponData>()), ArgumentOutOfRangeError);
    EXPECT_EQ(Arms.GetPrimary(), nullptr);
    EXPECT_EQ(Actor.ChildCount(), 0);
    EXPECT_TRUE(Design(R"("Direction": {"$type": "OrbitData"}, "Limiters": [null])").Limiters.empty());
}

TEST_F(Arming, AWeaponThatFailsIsNamedOnceAndSilencesNoOther) {
    WeaponData& broken = Design(k_aimed, "Broken");
    broken.Spawn.reset();
    Arms.AddSecondaryWeapon(broken);
    Arms.AddSecondaryWeapon(Design());
    WeaponData& unbuildable = Design("", "Unbuildable");
    unbuildable.Behaviour.reset();
    Arms.AddListedWeapon({&unbuildable});
    Run(1);

    EXPECT_EQ(Pools.CountInUse(), 1);
    for (const char* failure :
         {"Weapon Broken fails: No spawn mode", "Weapon Unbuildable fails: No firing behaviour"}) {
        ExpectError(failure);
        EXPECT_EQ(CountLogged(failure), 1);
    }
}

TEST_F(Arming, TheFirstVolleyFindsItsTarget) {
    AddDummy({5, 0, 0});
    for (const char* members : {R"("Direction": {"$type": "ForwardData", "Target": {"$type": "NearestTargetData"}})",
                                R"("Direction": {"$type": "StationaryData"}, "Spawn": {"$type": "RandomSpawnData"})"}) {
        Ref<Projectile> shot;
        WeaponController& weapon = Arms.AddSecondaryWeapon(Design(members + std::string(R"(, "Speed": 10)")));
        weapon.Builder().OnProjectileBuilt.Subscribe([&](Projectile& built) { shot = built; });
        Run(0.5);
        ASSERT_TRUE(shot) << members;
        EXPECT_LT(Distance(shot->GetTransform().Position(), {5, 0, 0}), 0.5f) << members;
    }
}

TEST_F(Arming, OnlyOneAuthoredSlotMayBePrimary) {
    ExpectError("Two weapons can't be primary at the same time");
    Assets::AddFile("Duellist.json", R"({"Name": "Duellist", "Components": [{"$type": "ActorWeaponsController",
        "WeaponSlots": [{"IsPrimary": true}, {}, {"IsPrimary": true}]}]})");
    auto* arms = Assets::Load<Template>("Duellist")->Instantiate().GetComponent<ActorWeaponsController>();

    arms->Initialise(nullptr, {Pools, View});
    arms->Initialise(nullptr, {Pools, View});
    EXPECT_EQ(CountLogged("Two weapons"), 1);
}

}  // namespace
}  // namespace Veskar::Mirel::Game
