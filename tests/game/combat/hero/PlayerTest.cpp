/*
 * Runs the shipped hero through walking, being hurt, healing, aiming, shooting, collecting and
 * dying, and reads the results from his health, transform, animator and health bar. The Hero
 * fixture loads him and gives him a view, but each test calls Kickstart itself, so that stats,
 * targets and subscriptions can be prepared first. Input goes in through a shared variable asset,
 * and time passes as a test runs steps, frames or seconds of the world. Steps and frames differ in
 * length: 50 steps or 60 frames make a second.
 */
#include <limits>

#include <gtest/gtest.h>

#include "app/AllTypes.h"
#include "engine/animation/Animator.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/base/Global.h"
#include "engine/input/DebugKeys.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/render/ParticleSystem.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "game/combat/damage/AreaStayDamageDealer.h"
#include "game/combat/damage/DamageDealer.h"
#include "game/combat/feedback/FlashController.h"
#include "game/combat/hero/CharacterHealthController.h"
#include "game/combat/hero/Player.h"
#include "game/combat/hero/PlayerCollectController.h"
#include "game/combat/hero/PlayerData.h"
#include "game/combat/hero/PlayerView.h"
#include "game/combat/hero/VariableDamageReceiver.h"
#include "game/combat/weapons/ActorWeaponsController.h"
#include "game/common/actors/TargetContainerData.h"
#include "game/common/utils/ServicesData.h"
#include "game/common/variables/Variables.h"
#include "player/joystick/InputVariable.h"
#include "tests/support/TestWorld.h"
#include "tests/support/game/FixedView.h"
#include "tests/support/game/PoolsOnDemand.h"

namespace Veskar::Mirel::Game {
namespace {

// Counts how often it is collected, so a second collection would show as 2.
struct Pearl : Component, ICollectable {
    const CollectData* GetCollectData() const override { return nullptr; }
    Transform& GetTransform() const override { return Component::GetTransform(); }
    void Collect() override { ++Collected; }
    void SetPosition(Vector3 position) override { GetTransform().SetPosition(position); }
    void SetColliderEnabled(bool isEnabled) override { GetComponent<Collider>()->SetEnabled(isEnabled); }
    bool IsBeingCollected() const override { return false; }
    void SetBeingCollected(bool) override {}
    bool IsFound() const override { return false; }
    void SetFound(bool) override {}
    void Stop() override {}
    Ref<ICollectable> UntilReturned() override { return this; }

    int Collected = 0;
};

/// The shipped hero, with his view but not yet started.
struct Hero : testing::Test {
    // The pooling service is put in place before Setup, so it is there for whatever the hero does
    // from then on. Setup comes before Initialise.
    Hero() {
        Assets::Load<ServicesData>(ServicesData::ResourcePath)->PoolingService = std::make_shared<EmptyPools>();
        hero.Setup();
        hero.Initialise(view);
    }

    // Writes the direction at length 1, so {-2, 1} steers as hard as {1, 0}; an empty vector is a
    // released stick. The value stays until the next call, so the hero walks on while time runs.
    static void Steer(Vector2 direction) {
        Assets::Load<Core::Template::Joystick::InputVariable>("Variables/InputVariable")
            ->SetValue(Vector3::FromXY(direction.Normalised()));
    }

    SceneObject& AddBall(const char* layer, Vector3 position, float radius, bool isTrigger) {
        auto& ball = world.Add<SphereCollider>(layer);
        ball.SetRadius(radius);
        ball.SetTrigger(isTrigger);
        ball.GetObject().SetLayer(Layers::Find(layer));
        ball.GetTransform().SetPosition(position);
        return ball.GetObject();
    }

    // The enemy is a target with a trigger collider and no damage receiver, so it is there to be
    // aimed at and not to be killed. This may be called before or after Kickstart.
    void ArmAgainstEnemyAt(Vector3 position) {
        auto& target = AddBall("Enemy", position, 0.5f, true).AddComponent<Target>();
        targets.Add(target);
        hero.GetActorWeaponsController().SetPrimaryWeapon(*data.DefaultWeapon);
    }

    // Passes no damage category, so no cooldown holds back a second blow.
    DamageInfoData Hurt(float damage) { return hero.GetDamageReceiver().Receive(damage, nullptr, {}); }
    float Health() const { return hero.GetDamageReceiver().Health(); }
    Vector3 Position() const { return hero.GetTransform().Position(); }
    Animator& Animation() const { return *hero.GetPlayerView()->GetAnimator(); }
    Vector3 Facing() const { return hero.GetPlayerView()->WeaponHolder()->Forward(); }
    SceneObject& Part(const char* path) const { return *hero.GetObject().FindChild(path); }
    Picture& Bar() const { return *Part("Canvas/HPBar/Fill").GetComponent<Picture>(); }

    // Members are built in this order before the constructor body runs: the world registers the
    // types that loading the hero needs, and the data is then read from the finished hero. Keep
    // the world above the hero.
    FixedView view{{200, 200, 200}};
    TestWorld world{{.Registrations = {RegisterAllTypes}}};
    Player& hero = Instantiate(*Assets::Load<Player>(Player::TemplatePath));
    PlayerData& data = hero.GetPlayerData();
    TargetContainerData& targets = *Assets::Load<TargetContainerData>(TargetContainerData::ResourcePath);
};

TEST_F(Hero, WaitsForHisStartThenWalksAtFullSpeed) {
    Steer({0, 1});
    world.RunSteps(10);
    EXPECT_EQ(Position(), Vector3::Zero());
    EXPECT_FALSE(hero.GetDamageReceiver().IsEnabled());

    hero.Kickstart();
    EXPECT_EQ(Health(), 100);
    EXPECT_EQ(data.BaseDamage.GetValue(), 10);
    // 50 steps are one second, so the distance walked equals the speed itself. The two steps after
    // the release would show him sliding on.
    world.RunSteps(50);
    Steer({});
    world.RunSteps(2);
    EXPECT_EQ(Position(), Vector3(0, 0, data.MovementSpeed.GetValue()));
}

TEST_F(Hero, CoversTheSameWayInEveryFrameThoughStepsKeepAnotherBeat) {
    hero.Kickstart();
    Steer({1, 0});
    world.RunFrames(3);
    for (int frame = 0; frame < 30; ++frame) {
        const float before = Position().x;
        world.RunFrames();
        // With 60 frames to 50 steps, some frames contain no step at all. He must still move by a
        // sixtieth of his speed in each, or he would be seen to jerk.
        ASSERT_NEAR(Position().x - before, data.MovementSpeed.GetValue() / 60, 1e-3) << frame;
    }
}

TEST_F(Hero, WadesSlowlyThroughEnemiesAndStopsAtRocks) {
    // Reaches 20 units around the start, so he is inside it for the whole walk.
    AddBall("Enemy", {}, 20, true);
    AddBall("Obstacle", {7, 1, 0}, 1, false);
    hero.Kickstart();
    Steer({1, 0});

    world.Run(1);
    EXPECT_NEAR(Position().x, data.MovementSpeed.GetValue() * data.SlowModifier.GetValue(), 0.15);
    world.Run(2);
    // The rock's near side lies at 7 - 1 = 6, and his own body keeps him half a unit short of it.
    EXPECT_NEAR(Position().x, 5.5, 0.05);
    EXPECT_EQ(Position().y, 0);
}

TEST_F(Hero, IsHurtByWhatHeWalksInto) {
    // The dealer is given the address of this Stat, so it has to live as long as the urchin can
    // hurt.
    const Stat damage = 70;
    SceneObject& urchin = AddBall("Enemy", {2, 0.5f, 0}, 0.5f, true);
    urchin.AddComponent<Interactions::InteractionDefaultController>().RegisterEnter(
        std::make_shared<StandaloneDamageDealer>(
            DamageSource{.Damage = &damage, .Place = urchin.GetTransform(), .Layers = LayerMask::All()}));
    hero.Kickstart();
    const Colour healthy = Bar().GetColour();
    Steer({1, 0});

    ASSERT_TRUE(world.RunUntil([&] { return Health() == 30; }));
    // The bar follows the blow a frame later: 100 - 70 leaves 30, which gives a fill of 0.3.
    world.RunFrames();
    EXPECT_FLOAT_EQ(Bar().Fill(), 0.3f);
    EXPECT_NE(Bar().GetColour(), healthy);
    EXPECT_NE(Rectangle::Of(Part("Canvas/HPBar")).Offset().x, 0);
    EXPECT_EQ(Animation().StateName(), "Hit");
    EXPECT_TRUE(hero.GetObject().GetComponentInChildren<FlashController>()->IsFlashing());

    world.Run(0.5);
    EXPECT_EQ(Animation().StateName(), "Run");
    hero.HealthController().IncrementHealthWithinBounds(5);
    EXPECT_EQ(Bar().GetColour(), healthy);
}

TEST_F(Hero, TakesEachCategoryOnceACooldown) {
    const auto &fire = Assets::Make<DamageCategory>("Fire"), &claws = Assets::Make<DamageCategory>("Claws");
    // The last argument is the cooldown in seconds. The damage returned is what got through, so a
    // refused blow gives 0.
    const auto taken = [&](const DamageCategory* kind) {
        return hero.GetDamageReceiver().Receive(10, kind, {}, 1).Damage;
    };
    hero.Kickstart();

    EXPECT_EQ(taken(&fire), 10);
    EXPECT_EQ(taken(&claws), 10);
    // Blows without a category have no cooldown, so two in a row both count.
    EXPECT_EQ(taken(nullptr), 10);
    EXPECT_EQ(taken(nullptr), 10);
    world.Run(0.9);
    EXPECT_EQ(taken(&fire), 0);
    world.Run(0.2);
    EXPECT_EQ(taken(&fire), 10);
    // Five blows of 10 got through: two of fire, one of claws and two without a category.
    EXPECT_EQ(Health(), 50);
}

TEST_F(Hero, RegeneratesAShareOfHisMaximumEachTick) {
    data.MaxHealth = 200;
    hero.Kickstart();
    Hurt(9);
    world.Run(5);
    EXPECT_EQ(Health(), 191);

    data.HealthRegen = 0.02f;
    // A tick gives 200 * 0.02 = 4, so 191 becomes 195, then 199, and the third stops at 200
    // instead of 203.
    world.RunSteps();
    EXPECT_EQ(Health(), 195) << "the timer has been running all along";
    // Long enough for one tick and too short for two.
    world.Run(1.1);
    EXPECT_EQ(Health(), 199);
    world.Run(1.1);
    EXPECT_EQ(Health(), 200);

    EXPECT_TRUE(Hurt(200).IsDestroyed);
    world.Run(3);
    EXPECT_EQ(Health(), 0);
}

TEST_F(Hero, IsRevivedToNoMoreThanHisMaximum) {
    hero.Kickstart();
    Hurt(100);
    hero.HealthController().IncrementHealthWithinBounds(60);
    EXPECT_EQ(Health(), 60);
    hero.HealthController().IncrementHealthWithinBounds(60);
    EXPECT_EQ(Health(), 100);

    Hurt(130);
    // Negative damage heals. Even the greatest heal a float can hold must end at the maximum, here
    // after a blow that took more than he had.
    Hurt(-std::numeric_limits<float>::max());
    world.RunSteps();
    EXPECT_EQ(Health(), 100);

    // A larger maximum leaves his health as it is, so 100 of 400 fills a quarter of the bar.
    data.MaxHealth = 400;
    world.RunSteps();
    EXPECT_FLOAT_EQ(Bar().Fill(), 0.25f);
}

TEST_F(Hero, TellsHisAnimatorHowHeWalksAgainstHisAim) {
    ArmAgainstEnemyAt({0, 0, 6});
    // He must stand still, or walking would move the enemy away from straight ahead and the
    // expected values would no longer hold.
    data.MovementSpeed = 0;
    hero.Kickstart();
    ASSERT_TRUE(world.RunUntil([&] { return Animation().GetBool("IsAiming"); }));
    EXPECT_TRUE(Animation().GetBool("IsTarget"));

    // The aim is along +z, so the stick's y is forward and its x sideways. Input snaps to one of
    // four directions: the even diagonal {1, 1} goes to forward, while {-2, 1} leans further to
    // the side and becomes {-1, 0}. Both still count as strafing; opposite is for the stick pulled
    // straight back.
    const struct {
        Vector2 Stick, Snapped;
        bool IsStrafing, IsOpposite;
    } cases[] = {
        {{0, 1}, {0, 1}, false, false}, {{1, 0}, {1, 0}, true, false},   {{0, -1}, {0, -1}, true, true},
        {{1, 1}, {0, 1}, true, false},  {{-2, 1}, {-1, 0}, true, false}, {{0, 0}, {0, 0}, false, false},
    };
    for (const auto& it : cases) {
        // Gives the index of the case, which works because the loop takes references; a copy would
        // have another address.
        SCOPED_TRACE(&it - cases);
        Steer(it.Stick);
        world.RunFrames();
        EXPECT_EQ(Vector2(Animation().GetFloat("Horizontal_Input"), Animation().GetFloat("Vertical_Input")),
                  it.Snapped);
        EXPECT_EQ(Animation().GetBool("IsStrafing"), it.IsStrafing);
        EXPECT_EQ(Animation().GetBool("IsAimOppositeInput"), it.IsOpposite);
    }
}

TEST_F(Hero, FacesWhereHeShootsElseWhereHeWalksAndTheBeakKeepsHisHeading) {
    hero.Kickstart();
    Steer({-1, 0});
    world.Run(0.2);
    Steer({});
    world.Run(0.3);
    EXPECT_GT(Dot(Facing(), Vector3::Left()), 0.99f);

    // Placed from where he now stands, so that the enemy is straight ahead and his aim is at a
    // right angle to his last heading, which the ring keeps.
    ArmAgainstEnemyAt(Position() + Vector3{0, 0, 5});
    world.Run(0.6);
    EXPECT_GT(Dot(Facing(), Vector3::Forward()), 0.99f);
    EXPECT_GT(Dot(Part("Ring").GetTransform().Forward(), Vector3::Left()), 0.99f);
}

TEST_F(Hero, AimsWithTheStickOnlyAWeaponThatFindsNoTargets) {
    const Transform& body = Part("Body").GetTransform();
    ArmAgainstEnemyAt({0, 0, 6});
    hero.Kickstart();
    // The stick points right while the target is ahead, so the body shows which of the two guides
    // the aim.
    Steer({1, 0});
    world.RunFrames();
    EXPECT_EQ(body.Forward(), Vector3::Forward());

    hero.GetActorWeaponsController().RemoveWeapon(data.DefaultWeapon);
    world.RunFrames(2);
    auto& blades = *Assets::Load<Weapon::WeaponData>("Data/Weapons/Blades");
    blades.Resources.WeaponModelPath = data.DefaultWeapon->Resources.WeaponModelPath;
    hero.GetActorWeaponsController().SetPrimaryWeapon(blades);
    world.RunFrames();
    EXPECT_EQ(body.Forward(), Vector3::Right());
    EXPECT_FALSE(Animation().GetBool("IsTarget"));
}

TEST_F(Hero, CollectsWhatIsWithinReachAndWithAMagnetWhatIsNot) {
    const auto& near = AddBall("Collectable", {2, 0, 0}, 0.2f, true).AddComponent<Pearl>();
    const auto& far = AddBall("Collectable", {0, 0, 15}, 0.2f, true).AddComponent<Pearl>();
    hero.Kickstart();
    world.Run(1);
    EXPECT_EQ(near.Collected, 1);
    EXPECT_EQ(far.Collected, 0);

    // The far pearl lies 15 away and he has not moved, so it is the cast that brings it in.
    hero.GetPlayerCollectController().Cast(20, 30);
    world.Run(1);
    EXPECT_EQ(far.Collected, 1);
}

TEST_F(Hero, FlashesHisMuzzleOnceForEachShot) {
    ArmAgainstEnemyAt({0, 0, 6});
    auto& flash = hero.GetPlayerView()
                      ->WeaponHolder()
                      ->GetObject()
                      .FindChild("MuzzleFlash")
                      ->AddComponent<ParticleSystem>([](ParticleSystem& it) {
                          // Showing the object must not emit by itself, or there would be a
                          // particle without a shot.
                          it.PlayOnShow = false;
                          it.Bursts = {{}};
                          // Longer than the 3 seconds run below, so no particle has died when they
                          // are counted against the shots.
                          it.Lifetime = {10};
                      });
    std::size_t shots = 0;
    hero.GetActorWeaponsController().GetPrimary()->OnFired.Subscribe(&hero, [&] { ++shots; });
    hero.Kickstart();
    world.Run(3);

    EXPECT_GT(shots, 1u);
    EXPECT_EQ(flash.Particles().size(), shots);
}

TEST_F(Hero, StopsForGoodWhenHeDies) {
    hero.Kickstart();
    // The handler does not look at the value: a change of health counts as death. It is therefore
    // subscribed after Kickstart, and the one blow takes all 100.
    Assets::Load<Variables::FloatVariable>(Variables::PlayerHealthPath)->OnChanged.Subscribe(&hero, [&] {
        hero.PlayerDied();
    });
    // The stick is held throughout, so staying at the origin shows that death stops him and not a
    // lack of input.
    Steer({1, 0});
    Hurt(100);
    world.Run(2);

    EXPECT_EQ(Position(), Vector3::Zero());
    EXPECT_EQ(Animation().StateName(), "Death");
    EXPECT_FALSE(Bar().IsInPlay());
    EXPECT_FALSE(hero.GetActorWeaponsController().IsEnabled());
}

TEST_F(Hero, BeamsUpAndLeavesTheRegistriesWithHisObject) {
    auto& players = *Assets::Load<PlayerContainerData>(PlayerContainerData::ResourcePath);
    // Follows the target until it is removed, so it can be compared while he lives and must be
    // empty at the end.
    const Ref<Target> chased = hero.GetTarget().UntilRemoved();
    hero.Kickstart();
    hero.PlayerBeamingUp();
    world.Run(1.5);
    EXPECT_FALSE(hero.GetPlayerView()->WeaponHolder()->GetObject().IsActive());
    EXPECT_TRUE(players.Contains(hero));
    EXPECT_EQ(targets.FindByName("Player"), chased.Get());

    int removals = 0;
    players.OnRemoved.Subscribe(&players, [&](Player*) { ++removals; });
    hero.GetObject().Destroy();
    world.RunFrames();
    EXPECT_EQ(removals, 1);
    EXPECT_FALSE(chased);
}

TEST_F(Hero, FeelsEveryTickOfAnAreaThoughItsDelayIsHisCooldown) {
    const Stat one = 1;
    hero.Kickstart();
    for (const float delay : {0.1f, 0.3f, 0.5f, 0.7f, 1.f}) {
        // A new category for each round, so the cooldown of one area cannot swallow ticks of the
        // next.
        const auto& fire = Assets::Make<DamageCategory>("Fire" + std::to_string(delay));
        // Ten whole delays fit into a duration of 10.5, and the half left over keeps the last tick
        // clear of the end, where rounding could decide. At 1 damage a tick each area takes 10, so
        // the five take 50 of his 100 and he survives them.
        const auto area = AreaStayDamageDealer::Create({&one, &fire, hero.GetTransform(), LayerMask::All()},
                                                       {.Delay = delay, .Duration = 10.5f * delay},
                                                       world.Add<Interactions::InteractionDefaultController>("Fire"));
        const float before = Health();

        area->OnEnter(hero.GetCollider());
        world.Run(11 * delay);

        EXPECT_EQ(before - Health(), 10) << delay;
    }
}

TEST_F(Hero, GrowsWithTheModifiersAimedAtHisStats) {
    // The tag picks the stat: half of 100 is added to his maximum, while his speed keeps its
    // factor of 1.
    const Stats::StatValue half(Stats::StatValue::Mode::NormalizedPercent, 0.5f);
    Stats::StatModifierSystem::GetInstance().ModifyStat(
        {.Value = half, .SingleTags = {Assets::Load<Stats::SingleTag>("Data/Stats/Hero/MaxHealth")}});

    hero.Kickstart();

    EXPECT_EQ(Health(), 150);
    EXPECT_EQ(data.MovementSpeed.GetTotalModifier(), 1);

    // The shares add up before they are applied: 100 * (1 + 0.5 + 0.5) = 200, not 150 * 1.5 = 225.
    Stats::StatModifierSystem::GetInstance().ModifyStat(
        {.Value = half, .SingleTags = {Assets::Load<Stats::SingleTag>("Data/Stats/Hero/MaxHealth")}});
    world.RunFrames(2);
    EXPECT_EQ(Assets::Load<Variables::FloatVariable>(Variables::PlayerHealthPath)->Max, 200);
}

TEST_F(Hero, GainsALevelByTheTestKeyOnlyOnceHeHasStarted) {
    const auto& level = *Assets::Load<Variables::UIntVariable>(Variables::PlayerLevelPath);
    const auto strike = [&] {
        Input::Feed(KeyEvent{Key::S, KeyAction::Down});
        Input::Feed(KeyEvent{Key::S, KeyAction::Up});
        world.RunFrames(3);
    };

    // Of three strikes the middle one counts: the first comes before he has started and the last
    // after the debug keys are off. The switch is global, so it has to be off again when the test
    // ends.
    Global<DebugKeys>().AreOn = true;
    strike();
    hero.Kickstart();
    strike();
    Global<DebugKeys>().AreOn = false;
    strike();

    EXPECT_EQ(level.Value, 1u);
}

TEST_F(Hero, HandsHisWeaponsToWhoeverTracksTheirDamage) {
    // Must sit on his object before Kickstart, which passes the weapons on.
    struct Tracker : Component, IDamageTracker {
        void Initialise(ActorWeaponsController& weapons, const std::shared_ptr<ISkillSystem>&) override {
            Weapons = &weapons;
        }
        ActorWeaponsController* Weapons = nullptr;
    };
    const auto& tracker = hero.GetObject().AddComponent<Tracker>();

    hero.Kickstart();

    EXPECT_EQ(tracker.Weapons, &hero.GetActorWeaponsController());
}

TEST_F(Hero, IsReportedKilledOnlyWhenHeIsDisposedOf) {
    hero.Kickstart();
    int deaths = 0;
    hero.GetDamageReceiver().OnKilled().Subscribe([&] { ++deaths; });

    // The blow takes all his health, yet OnKilled stays silent, since he may still be revived. It
    // is kept for Dispose, after which his target is gone too.
    Hurt(500);
    EXPECT_EQ(deaths, 0);

    hero.GetDamageReceiver().Dispose();
    world.RunFrames();
    EXPECT_EQ(deaths, 1);
    EXPECT_EQ(targets.Count(), 0);
}

}  // namespace
}  // namespace Veskar::Mirel::Game
