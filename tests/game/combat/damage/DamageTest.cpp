/*
 * Puts balls with health and areas of damage into a small physics world and checks who loses how
 * much, and in what order observers hear of it. The fixture's source deals 10, so the health left
 * tells the number of hits. Areas and bursts find their victims while the world steps, so those
 * tests must run it before they can expect a loss.
 */
#include "engine/base/Format.h"
#include "engine/physics/Body.h"
#include "game/combat/damage/AreaStayDamageDealer.h"
#include "game/combat/damage/DamageReceiver.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Mirel::Game {
namespace {

// Writes its word into a story shared with other observers, so that one string shows the order of
// their calls. It keeps a reference, so the story must outlive its use.
template <class T>
struct Diary : IObserver<T> {
    Diary(std::string& story, std::string word) : Story(story), Word(std::move(word)) {}
    void OnNext(const T&) override { Story += Word + " "; }
    std::string& Story;
    std::string Word;
};

class Damage : public testing::Test {
protected:
    // Kinematic, so that no force moves it, and a trigger, so that it overlaps others instead of
    // pushing them.
    SceneObject& AddBall(Vector3 position, float radius) {
        SceneObject& object = SceneObject::Create("Ball");
        object.GetTransform().SetPosition(position);
        object.AddComponent<Body>().SetKinematic(true);
        auto& collider = object.AddComponent<SphereCollider>();
        collider.SetRadius(radius);
        collider.SetTrigger(true);
        return object;
    }

    DamageReceiver& AddCrab(Vector3 position, float health) {
        auto& receiver = AddBall(position, 0.5f).AddComponent<DamageReceiver>();
        receiver.SetMaxHealth(health);
        return receiver;
    }

    std::shared_ptr<AreaStayDamageDealer> AddFire(Vector3 position, const AreaStayTiming& timing) {
        SceneObject& object = AddBall(position, 2);
        return AreaStayDamageDealer::Create(SourceAt(object), timing,
                                            object.AddComponent<Interactions::InteractionDefaultController>());
    }

    DamageSource SourceAt(SceneObject& object) { return {&_ten, &_fire, object.GetTransform(), LayerMask::All()}; }

    TestWorld _world;
    const Stat _ten = 10;
    DamageCategory _fire, _lead;
};

TEST_F(Damage, TakesEffectUpToTheHealthLeftAndTellsOfDeathInOrder) {
    const VulnerabilityDictionary vulnerability = {{&_fire, 2}};
    DamageReceiver& crab = AddCrab({}, 50).SetResolver(std::make_unique<VulnerabilityDamageResolver>(vulnerability));
    std::string story;
    const auto drops = std::make_shared<Diary<DestroyObserverParams>>(story, "drops");
    crab.DestroyObservers().Subscribe(std::make_shared<Diary<DestroyObserverParams>>(story, "gone")).Dispose();
    crab.DestroyObservers().Subscribe(std::make_shared<Diary<DestroyObserverParams>>(story, "pool"));
    crab.DestroyObservers().Subscribe(drops);
    // Subscribing the same observer again must not make it hear of the death twice.
    crab.DestroyObservers().Subscribe(drops);
    crab.DamageObservers().Subscribe(std::make_shared<Diary<DamageObserverParams>>(story, "hit"));
    crab.OnKilled().Subscribe([&] { story += "killed "; });

    EXPECT_EQ(crab.Receive(30, &_lead, {}).Damage, 30);
    // The resolver doubles fire, so 15 would be 30, but only 20 of the 50 are left after the first
    // hit, and 20 is what is reported.
    const DamageInfoData last = crab.Receive(15, &_fire, {});

    EXPECT_EQ(last.Damage, 20);
    EXPECT_TRUE(last.IsDestroyed);
    EXPECT_EQ(story, "hit hit killed pool drops ");
}

TEST_F(Damage, ABurstHurtsTheLivingInItsRangeEvenWhenTheHitEndsItsFlight) {
    DamageReceiver &touched = AddCrab({0.5f, 0, 0}, 5), &near = AddCrab({3, 0, 0}, 50), &far = AddCrab({9, 0, 0}, 50);
    AddCrab({-3, 0, 0}, 0);
    SceneObject& grenade = AddBall({}, 0.2f);
    const Stat range = 4;
    const auto dealer = std::make_shared<AreaDamageDealer>(range, SourceAt(grenade));
    grenade.AddComponent<Interactions::InteractionDefaultController>().RegisterEnter(dealer);
    std::string story;
    float effective = 0;
    // Switching the grenade off from within its own hit must not cut the burst short.
    dealer->OnHit.Subscribe([&] { grenade.SetActive(false); });
    dealer->OnDamageEffective.Subscribe([&](float damage) { effective += damage; });
    dealer->OnDestroyed.Subscribe([&] { story += "kill "; });
    dealer->OnDealt.Subscribe(
        [&](DamageDealer&, const DamageParams& dealt) { story += ToText(dealt.DamageDealtTotal()); });

    _world.RunSteps(3);

    // The 20 is the full 10 for each of the two living within 4 m. The effective 15 counts just
    // the 5 that the touched one had left, plus 10. The one at -3 has no health and adds to
    // neither.
    EXPECT_EQ(story, "kill 20");
    EXPECT_EQ(effective, 15);
    EXPECT_FALSE(touched.IsAlive());
    EXPECT_EQ(near.Health(), 40);
    EXPECT_EQ(far.Health(), 50);
}

TEST_F(Damage, ALingeringAreaTicksOnThoseInsideUntilItsTimeIsUp) {
    DamageReceiver &stays = AddCrab({1, 0, 0}, 100), &leaves = AddCrab({-1, 0, 0}, 100), &dies = AddCrab({0, 0, 1}, 10);
    AddFire({}, {.Delay = 0.5f, .Duration = 1.7f});

    // Twenty-five steps make up the 0.5 s delay, so the first tick falls on the last of them.
    // Those at 1.0 and 1.5 s still fit into 1.7 s, a fourth at 2.0 does not: 100 goes down to 70.
    _world.RunSteps(24);
    EXPECT_EQ(stays.Health(), 100);
    _world.RunSteps(1);
    EXPECT_EQ(stays.Health(), 90);

    leaves.GetTransform().SetPosition({-9, 0, 0});
    dies.SetMaxHealth(100.f);  // its next life, which has not entered
    _world.Run(3);
    EXPECT_EQ(stays.Health(), 70);
    EXPECT_EQ(leaves.Health(), 90);
    EXPECT_EQ(dies.Health(), 100);
}

TEST_F(Damage, AnAreaHurtsOnEntryOnlyUntilItsTimeIsUp) {
    // The delay outlasts the duration, so no tick comes and a loss can only stem from the contact
    // itself.
    AddFire({}, {.Delay = 9, .Duration = 1, .IsDamageOnInitialContact = true});
    const DamageReceiver& early = AddCrab({1, 0, 0}, 100);
    _world.Run(2);
    const DamageReceiver& late = AddCrab({-1, 0, 0}, 100);
    _world.Run(1);
    EXPECT_EQ(std::pair(early.Health(), late.Health()), std::pair(90.f, 100.f));
}

TEST_F(Damage, OfTwoAreasThatWouldRemoveEachOtherTheNewerStays) {
    const auto older = AddFire({}, {.Duration = 9}), newer = AddFire({1, 0, 0}, {.Duration = 9});
    // They stand 1 m apart and each looks 1.5 m around itself for fire, so each finds the other.
    for (const auto& area : {older, newer}) {
        auto& checker = area->GetTransform()->GetObject().AddComponent<AreaStayDamageOverlapChecker>();
        checker.SetRadius(1.5f);
        checker.SetDamageCategory(&_fire);
    }

    _world.RunSteps(2);

    EXPECT_EQ(older->GetTransform(), nullptr);
    EXPECT_NE(newer->GetTransform(), nullptr);
}

TEST_F(Damage, AnAreaSparesWhoWasTakenOffTheFieldJustBeforeItsTick) {
    DamageReceiver &culled = AddCrab({1, 0, 0}, 10), &reused = AddCrab({-1, 0, 0}, 100);
    AddFire({}, {.Delay = 0.5f, .Duration = 9});
    _world.RunSteps(24);

    // One step remains before the tick. The first has just the 10 health that a tick would take;
    // the second is moved while switched off, and the area must not go on counting it as inside.
    culled.GetObject().SetActive(false);
    reused.GetObject().SetActive(false);
    reused.GetTransform().SetPosition({-30, 0, 0});
    reused.GetObject().SetActive(true);
    _world.RunSteps(1);

    EXPECT_TRUE(culled.IsAlive());
    EXPECT_EQ(reused.Health(), 100);
}

TEST_F(Damage, AnAreaTicksAsOftenAsItsDelayFitsIntoItsDuration) {
    for (const auto& [delay, duration] : {std::pair{0.3f, 0.9f}, {0.5f, 2.f}, {1.f, 5.f}, {2.f, 6.f}, {0.5f, 10.f}}) {
        // Nobody stands in the fire, so ForceNotifyHit is what makes its ticks heard. The last may
        // fall on the very end: 0.5 in 2 gives 0.5, 1, 1.5 and 2, hence four. The extra 3 s would
        // reveal one too many.
        const auto fire = AddFire({}, {.Delay = delay, .Duration = duration, .ForceNotifyHit = true});
        int ticks = 0;
        fire->OnDealt.Subscribe([&] { ++ticks; });

        _world.Run(duration + 3);

        EXPECT_EQ(ticks, RoundToInt(duration / delay)) << delay << " in " << duration;
    }
}

TEST_F(Damage, HealingStopsAtTheMaximumAndAForcedDeathIsNoHit) {
    const Stat hundred = 100;
    DamageReceiver& crab = AddCrab({}, 0);
    crab.SetMaxHealth(hundred);
    struct Hits : IObserver<DamageObserverParams>, std::vector<float> {
        void OnNext(const DamageObserverParams& hit) override { push_back(hit.Damage); }
    };
    const auto hits = std::make_shared<Hits>();
    crab.DamageObservers().Subscribe(hits);
    std::string story;
    crab.DestroyObservers().Subscribe(std::make_shared<Diary<DestroyObserverParams>>(story, "dead"));

    crab.Increment(25, nullptr);
    crab.Receive(10, nullptr, {});
    crab.Increment(25, nullptr);
    crab.Destroy();

    // Healing is told as negative damage, and only as far as it takes effect: nothing at full
    // health, then 10 of the 25. The forced death adds no entry.
    EXPECT_THAT(*hits, testing::ElementsAre(10, -10));
    EXPECT_EQ(story, "dead ");
    EXPECT_FALSE(crab.IsAlive());
}

}  // namespace
}  // namespace Veskar::Mirel::Game
