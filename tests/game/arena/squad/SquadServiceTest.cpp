/*
 * Calls troopers through the squad service and checks how they land, who is sent, how many places
 * are taken, what the health bar shows and which times are reported. The first Call or Land begins
 * the run if a test has not done so, so whatever the service should start with is changed before
 * it. Simulated time then passes, and the tests read the service itself or the toasts, sounds and
 * telemetry that the fixture has gathered.
 */
#include "engine/physics/Collider.h"
#include "engine/ui/Picture.h"
#include "game/combat/hero/HealthBars.h"
#include "tests/game/arena/squad/SquadWorld.h"

namespace Veskar::Mirel::Game::Squads {
namespace {

using testing::ElementsAre;
using testing::FloatNear;
using testing::IsEmpty;
using TheSquad = SquadWorld;

TEST_F(TheSquad, ATrooperLandsWithABlastAndFightsOnlyThen) {
    TrooperController& burner = Call("Burner");
    // One stands just inside three units and the other just outside, on opposite sides, so their
    // health at the end shows where the blast stops.
    const DamageReceiver& near = AddEnemy(PlaceOf(burner) + Vector3{2.99f, 0, 0});
    const DamageReceiver& far = AddEnemy(PlaceOf(burner) + Vector3{-3.01f, 0, 0});
    EXPECT_THAT(ShownToasts, ElementsAre("Burner on deck!"));
    EXPECT_THAT(Audio.Heard, ElementsAre("CrewAboard"));

    // The landing falls between 1.3 and 1.4 seconds after the call. Until then his weapons, his
    // health, his bar, his place among the targets and his collider are all off.
    RunSeconds(1.3f);
    EXPECT_FALSE(Fights(burner));
    EXPECT_FALSE(burner.GetComponent<Collider>()->IsInPlay());
    RunSeconds(0.1f);
    EXPECT_TRUE(Fights(burner));
    EXPECT_TRUE(burner.GetComponent<Collider>()->IsInPlay());

    // Climbing out of a turret is no second landing.
    burner.SetVisible(false);
    RunSeconds(1);
    burner.SetVisible(true);
    RunSeconds(2);
    // Troopers carry no weapons here, so the loss of 60 from 1,000 is the landing alone. A second
    // blast on coming back into view would leave less than 940.
    EXPECT_EQ(near.Health(), 940);
    EXPECT_EQ(far.Health(), 1000);
}

TEST_F(TheSquad, OneWhoSetsToWorkWhileHeLandsStaysOutOfTheFight) {
    TrooperController& worker = Call("Burner");
    TrooperController& quitter = Call("Shotgunner");
    // Both are switched in the air, in opposite directions. Switching on must not bring the
    // landing forward, and the landing must not switch on the one who was switched off meanwhile.
    worker.SetEnabled(false);
    quitter.SetEnabled(true);
    EXPECT_FALSE(Fights(quitter));
    RunSeconds(2);
    EXPECT_FALSE(Fights(worker));
    EXPECT_TRUE(Fights(quitter));
}

TEST_F(TheSquad, AKindWithoutASlotSendsAnotherAndAFullSquadTakesNobody) {
    Call("Medic");
    // Call returns the newest trooper whatever his kind, so this is the data of the one sent in
    // the second medic's stead.
    const TrooperData& other = Call("Medic").GetTrooperData();
    EXPECT_NE(&other, &Kind("Medic"));
    EXPECT_THAT(ShownToasts, ElementsAre("Medic on deck!", other.ToastDataSpawn->ToastText));
    EXPECT_THAT(Selected, ElementsAre("Medic", other.DisplayName));

    // Two are in the squad already, so three of these calls fill it to five and the other nine
    // change nothing.
    for (int call = 0; call < 12; ++call) Crew->SpawnRandomTrooper();
    EXPECT_EQ(Crew->GetCurrentSquadCount(), 5);
    // With room for 20, the twelve calls would make 17 if capacity were the sole limit. The count
    // stops at nine, and there is no space left although the capacity is far from reached.
    Crew->SetTroopersCapacity(20);
    for (int call = 0; call < 12; ++call) Crew->SpawnTrooper("Fragger");
    EXPECT_EQ(Crew->GetCurrentSquadCount(), 9);
    EXPECT_FALSE(Crew->IsThereSpace());
}

TEST_F(TheSquad, AFailedBuildCostsNoPlace) {
    Begin();
    TrooperData& medic = Kind("Medic");
    const std::string figure = medic.PrefabPath;
    // None of these paths yields a trooper, but they fail in different ways: the last is a drop by
    // its path, not a figure of the squad.
    for (const char* path : {"", "Prefabs/Nobody", "Prefabs/Drops/Crate"}) {
        medic.PrefabPath = path;
        Crew->SpawnTrooper(medic);
    }
    ExpectWarning("Prefab path for trooper is null");
    ExpectWarning("Nothing spawned for path: Prefabs/");

    // With the figure restored, the build gets as far as the abilities, where his default one is
    // now null. This failure is thrown to the caller instead of being logged.
    medic.PrefabPath = figure;
    medic.HasAbilities = true;
    medic.Abilities.at(medic.DefaultAbilitiesIndex.at(0)) = nullptr;
    EXPECT_THROW(Crew->SpawnTrooper(medic), ArgumentOutOfRangeError);
    // After two steps no half-built trooper may be left in the scene, and no toast or sound may
    // have announced him.
    RunSteps(2);
    EXPECT_THAT(Scenes::FindComponents<TrooperController>(), IsEmpty());
    EXPECT_EQ(Crew->GetCurrentSquadCount(), 0);
    EXPECT_THAT(ShownToasts, IsEmpty());
    EXPECT_THAT(Audio.Heard, IsEmpty());

    // Had a failed attempt kept the medic's slot, another kind would be sent here, as happens with
    // a second medic.
    medic.HasAbilities = false;
    EXPECT_EQ(&Call("Medic").GetTrooperData(), &medic);
}

TEST_F(TheSquad, OneWhoseWeaponIsMissingComesWithoutIt) {
    Begin();
    Kind("Medic").Weapons.front().WeaponData = nullptr;
    Land("Medic");
    RunSeconds(2);
    EXPECT_EQ(Crew->GetCurrentSquadCount(), 1);
}

TEST_F(TheSquad, AKindWithoutUpgradeStateStandsStillAndNothingIsOffered) {
    // Emptied before Land, because that first call begins the run and hands the list to the
    // service.
    Squad.clear();
    Kind("Burner").HitVfxData = nullptr;
    const TrooperController& burner = Land("Burner");
    ExpectWarning("No upgrade state for: Burner");
    const Vector3 place = PlaceOf(burner);
    // The hero goes ten units off, so a trooper who follows would have moved within the second.
    MoveHero({10, 0, 0});
    RunSeconds(1);
    EXPECT_EQ(PlaceOf(burner), place);
    EXPECT_THAT(Crew->GetUnlockedTrooperSelection(3), IsEmpty());
}

TEST_F(TheSquad, OffersDifferentKindsThatAreUnlockedAndHaveASlot) {
    // Three of the six kinds begin with S and lose their unlocked state, and the medic uses up his
    // slot. That leaves two, so asking for three yields two and not a repeated kind.
    for (auto& [kind, state] : Squad)
        if (kind->Name().starts_with("S")) state = std::make_shared<SquadMemberUpgradeState>();
    Call("Medic");
    EXPECT_THAT(Crew->GetUnlockedTrooperSelection(3), testing::UnorderedElementsAre(&Kind("Burner"), &Kind("Fragger")));
    EXPECT_EQ(Crew->GetUnlockedTrooperSelection(1).size(), 1u);
}

TEST_F(TheSquad, SumsTheGameTimeThatEachKindStaysOnItsFeet) {
    TrooperController& first = Call("Burner");
    Call("Burner");
    RunSeconds(4);
    // The default damage of a million fells him after four seconds, while the second burner stays
    // up.
    Hurt(first);
    Clock::SetTimeScale(0);
    // These frames pass with time standing still and must add nothing to the sum.
    RunFrames(180);
    Clock::SetTimeScale(1);
    RunSeconds(2);
    // The sum is 4 seconds for the first and 4 + 2 = 6 for the second, who is still standing. It
    // is asked for twice because a repeated question must neither raise it nor report a time
    // again.
    for (int time = 0; time < 2; ++time)
        EXPECT_NEAR(Crew->GetTrooperAliveDurationSeconds().at(&Kind("Burner")), 10, 0.1f);
    EXPECT_THAT(ActiveTimes, ElementsAre(FloatNear(4, 0.05f), FloatNear(6, 0.05f)));
}

TEST_F(TheSquad, HitsAndHealingShowOnHisBar) {
    TrooperController& burner = Land("Burner");
    const Picture& bar = *burner.GetObject().GetComponentInChildren<HpView>()->FillImage;
    // A loss of 100 empties half the bar, so he has 200 health. The next 50 leave a quarter, which
    // sets off the low health sound that a half did not, and healing 100 brings him to 150 of 200.
    Hurt(burner, 100);
    EXPECT_FLOAT_EQ(bar.Fill(), 0.5f);
    EXPECT_THAT(Audio.Heard, ElementsAre("CrewAboard"));
    Hurt(burner, 50);
    EXPECT_THAT(Audio.Heard, ElementsAre("CrewAboard", "CrewLowHealth"));
    for (DamageReceiver* trooper : Crew->ReceiversOfLiveTroopers()) trooper->Increment(100, nullptr);
    EXPECT_FLOAT_EQ(bar.Fill(), 0.75f);
}

}  // namespace
}  // namespace Veskar::Mirel::Game::Squads
