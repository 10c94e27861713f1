#include "engine/base/Errors.h"
#include "game/combat/weapons/firing/Behaviours.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Mirel::Game::Weapon {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

/// A step that floats hold exactly, so that the tests can count on every tie.
constexpr float k_step = 0.125f;

struct Trigger {
    explicit Trigger(const IBehaviourData& data) : Behaviour(MakeBehaviour(&data)) {
        Behaviour->Prepare([this] { Shots.push_back(Step); });
        Behaviour->OnWillFire.Subscribe([this](float seconds) { Announced.push_back(seconds); });
    }

    Trigger& Hold(int steps) {
        for (const int end = Step + steps; Step < end; ++Step)
            if (Behaviour->OnUpdate(k_step)) Fired.push_back(Step);
        return *this;
    }

    std::unique_ptr<FiringBehaviour> Behaviour;
    int Step = 0;
    std::vector<int> Shots;  // the step of each
    std::vector<int> Fired;
    std::vector<float> Announced;
};

template <class Data = ContinuousData>
Data Rated(float fireRate, float capacity = 100, float reloadTime = 0) {
    Data data;
    data.FireRate = fireRate;
    data.MagCapacity = capacity;
    data.ReloadTime = reloadTime;
    return data;
}

struct Behaviours : testing::Test {
    TestWorld World;
};

TEST_F(Behaviours, ContinuousFireEmptiesItsMagazineAndReloads) {
    const ContinuousData data = Rated(2, 3, 1);
    Trigger trigger(data);
    trigger.Hold(25);

    // The clock of the rate stands still during the reload, which takes the steps 11 to 18.
    EXPECT_THAT(trigger.Shots, ElementsAre(0, 5, 10, 22));
    EXPECT_EQ(trigger.Fired, trigger.Shots);
    EXPECT_THAT(trigger.Announced, ElementsAre(0.5f, 0.5f, 0.5f, 0.5f)) << "none after the third, one after the reload";
}

TEST_F(Behaviours, AResetCostsAWholeIntervalAndANewRateCountsAtOnce) {
    ContinuousData data = Rated(2);
    Trigger trigger(data);
    trigger.Hold(4).Behaviour->Reset();
    EXPECT_EQ(trigger.Behaviour->GetTimeToShoot(), 0.5f);
    trigger.Hold(5);
    data.FireRate = 8;
    EXPECT_THAT(trigger.Hold(4).Shots, ElementsAre(0, 8, 10, 12));
}

TEST_F(Behaviours, NoRateNeverFiresAndNoMagazineReloadsBeforeEveryShot) {
    const ContinuousData still = Rated(0);
    EXPECT_THAT(Trigger(still).Hold(50).Shots, IsEmpty());

    const ContinuousData muzzleLoader = Rated(100, 0, 0.5f);
    EXPECT_THAT(Trigger(muzzleLoader).Hold(12).Shots, ElementsAre(3, 7, 11));
}

TEST_F(Behaviours, ABurstWaitsOutTheShotsItLacks) {
    auto data = Rated<BurstData>(1);
    data.BurstFireRate = 4;

    // Half a second for the two missing shots (steps 4 to 8), a second between bursts, then a shot's interval.
    data.ShotsPerBurst = 2;
    EXPECT_THAT(Trigger(data).Hold(24).Shots, ElementsAre(0, 3, 19, 22));

    data.ShotsPerBurst = 4;
    EXPECT_THAT(Trigger(data).Hold(24).Shots, ElementsAre(0, 3, 6, 9, 21));
}

TEST_F(Behaviours, TheDelayRhythmCountsEveryOtherPhaseAsFired) {
    DelayData data;
    data.DelayStamp = 0.25f;
    Trigger trigger(data);
    trigger.Hold(10);

    EXPECT_THAT(trigger.Shots, ElementsAre(0, 3, 6, 9));
    EXPECT_THAT(trigger.Fired, ElementsAre(3, 4, 5, 9));
}

TEST_F(Behaviours, AnInstantVolleyComesOncePerReset) {
    InstantData data;
    data.Capacity = 3.9f;
    Trigger trigger(data);
    trigger.Hold(20);
    EXPECT_THAT(trigger.Announced, ElementsAre(0, 0));

    trigger.Behaviour->Reset();
    EXPECT_THAT(trigger.Hold(5).Shots, ElementsAre(0, 0, 0, 20, 20, 20));
    EXPECT_THAT(trigger.Fired, ElementsAre(0, 20));
}

TEST_F(Behaviours, ARoundingErrorCostsNoShot) {
    InstantData data;
    data.Capacity = 2.9999998f;
    EXPECT_EQ(Trigger(data).Hold(1).Shots.size(), 3u);
}

TEST_F(Behaviours, ALoopGoesOnWhenItsMagazineGrowsAtTheEndOfACycle) {
    LoopData data;
    data.Capacity = 1;
    data.Duration = 0.5f;
    Trigger trigger(data);
    trigger.Hold(9);
    data.Capacity = 2;

    EXPECT_THAT(trigger.Hold(8).Shots, ElementsAre(0, 5, 10, 10, 15, 15));
}

TEST_F(Behaviours, DataThatNothingFitsIsRefused) {
    struct Odd : IBehaviourData {
    } odd;
    EXPECT_THROW(MakeBehaviour(&odd), ArgumentOutOfRangeError);
    EXPECT_THROW(MakeBehaviour(nullptr), ArgumentOutOfRangeError);
}

}  // namespace
}  // namespace Veskar::Mirel::Game::Weapon
