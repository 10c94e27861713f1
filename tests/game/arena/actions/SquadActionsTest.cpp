#include <gtest/gtest.h>

#include "app/AllTypes.h"
#include "engine/animation/Animator.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/LineRenderer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "framework/flow/mono/AppMono.h"
#include "game/arena/actions/ActionDisplays.h"
#include "game/arena/actions/CoverSlot.h"
#include "game/arena/actions/Progressable.h"
#include "game/arena/actions/SquadActionsBuilder.h"
#include "game/arena/actions/SquadActionsService.h"
#include "game/arena/actions/Turret.h"
#include "game/arena/sceneservices/ResourcesService.h"
#include "game/combat/damage/DamageReceiver.h"
#include "game/combat/drops/ICollectable.h"
#include "game/combat/setup/CombatServices.h"
#include "game/combat/setup/PoolPlan.h"
#include "game/combat/weapons/WeaponController.h"
#include "game/combat/weapons/data/WeaponData.h"
#include "game/common/actors/TargetContainerData.h"
#include "game/common/indicators/IndicatorService.h"
#include "game/common/pooling/PoolingService.h"
#include "game/common/timescale/TimeScaleService.h"
#include "player/animation/AnimationFSMMono.h"
#include "tests/support/TestWorld.h"
#include "tests/support/game/Dummy.h"
#include "tests/support/game/FixedView.h"

namespace Veskar::Mirel::Game::Interactables {
namespace {

/// The shipped actions on an open field, with real pools and indicators. The tests work them in a trooper's place.
struct SquadActions : testing::Test, FixedView, ISquadRoster {
    using Slots = std::vector<Ref<ActionSlot>>;

    SquadActions() : FixedView({200, 200, 200}) {
        const SquadActionsBuilder builder({*this, combat.GetDropSpawner(), &indicators, this});
        combat.Items()->For<ActionData>([builder](ActionData& data) { return builder.Build(data); });

        const auto plan = std::make_shared<PoolPlan>();
        plan->AddShot(*turretData.Weapon);
        for (DropData* drop : Assets::LoadAll<DropData>("Data/Drops")) plan->AddDrop(*drop);
        for (ActionData* action : Assets::LoadAll<ActionData>("Data/Actions")) plan->Behaviours[action] = {};
        pools->Set(plan, combat.Items(), timeScale);
        pools->Initialise();
        pools->CreateAllPools();
        Offer(&turretData);
        Assets::Load<Stats::StatVariable>("Data/Stats/PlayerBaseDamage")->Initialize(10);
    }

    bool Contains(const TrooperData& kind) const override { return &kind == trooper; }

    void Offer(ActionData* action) {
        InteractableItem item;
        item.Action = action;
        offered.AddItem({item, 1});
    }

    /// Without an action of its own, the slot is a random one.
    Slots SlotAt(Vector3 position, ActionData* action = nullptr) {
        auto& slot = world.Add<ActionSlot>("Slot");
        slot.GetTransform().SetPosition(position);
        slot.IsRandom = !action;
        slot.Action = action;
        return {slot};
    }

    Turret& SpawnTurret(const Slots& slot) {
        service.RequestSpawn(slot);
        return *turrets.Find().at(turrets.Count() - 1);
    }
    Progressable& SpawnWork(const Slots& slot) {
        service.RequestSpawn(slot);
        return *works.Find().at(works.Count() - 1);
    }

    DamageReceiver& AddDummy(Vector3 position) {
        const Dummy dummy(combat.Targets(), position);
        dummy.Ball.SetCentre({0, 0.7f, 0});
        dummy.Ball.SetTrigger(true);
        dummy.Receiver.SetMaxHealth(dummyHealth);
        return dummy.Receiver;
    }

    static std::string_view StateOf(ActionItem& action) {
        return action.GetObject().GetComponentInChildren<Animator>()->StateName();
    }
    /// The filled share of its ring; none while that is hidden.
    static std::optional<float> RingOf(ActionItem& action) {
        const SceneObject& ring = *action.GetObject().FindChild("Display/Left");
        return ring.IsActive() ? std::optional(ring.GetComponent<RingRenderer>()->Arc / 360) : std::nullopt;
    }
    /// "Locked", "Unlocked", or "" while no icon shows.
    std::string Icon() {
        world.RunFrames();
        const auto* icon = area.GetComponentInChildren<Framework::Animation::AnimationFSMMono>();
        if (!icon) return "";
        EXPECT_EQ(icon->GetObject().FindChild("Badge/Lock")->IsActive(), icon->GetCurrentState() == "Locked");
        return icon->GetCurrentState();
    }

    TestWorld world{{.Registrations = {RegisterAllTypes}}};
    Stat dummyHealth = 100000;
    const TrooperData* trooper = nullptr;
    Transform& hero = SceneObject::Create("Hero").GetTransform();
    SceneObject& area = world.Add<Canvas>("Canvas").GetObject();
    Indicator::IndicatorService& indicators =
        world.Add<Framework::Flow::Mono::AppMono>("App").ServiceManager().AddNewService<Indicator::IndicatorService>(
            Rectangle::Of(area), *Assets::Load<Template>("Prefabs/ArenaCamera")->Instantiate().GetComponent<Camera>(),
            hero);
    Services::TimeScaleService timeScale;
    std::shared_ptr<Mirel::Services::PoolingService> pools = std::make_shared<Mirel::Services::PoolingService>();
    CombatServices combat{{.Pooling = pools, .ViewBounds = *this, .ShowsNumbers = false}};
    TurretData& turretData = *Assets::Load<TurretData>("Data/Actions/Turret");
    QuarryData& quarryData = *Assets::Load<QuarryData>("Data/Actions/Quarry");
    ResourcesService resources;
    TurretsContainerData& turrets = *resources.GetContainer<TurretsContainerData>();
    ActionsContainerData& works = *resources.GetContainer<ActionsContainerData>();
    WeightedActions offered;
    SquadActionsService service{&offered, *pools};
};

TEST_F(SquadActions, ATurretFiresWhileMannedAndItsSlotKeepsTheCount) {
    const DamageReceiver& dummy = AddDummy({6, 0, 0});
    const Slots slot = SlotAt({});
    Turret& turret = SpawnTurret(slot);
    world.Run(2);
    turret.Activate();
    world.Run(0.8);
    EXPECT_EQ(turret.GetProgress(), 0);

    world.Run(2);
    EXPECT_LT(dummy.Health(), dummyHealth.GetValue());
    EXPECT_EQ(StateOf(turret), "Shoot");
    EXPECT_NEAR(turret.GetObject().GetComponentInChildren<WeaponController>()->GetTransform().Forward().x, 1, 0.01f);
    EXPECT_NEAR(RingOf(turret).value(), 1 - turret.GetProgress(), 0.02f);

    turret.Deactivate();
    const float spent = turret.GetProgress();
    world.Run(2);
    EXPECT_EQ(StateOf(turret), "Sleep");
    EXPECT_FALSE(RingOf(turret));

    // Its chunk goes while it is manned, and comes back.
    turret.Activate();
    world.Run(0.9);
    const float spentAtLast = turret.GetProgress();
    EXPECT_NEAR(spentAtLast, spent, 0.02f);
    service.RequestRemove(slot);
    EXPECT_EQ(turrets.Count(), 0);
    Turret& next = SpawnTurret(slot);
    world.Run(3);
    EXPECT_EQ(next.GetProgress(), spentAtLast);
    EXPECT_EQ(StateOf(next), "Spawn");
}

TEST_F(SquadActions, ASpentTurretShrinksAwayAndLeavesItsSlotEmpty) {
    AddDummy({6, 0, 0});
    const Slots slot = SlotAt({});
    Turret& turret = SpawnTurret(slot);
    turret.Activate();
    ASSERT_TRUE(world.RunUntil([&] { return turret.IsCompleted(); }, 30));

    turret.Deactivate();
    turret.Activate();
    world.Run(0.95);
    EXPECT_EQ(StateOf(turret), "Spent");
    EXPECT_EQ(turret.GetTransform().LocalScale().x, 1);
    world.Run(0.2);
    EXPECT_NEAR(turret.GetTransform().LocalScale().x, 0.4f, 0.15f);
    world.Run(0.15);
    EXPECT_TRUE(turret.IsFree());

    // Its item serves another slot by the time its own chunk goes and comes.
    EXPECT_EQ(&SpawnTurret(SlotAt({20, 0, 0})), &turret);
    service.RequestRemove(slot);
    service.RequestSpawn(slot);
    ASSERT_EQ(turrets.Count(), 1);
    EXPECT_EQ(turret.GetTransform().Position().x, 20);
}

TEST_F(SquadActions, ATurretThatGoesWhileItShrinksIsWholeInItsNextLife) {
    turretData.Capacity = 3;
    AddDummy({6, 0, 0});
    const Slots slot = SlotAt({});
    Turret& turret = SpawnTurret(slot);
    turret.Activate();
    ASSERT_TRUE(world.RunUntil([&] { return turret.GetTransform().LocalScale().x < 0.8f; }));
    service.RequestRemove(slot);

    ASSERT_EQ(&SpawnTurret(SlotAt({1, 0, 0})), &turret);
    turret.Activate();
    world.Run(0.5);
    turret.Deactivate();
    world.Run(3);
    EXPECT_EQ(turret.GetProgress(), 0);
    EXPECT_EQ(turret.GetTransform().LocalScale().x, 1);
    EXPECT_EQ(StateOf(turret), "Sleep");
}

TEST_F(SquadActions, WorkEndsInOneScatterOfDropsAndAnEmptySlot) {
    auto& drops = *resources.GetContainer<CollectablesContainerData>();
    Vector3 place;
    for (ProgressableData* data : Assets::LoadAll<ProgressableData>("Data/Actions")) {
        SCOPED_TRACE(data->Name());
        drops.Clear();
        place.x += 10;
        const Slots slot = SlotAt(place, data);
        Progressable& work = SpawnWork(slot);
        EXPECT_TRUE(work.GetTransformSlot());

        work.Activate();
        world.Run(data->Duration / 2);
        work.Activate();
        world.Run(data->Duration * 0.75);
        EXPECT_NEAR(RingOf(work).value(), 0.25f, 0.02f);
        EXPECT_EQ(StateOf(work), "Work");
        EXPECT_EQ(drops.Count(), 0);

        ASSERT_TRUE(world.RunUntil([&] { return work.IsCompleted(); }));
        work.Activate();
        world.Run(0.45);
        EXPECT_EQ(StateOf(work), "Gone");
        world.Run(0.1);
        EXPECT_TRUE(work.IsFree());
        EXPECT_EQ(drops.Count(), std::ssize(data->DropData.Drops));
        for (const Ref<ICollectable>& drop : drops.Find()) {
            const float distance = Distance(drop->GetTransform().Position().Flat(), place);
            EXPECT_GE(distance, data->DropData.MinDistance);
            EXPECT_LE(distance, data->DropData.MaxDistance);
        }

        service.RequestRemove(slot);
        service.RequestSpawn(slot);
        EXPECT_EQ(works.Count(), 0);
    }
    EXPECT_GE(place.x, 20);
}

TEST_F(SquadActions, WorkThatWasLeftUnfinishedWaitsAgain) {
    const Slots slot = SlotAt({}, &quarryData);
    SpawnWork(slot).Activate();
    service.RequestRemove(slot);

    Progressable& again = SpawnWork(slot);
    world.Run(quarryData.Duration + 1);
    EXPECT_FALSE(again.IsStarted() || again.IsCompleted() || RingOf(again));
    EXPECT_EQ(StateOf(again), "Spawn");
}

TEST_F(SquadActions, APlaceKeepsWhatWasDrawnForItAndGetsItOnce) {
    Offer(&quarryData);
    const auto visit = [&] {
        Slots slots;
        for (int index = 0; index < 20; ++index) slots.push_back(SlotAt({index * 5.f, 0, 0})[0]);
        service.RequestSpawn(slots);
        service.RequestSpawn(slots);
        EXPECT_EQ(turrets.Count() + works.Count(), 20);

        std::vector<float> turretPlaces;
        for (const Ref<Turret>& turret : turrets.Find()) turretPlaces.push_back(turret->GetTransform().Position().x);
        service.RequestRemove(slots);
        return turretPlaces;
    };

    const std::vector<float> first = visit();
    EXPECT_NEAR(first.size(), 10, 9);
    EXPECT_EQ(visit(), first);
}

TEST_F(SquadActions, SlotsStayEmptyInAnArenaThatOffersNothing) {
    const Slots slot = SlotAt({}, &quarryData);
    offered = {};
    service.RequestSpawn(slot);
    SquadActionsService(nullptr, *pools).RequestSpawn(slot);
    Offer(nullptr);
    service.RequestSpawn(SlotAt({5, 0, 0}));

    EXPECT_EQ(turrets.Count() + works.Count(), 0);
}

TEST_F(SquadActions, TheIconTellsAHeroNearbyWhetherHeHasTheTrooper) {
    const Slots slot = SlotAt({8, 0, 0});
    Turret& turret = SpawnTurret(slot);
    EXPECT_EQ(Icon(), "");
    hero.SetPosition({6, 0, 0});
    EXPECT_EQ(Icon(), "Locked");
    trooper = quarryData.SupportedTrooper;
    EXPECT_EQ(Icon(), "Locked");
    trooper = turretData.SupportedTrooper;
    EXPECT_EQ(Icon(), "Unlocked");

    // The work begins while he is away.
    hero.SetPosition({});
    EXPECT_EQ(Icon(), "");
    turret.Activate();
    world.RunFrames();
    hero.SetPosition({6, 0, 0});
    EXPECT_EQ(Icon(), "");
    turret.Deactivate();
    EXPECT_EQ(Icon(), "Unlocked");

    service.RequestRemove(slot);
    EXPECT_EQ(Icon(), "");
}

TEST_F(SquadActions, WithoutASquadTheIconIsLocked) {
    SquadActionsBuilder({*this, combat.GetDropSpawner(), &indicators})
        .Build(quarryData)
        ->Setup(std::make_shared<ProgressableState>(), {});

    EXPECT_EQ(Icon(), "Locked");
}

// The slot of an objective goes with the unit that carries it.
TEST_F(SquadActions, ASlotThatIsGoneIsPassedOver) {
    const Slots slots{SlotAt({5, 0, 0}).front(), SlotAt({}).front()};
    slots.front()->GetObject().Destroy();
    world.RunFrames();

    service.RequestSpawn(slots);
    EXPECT_EQ(turrets.Count(), 1);
    service.RequestRemove(slots);
    EXPECT_EQ(turrets.Count(), 0);
}

TEST_F(SquadActions, BrokenDataMakesNoItem) {
    const SquadActionsBuilder builder({*this, combat.GetDropSpawner()});
    quarryData.PrefabPath = "Nowhere";
    turretData.Weapon = nullptr;

    world.ExpectError("Error loading prefab from path: Nowhere");
    world.ExpectError("A turret has no weapon: Turret");
    EXPECT_EQ(builder.Build(quarryData), nullptr);
    EXPECT_EQ(builder.Build(turretData), nullptr);
    EXPECT_THROW(builder.Build(ProgressableData()), ArgumentOutOfRangeError);
    EXPECT_THROW(service.RequestSpawn(SlotAt({}, &Assets::Make<ProgressableData>())), ArgumentOutOfRangeError);
}

TEST_F(SquadActions, ARunBeginsWithEmptyRegistries) {
    auto& covers = *resources.GetContainer<Squads::CoverSlotsContainerData>();
    world.Add<Squads::CoverSlot>("Cover").GetObject().SetActive(false);
    SpawnTurret(SlotAt({}));
    ASSERT_EQ(covers.Count(), 1);
    EXPECT_FALSE(covers.Find()[0]->IsProcessed());

    resources.ClearContainers();
    EXPECT_EQ(covers.Count() + turrets.Count(), 0);
}

}  // namespace
}  // namespace Veskar::Mirel::Game::Interactables
