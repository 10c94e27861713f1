/*
 * Asks the providers of abilities for their state and target, with cover, turrets, work and drops
 * laid at measured distances. GetUpdatedState looks for a target, claims it and moves the state
 * on, so the order and number of these calls matter in the tests. The hero's place decides what is
 * within reach, and the body's whether the trooper has arrived. For turrets and work, Measure has
 * to come between finding and starting, because the provider goes by the distance that the mover
 * last learned.
 */
#include "engine/base/Clock.h"
#include "engine/physics/CapsuleMover.h"
#include "game/arena/squad/abilities/ActionAbilityProvider.h"
#include "game/arena/squad/abilities/CollectorAbilityProvider.h"
#include "game/arena/squad/abilities/CoverAbilityProvider.h"
#include "game/arena/squad/abilities/TurretAbilityProvider.h"
#include "game/arena/squad/movement/FollowTransformMover.h"
#include "game/combat/enemies/EnemyTrap.h"
#include "tests/game/arena/squad/abilities/CrewFight.h"

namespace Veskar::Mirel::Game::Squads::Providers {
namespace {

using enum AbilityState;

/// The providers of shipped abilities, asked by hand for a body that never moves.
struct AbilityProviders : testing::Test, CrewFight {
    AbilityProviders() { Begin(); }

    template <class T>
    static T& Registry() {
        return *Assets::Load<T>(T::ResourcePath);
    }
    template <class T>
    static const T& AbilityOf(const std::string& kind, int index) {
        // The index has to be that of an ability of type T, since the result of the cast is
        // dereferenced at once.
        return *As<T>(Kind(kind).Abilities[index]);
    }

    CoverAbilityProvider Cover(const std::string& kind, int index) {
        return {hero, AbilityOf<CoverAbilityData>(kind, index), &Registry<CoverSlotsContainerData>(), Sequencer};
    }
    TurretAbilityProvider Gunner() {
        return {hero, AbilityOf<TurretAbilityData>("Sharpshooter", 0), Kind("Sharpshooter"), mover,
                Registry<TurretsContainerData>()};
    }
    /// Lets the mover learn its distance to the provider's target.
    void Measure(const IAbilityProvider& provider) {
        mover->SetTarget(provider.GetTarget());
        // A step of zero seconds yields a distance without any walking.
        mover->OnFixedUpdate(0);
    }

    Transform& hero = Hero->GetTransform();
    CapsuleMover& body = Add<CapsuleMover>("Body");
    // Members are initialised in the order of their declaration, so the body has to stay above the
    // mover that is built on it.
    std::shared_ptr<FollowTransformMover> mover = std::make_shared<FollowTransformMover>(
        Kind("Burner").FollowTransformMoverData, body, body.GetTransform(), 5, Combat->EnemiesContainer(),
        Registry<EnemyTrapsContainerData>(), nullptr, nullptr);
};

TEST_F(AbilityProviders, CoverIsClaimedByOneAtATimeUntilTheHeroLeavesIt) {
    CoverSlot& earlier = AddCover({4, 0, 0});  // both on the edge of the search
    CoverSlot& later = AddCover({-4, 0, 0});
    // The nearest of all, but switched off, so nobody may be sent there.
    AddCover({1, 0, 0}).GetObject().SetActive(false);
    auto first = Cover("Sharpshooter", 1), second = Cover("Sharpshooter", 1), third = Cover("Sharpshooter", 1);

    // Asking is claiming: the first takes the earlier of two equally distant slots, the second
    // gets the other, and the third finds none left.
    EXPECT_EQ(first.GetUpdatedState(), Found);
    EXPECT_EQ(second.GetUpdatedState(), Found);
    EXPECT_EQ(third.GetUpdatedState(), Unavailable);
    EXPECT_EQ(first.GetTarget(), &earlier.GetTransform());
    EXPECT_EQ(second.GetTarget(), &later.GetTransform());

    // The earlier slot is now 7 from the hero and the later one 1. Being asked is what makes the
    // first provider give up its claim, while the second moves on from Found to Playing.
    MoveHero({-3, 0, 0});
    EXPECT_EQ(first.GetUpdatedState(), Stopped);
    EXPECT_FALSE(earlier.IsOccupied);
    EXPECT_EQ(second.GetUpdatedState(), Playing);

    // Moving on to another ability frees the slot, so the third can claim it within the same step.
    second.OnNext({});
    EXPECT_EQ(third.GetUpdatedState(), Found);
}

TEST_F(AbilityProviders, AnObjectiveWidensOrOpensTheSearchForCover) {
    // At 7 units both lie beyond the ordinary search, which reaches 4. There are two of them so
    // that each provider can get one.
    AddCover({7, 0, 0});
    AddCover({-7, 0, 0});
    auto always = Cover("Sharpshooter", 1), atObjectives = Cover("Medic", 0);
    EXPECT_EQ(always.GetUpdatedState(), Unavailable);

    ReachObjective();
    EXPECT_EQ(always.GetUpdatedState(), Found);
    EXPECT_EQ(atObjectives.GetUpdatedState(), Found);

    RunSeconds(12);
    // After twelve seconds the objective no longer counts. This slot is near enough for the
    // ordinary search, so it is not distance that leaves the medic's provider without a target.
    AddCover({1, 0, 0});
    EXPECT_EQ(always.GetUpdatedState(), Stopped);
    EXPECT_EQ(atObjectives.GetUpdatedState(), Unavailable);
    EXPECT_EQ(atObjectives.GetTarget(), nullptr);
}

TEST_F(AbilityProviders, ATurretOfHisKindStaysHisWhileTheHeroIsAway) {
    auto gunner = Gunner();
    AddAction("Mortar", {0, 0, 3});
    // A turret exactly at the limit of 8 is out of reach, whereas cover exactly at its limit is
    // taken.
    AddAction("Turret", {0, 0, 8});
    EXPECT_EQ(gunner.GetUpdatedState(), Unavailable) << "one is not his, one is on the edge";

    AddAction("Turret", {5, 0, 0});
    // Both are 5 away, and here the one added later wins, the reverse of the choice among equal
    // covers.
    const auto later = AddAction("Turret", {-5, 0, 0});
    EXPECT_EQ(gunner.GetUpdatedState(), Found);
    EXPECT_EQ(gunner.GetTarget(), &later->GetTransform());

    // His turret is now 12 from the hero, which is too far to go on, and at 6 it is 11, which is
    // near enough. He keeps it although the other turret is then just 1 from the hero.
    MoveHero({7, 0, 0});
    EXPECT_EQ(gunner.GetUpdatedState(), Unavailable);
    MoveHero({6, 0, 0});
    // He stands 1.5 from his turret, close enough to start once the mover has measured it. Playing
    // follows only after Activate.
    body.GetTransform().SetPosition({-3.5f, 0, 0});
    Measure(gunner);
    EXPECT_EQ(gunner.GetUpdatedState(), Started);
    gunner.Activate();
    EXPECT_EQ(gunner.GetUpdatedState(), Playing);

    // Leaving the ability has to stop the turret and also free it for others.
    gunner.OnNext({});
    EXPECT_FALSE(later->IsStarted());
    EXPECT_FALSE(As<Turret>(later.Get())->IsOccupied);
}

TEST_F(AbilityProviders, WorkThatComesBackFromItsPoolElsewhereIsWalkedToAnew) {
    ActionAbilityProvider worker(hero, AbilityOf<ActionAbilityData>("Scavenger", 0), Kind("Scavenger"), mover,
                                 Registry<ActionsContainerData>());
    const auto near = AddAction("Quarry", {2, 0, 0});
    EXPECT_EQ(worker.GetUpdatedState(), Found);
    Measure(worker);
    EXPECT_EQ(worker.GetUpdatedState(), Started);

    near->Return();
    EXPECT_EQ(worker.GetTarget(), nullptr);
    // With his work gone there is no target, and activating has to pass without starting anything.
    worker.Activate();

    // This one is 8 away, but the mover still holds the 2 it measured before. Measure is left out
    // on purpose: Found twice in a row shows that the old distance is not taken for the new
    // target.
    const auto far = AddAction("Quarry", {8, 0, 0});
    EXPECT_EQ(worker.GetUpdatedState(), Found);
    EXPECT_EQ(worker.GetUpdatedState(), Found) << "by his distance to the last one he would be there";
    EXPECT_FALSE(far->IsStarted());
}

TEST_F(AbilityProviders, ACollectorWaitsAtFirstAndDropsAllWhenHeGivesUp) {
    const auto& data = AbilityOf<CollectorAbilityData>("Shotgunner", 0);
    // The controller is given its address, so it is declared first and outlives the controller.
    const Stat one = 1;
    Transform& trooper = body.GetTransform();
    const auto controller = std::make_shared<CharacterCollectController>(CharacterCollectController::Settings{
        .CollectRadius = &one, .MovementSpeed = &one, .Target = trooper, .Centre = trooper, .Mask = data.LayerMask});
    CollectorAbilityProvider collector(hero, data, controller, trooper);
    // Half a unit away, the gems lie within the collecting radius of 1, so the controller can draw
    // them while the provider sends him to the gold.
    const auto drawn = AddDrop("Gems", {0.5f, 0, 0});
    const auto gold = AddDrop("Gold", {5, 0, 0});

    double waited = 0;
    // Asks once a frame until there is an answer other than Unavailable. That answer is used up by
    // the loop, so the next one is already Playing. The limit of 5 seconds ends the loop if he
    // waits forever.
    for (; collector.GetUpdatedState() == Unavailable && waited < 5; waited += Clock::FrameTime()) RunFrames();
    EXPECT_NEAR(waited, 1.5, 0.05);
    EXPECT_EQ(collector.GetTarget(), &gold->GetTransform());
    EXPECT_EQ(collector.GetUpdatedState(), Playing);
    controller->OnUpdate(0);
    ASSERT_TRUE(drawn->IsBeingCollected());

    // He is now 12 from the hero and 7 from the gold. Giving up has to release both the gold he
    // was heading for and the gems already on their way to him.
    trooper.SetPosition({12, 0, 0});
    EXPECT_EQ(collector.GetUpdatedState(), Unavailable);
    EXPECT_FALSE(gold->IsFound());
    EXPECT_FALSE(drawn->IsBeingCollected()) << "it would hang in the air, out of everybody's reach";
}

}  // namespace
}  // namespace Veskar::Mirel::Game::Squads::Providers
