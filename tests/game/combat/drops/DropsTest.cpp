/*
 * Follows pick-ups and crates from the pools through spawning, flight, collection and reuse. The
 * factory notes what is collected and can run a test's own function in the middle of a collection.
 * Collectors are stepped by hand through Run, and the registry tells which pick-ups lie on the
 * field. Since a pool may hand the same object out again, several tests spawn a second time and
 * check that nothing of the former life clings to it.
 */
#include "app/AllTypes.h"
#include "engine/physics/Physics.h"
#include "game/combat/damage/DamageReceiver.h"
#include "game/combat/drops/CharacterCollectController.h"
#include "game/combat/drops/CollectableStayDamageDealer.h"
#include "game/combat/drops/DropRevealAnimationController.h"
#include "tests/support/TestWorld.h"
#include "tests/support/game/DropPools.h"

namespace Veskar::Mirel::Game {
namespace {

using Drops::Data::BreakableDropData;
using testing::ElementsAre;

/// Its pick-ups have no effect but to be noted.
struct NotingFactory : Drops::Builder::IDropFactory {
    struct Provider : CollectableProvider {
        Provider(const CollectData& data, NotingFactory& factory)
            : CollectableProvider(data, nullptr), Factory(factory) {}
        // The name is noted before the effect runs, since an effect may spawn the same object
        // again or stop the collector.
        void Collect() override {
            Factory.Collected.push_back(GetCollectData().Name());
            if (Factory.Effect) Factory.Effect();
        }
        NotingFactory& Factory;
    };

    // Whatever is neither crate nor beacon must be CollectData, as the last cast is dereferenced.
    std::shared_ptr<IDroppableProvider> GetProvider(DropData& data, const DropSpawner& spawner) override {
        if (auto* crate = As<BreakableDropData>(&data))
            return std::make_shared<BreakableObjectProvider>(*crate, spawner, nullptr);
        if (auto* beacon = As<Drops::Data::SquadDropData>(&data))
            return std::make_shared<SquadDropProvider>(*beacon, nullptr, nullptr);
        return std::make_shared<Provider>(*As<CollectData>(&data), *this);
    }

    std::vector<std::string> Collected;
    std::function<void()> Effect;
};

struct NotingIndicators : IIndicatorService {
    void UntrackIndicator(const IIndicatorTarget&) override {}
    Indicator::IndicatorDisplay* Track(IIndicatorTarget& target, Vector3, bool, float) override {
        // An entry turns null once its object is hidden, so clearing those first leaves only what
        // is still shown.
        std::erase(Tracked, nullptr);
        Tracked.push_back(target.GetTransform().GetObject().UntilHidden());
        return nullptr;
    }

    std::vector<Ref<Transform>> Tracked;
};

class DropsInArena : public testing::Test {
protected:
    DropsInArena() {
        _drops.Fill([&] { _world.RunFrames(); });
    }

    /// Reaches 2 m, and draws at 10 m/s.
    CharacterCollectController Collector(Vector3 position = {},
                                         std::optional<std::vector<CollectData*>> only = std::nullopt) {
        Transform& body = SceneObject::Create("Collector").GetTransform();
        body.SetPosition(position);
        return CharacterCollectController({.CollectRadius = &_radius,
                                           .MovementSpeed = &_speed,
                                           .Target = body,
                                           .Centre = body,
                                           .Mask = LayerMask::All(),
                                           .PickupDistance = 0.5f,
                                           .SpeedCurve = Curve::Constant(1),
                                           .SpeedModifier = 10,
                                           .DropsToCollect = only});
    }
    void Run(CharacterCollectController& collector, int steps) {
        while (steps-- > 0) collector.OnUpdate(0.02f), _world.RunSteps();
    }

    // Members are built in this order: the world registers the types before the registry below is
    // loaded, and the factory and the indicators stand before the pools that take them.
    TestWorld _world{{.Registrations = {RegisterAllTypes}}};
    std::shared_ptr<NotingFactory> _factory = std::make_shared<NotingFactory>();
    NotingIndicators _indicators;
    DropPools _drops{_factory, &_indicators};
    CollectablesContainerData& _registry =
        *Assets::Load<CollectablesContainerData>(CollectablesContainerData::ResourcePath);
    const Stat _radius = 2;
    const Stat _speed = 5;
};

TEST_F(DropsInArena, WhatIsInReachFliesToOneCollectorAndIsCollectedOnce) {
    CollectableController& near = _drops.Spawn("Gold", {1.8f, 0, 0});
    _drops.Spawn("Health", {0, 0, 9});
    // The gold lies 1.8 m from the first and 1.2 m from the second, in reach of both, so only the
    // first one's claim keeps the second off. Two steps of 0.02 s at 10 m/s bring it from 1.8 to
    // 1.4.
    auto first = Collector(), second = Collector({3, 0, 0});
    Run(first, 2);
    Run(second, 1);
    EXPECT_TRUE(first.IsCollecting());
    EXPECT_FALSE(second.IsCollecting());
    EXPECT_NEAR(near.GetTransform().Position().x, 1.4f, 1e-4f);

    Run(first, 20);
    EXPECT_THAT(_factory->Collected, ElementsAre("Gold"));
    EXPECT_TRUE(near.IsFree());
    EXPECT_FALSE(first.IsCollecting());
    EXPECT_EQ(_registry.Count(), 1);
}

TEST_F(DropsInArena, ACollectorThatGoesLeavesItsPickUpsToOthers) {
    CollectableController& gold = _drops.Spawn("Gold", {1.8f, 0, 0});
    {
        // Leaving the block destroys the collector in mid-draw, which must release its claim on
        // the gold.
        auto fallen = Collector();
        Run(fallen, 2);
    }
    EXPECT_TRUE(_registry.Contains(gold.UntilReturned()));

    auto heir = Collector();
    Run(heir, 20);
    EXPECT_THAT(_factory->Collected, ElementsAre("Gold"));
}

TEST_F(DropsInArena, ACollectorWithAListTakesNothingElse) {
    _drops.Spawn("Gold"), _drops.Spawn("Health");
    auto choosy = Collector({}, {{&DropPools::DataOf<CollectData>("Health")}});
    // An empty list means nothing at all, while no list means everything. This one runs first, so
    // that it has its chance at both.
    auto sated = Collector({}, std::vector<CollectData*>());
    Run(sated, 5);
    Run(choosy, 5);
    EXPECT_THAT(_factory->Collected, ElementsAre("Health"));
}

TEST_F(DropsInArena, ACastDrawsEverythingOnceAtItsOwnSpeed) {
    for (int count = 0; count < 200; ++count) _drops.Spawn("ExperienceSmall", {40, 0, count * 0.1f});
    auto collector = Collector();
    // The farthest lie about 45 m off, and 51 steps at 50 m/s cover 51 m; at the usual 10 m/s they
    // would cover 10. What is spawned after the first step is no longer part of the cast, though
    // within its range.
    collector.Cast(std::numeric_limits<float>::max(), 50);
    Run(collector, 1);
    CollectableController& late = _drops.Spawn("Gold", {5, 0, 0});

    Run(collector, 50);
    EXPECT_EQ(_factory->Collected.size(), 200u);
    EXPECT_FALSE(late.IsBeingCollected());
}

TEST_F(DropsInArena, APickUpStartsAfreshEvenWhenItsOwnEffectBringsItBack) {
    CollectableController& bomb = _drops.Spawn("Bomb");
    // Getting the same bomb shows that it was back in the pool before its effect ran. What the
    // collection still does afterwards must not touch the new life.
    _factory->Effect = [&] { EXPECT_EQ(&_drops.Spawn("Bomb", {9, 0, 0}), &bomb); };
    auto collector = Collector();
    Run(collector, 3);

    EXPECT_THAT(_factory->Collected, ElementsAre("Bomb"));
    EXPECT_FALSE(bomb.IsFree() || bomb.IsFound() || bomb.IsBeingCollected());
    EXPECT_EQ(bomb.GetTransform().Position().x, 9);
    EXPECT_EQ(Physics::CollidersInSphere({9, 0, 0}, 1).size(), 1u);
    EXPECT_EQ(_registry.Count(), 1);
    EXPECT_THAT(_indicators.Tracked, ElementsAre(bomb.GetObject().UntilHidden()));
}

TEST_F(DropsInArena, AnEffectMayStopItsCollector) {
    _drops.Spawn("Gold");
    _drops.Spawn("Bomb");
    auto collector = Collector();
    // Whichever is collected first makes the collector let go of the other while still in its
    // update.
    _factory->Effect = [&] { collector.LetGo(); };
    Run(collector, 2);
    EXPECT_EQ(_factory->Collected.size(), 1u);
    EXPECT_EQ(_registry.Count(), 1);
}

TEST_F(DropsInArena, OneThatIsTakenBackInFlightIsNotDrawnOnInItsNextUse) {
    CollectableController& gold = _drops.Spawn("Gold", {2, 0, 0});
    auto collector = Collector();
    Run(collector, 1);
    gold.Return();
    EXPECT_EQ(_registry.Count(), 0);

    // The collector took hold of the former life. If it went by the object alone, it would pull
    // the new one in from 9 m.
    ASSERT_EQ(&_drops.Spawn("Gold", {9, 0, 0}), &gold);
    Run(collector, 5);
    EXPECT_EQ(gold.GetTransform().Position().x, 9);
    EXPECT_TRUE(_indicators.Tracked.empty());
}

TEST_F(DropsInArena, ABrokenCrateThrowsOutItsContentAndComesBackWhole) {
    auto& data = DropPools::DataOf<BreakableDropData>("Crate");
    data.Health = 10;
    data.Drops = {{1, &DropPools::DataOf<CollectData>("Gold")}};
    auto& crate = _drops.Spawn<DroppableController>("Crate", {5, 0.5f, 5});
    crate.GetDamageReceiver()->Receive(9, nullptr, {});
    EXPECT_FALSE(crate.IsFree());
    // Nine of its ten health left it standing; this last point breaks it, and its gold is
    // registered within the same call.
    crate.GetDamageReceiver()->Receive(1, nullptr, {});
    EXPECT_TRUE(crate.IsFree());
    ASSERT_EQ(_registry.Count(), 1);

    const Transform& gold = _registry.Find()[0]->GetTransform();
    // After 12 steps the gold is over a metre above its start at 0.5; after 32 it has landed at
    // full size and the reveal is switched off.
    _world.RunSteps(12);
    EXPECT_GT(gold.Position().y, 1.5f);
    _world.RunSteps(20);
    const float flown = Distance(gold.Position(), Vector3{5, 0.5f, 5});
    EXPECT_TRUE(flown >= data.MinDistance && flown <= data.MaxDistance) << flown;
    EXPECT_NEAR(gold.Position().y, 0.5f, 0.01f);
    EXPECT_NEAR(gold.LocalScale().x, 1, 0.01f);
    EXPECT_FALSE(gold.GetObject().GetComponent<DropRevealAnimationController>()->IsEnabled());

    EXPECT_EQ(_drops.Spawn<DroppableController>("Crate").GetDamageReceiver()->Health(), 10);
}

TEST_F(DropsInArena, AFlightOutOfACrateEndsWithThePickUp) {
    DropPools::DataOf<BreakableDropData>("Crate").Drops = {{1, &DropPools::DataOf<CollectData>("Gold")}};
    _drops.Spawn<DroppableController>("Crate").GetDamageReceiver()->Destroy();
    _world.RunSteps(3);
    // Collected after 3 steps, while still in flight. A reveal that went on would carry the reused
    // gold off its place or leave it at another size.
    _registry.Find().at(0)->Collect();

    const Transform& gold = _drops.Spawn("Gold", {9, 0, 0}).GetTransform();
    _world.RunSteps(3);
    EXPECT_EQ(gold.Position(), Vector3(9, 0, 0));
    EXPECT_EQ(gold.LocalScale(), Vector3::One());
}

TEST_F(DropsInArena, AShotDestroysWhatItCrossedUnlessSomebodyWasFaster) {
    const Stat always = 1;
    CollectableStayDamageDealer dealer(always, 1, 2.5f, LayerMask());
    const auto cross = [&](const char* name) -> CollectableController& {
        CollectableController& drop = _drops.Spawn(name);
        dealer.OnEnter(*drop.GetComponent<Collider>());
        return drop;
    };
    // Three fates within the second that the dealer waits: left alone, claimed by a collector, and
    // collected and then spawned anew. Only the first may be destroyed.
    auto &lost = cross("Gold"), &drawn = cross("Gems"), &reused = cross("Health");
    drawn.SetBeingCollected(true);
    reused.Collect();
    _drops.Spawn("Health");

    dealer.OnFixedUpdate(0.5f);
    EXPECT_FALSE(lost.IsFree());
    dealer.OnFixedUpdate(0.5f);
    EXPECT_TRUE(lost.IsFree());
    EXPECT_FALSE(drawn.IsFree() || reused.IsFree());

    CollectableController& late = cross("Gold");
    dealer.OnFixedUpdate(2);
    // Reset must drop what was crossed, so that a further second destroys nothing.
    dealer.Reset();
    dealer.OnFixedUpdate(1);
    EXPECT_FALSE(late.IsFree());
    // A destroyed pick-up is not a collected one, so no gold appears here.
    EXPECT_THAT(_factory->Collected, ElementsAre("Health"));
}

}  // namespace
}  // namespace Veskar::Mirel::Game
