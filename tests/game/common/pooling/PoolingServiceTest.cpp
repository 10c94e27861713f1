/*
 * Checks how pools are made, grow, and hand items out and take them back. Most tests go through
 * the service, with a config, a builder that counts what it makes, and a real time scale service
 * whose pause reasons decide when pools may grow. A few use a bare pool to look at the pose and
 * error handling of a single item. Frames are run one by one with an update of the service after
 * each, since making and growing pools is spread over time.
 */
#include "engine/base/Errors.h"
#include "game/common/pooling/Pool.h"
#include "game/common/pooling/PoolingService.h"
#include "game/common/timescale/TimeScaleService.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Mirel::Services {
namespace {

using Config::LimitReachedRule;
using Game::Services::PauseReason;
using Pooling::PoolItem;

// Its address is the key of a pool, and Built counts the builder's calls, which tells a newly made
// item from a reused one.
struct ShellData : Pooling::IPoolData {
    int Built = 0;
};

class Pools : public testing::Test {
protected:
    void Start(Config::PoolBehaviours behaviours) {
        const auto config = std::make_shared<Config::ListedPoolingConfig>();
        config->Behaviours = std::move(behaviours);
        const auto builder = std::make_shared<Pooling::PoolItemBuilder>();
        builder->For<ShellData>([this](ShellData& data) { return ++data.Built, &_world.Add<PoolItem>("Shell"); });
        _pools.Set(config, builder, _timeScale);
        _pools.Initialise();
    }

    void Run(int frames) {
        while (frames-- > 0) _world.RunFrames(1), _pools.Update();
    }

    TestWorld _world;
    Game::Services::TimeScaleService _timeScale;
    // Declared after the world and the time scale it is given, so it is destroyed before them.
    PoolingService _pools;
    ShellData _a, _b;
};

TEST_F(Pools, AreMadeOverTwoSecondsAndGrowByTurnsOnlyWhileAScreenPauses) {
    Start({{&_a, {.StartSize = 2, .TargetSize = 27}}, {&_b, {.StartSize = 1, .TargetSize = 5}}});
    // Creation is spread over 120 frames: at 30 the first pool exists and the second does not, at
    // 115 the work is unfinished, and at 130 it is done.
    Run(30);
    EXPECT_EQ(std::pair(_a.Built, _b.Built), std::pair(2, 0));
    Run(85);
    EXPECT_FALSE(_pools.IsReady());
    Run(15);
    EXPECT_TRUE(_pools.IsReady());

    _timeScale.AddPauseReason(PauseReason::Debug);
    // A pause for Debug alone gives no growth; the reason for the pause counts, not the pause
    // itself.
    Run(60);
    EXPECT_EQ(_b.Built, 1);

    _timeScale.AddPauseReason(PauseReason::UI);
    // Waits for the first growth, so that the 60 frames below count from a known point. Dropping
    // Debug then leaves the game paused by UI, and growth goes on.
    for (int frame = 0; frame < 25 && _a.Built == 2; ++frame) Run(1);
    _timeScale.RemovePauseReason(PauseReason::Debug);
    Run(60);
    // The second pool has reached its target of 5 while the first is at 12 of its 27, so neither
    // had to wait for the other to finish.
    EXPECT_EQ(std::pair(_a.Built, _b.Built), std::pair(12, 5));
}

TEST_F(Pools, NeverHandOneItemToTwoOwners) {
    Start({{&_a, {.StartSize = 2, .GrowSize = 3}}});
    Run(1);
    PoolItem *first = _pools.Get<PoolItem>(&_a), *second = _pools.Get<PoolItem>(&_a);
    const Ref<PoolItem> firstLife(first, first->ThisUse());

    first->Return();
    // A second return of the same item must change nothing, or the pool would hold it twice and
    // give it to two owners.
    first->Return();
    second->Return();
    // No frame runs before the next Get, so the pool has to pass over a destroyed item straight
    // away.
    second->GetObject().Destroy();

    EXPECT_EQ(_pools.Get<PoolItem>(&_a), first);
    // The handle was bound to the item's earlier use; handing the item out anew ends it, though
    // the object is the same.
    EXPECT_FALSE(firstLife);
    // With nothing left to give, the pool grows by 3. The new items have the indices 2 to 4 and
    // the last of them goes out first.
    EXPECT_EQ(_pools.Get<PoolItem>(&_a)->PoolIndex(), 4);
}

TEST_F(Pools, BeginEachLifeAsTheItemWasMade) {
    Pooling::StealPool pool;
    auto& item = _world.Add<PoolItem>("Shell");
    const Quaternion turn = Quaternion::Euler(0, 90, 0);
    // The pose is set before Grow, as the one an item has when it joins the pool is the one each
    // life starts with.
    item.GetTransform().SetLocalPose({}, turn, {2, 2, 2});
    pool.Grow({{&item}});

    for (int life = 0; life < 2; ++life) {
        // The item is not returned between the two rounds, so the second one steals it back while
        // it is in use, with the pose spoilt below.
        ASSERT_EQ(pool.GetItem(), &item);
        EXPECT_EQ(item.GetTransform().LocalScale(), Vector3(2, 2, 2));
        EXPECT_EQ(item.GetTransform().LocalRotation(), turn);
        item.GetTransform().SetLocalPose({1, 0, 0}, {}, {0.1f, 0.1f, 0.1f});
    }
}

TEST_F(Pools, NameWhatCannotBeMadeOnceAndMakeTheRest) {
    struct BrokenData : Pooling::IPoolData {
    } broken;
    const auto config = std::make_shared<Config::ListedPoolingConfig>();
    config->Behaviours = {{&broken, {.StartSize = 2}}, {&_a, {.StartSize = 1}}};
    const auto builder = std::make_shared<Pooling::PoolItemBuilder>();
    builder->For<BrokenData>([](BrokenData&) -> PoolItem* { throw Error("No legs"); });
    builder->For<ShellData>([this](ShellData&) { return &_world.Add<PoolItem>("Shell"); });
    _pools.Set(config, builder, _timeScale);
    _pools.CreateAllPools();

    _world.ExpectError("The pool of BrokenData fails: No legs");
    EXPECT_EQ(_pools.Get<PoolItem>(&broken), nullptr);
    // The failure was logged when the pools were created; asking for an item afterwards gives null
    // without logging it again.
    EXPECT_EQ(_world.CountLogged("No legs"), 1);
    EXPECT_NE(_pools.Get<PoolItem>(&_a), nullptr);
}

TEST_F(Pools, ThatStealTakeTheirLastItemBackOrGiveNone) {
    Start({{&_a, {.StartSize = 2, .LimitReachedRule = LimitReachedRule::Steal}},
           {&_b, {.StartSize = 0, .LimitReachedRule = LimitReachedRule::Steal}}});
    Run(200);
    PoolItem* last = _pools.Get<PoolItem>(&_a);
    _pools.Get<PoolItem>(&_a);

    // Both items are out, so the pool takes back the one it handed out first and builds nothing.
    // The other pool has no item at all, hence nothing to steal, and gives null.
    EXPECT_EQ(_pools.Get<PoolItem>(&_a), last);
    EXPECT_EQ(_a.Built, 2);
    EXPECT_EQ(_pools.Get<PoolItem>(&_b), nullptr);
}

TEST_F(Pools, ServeWhatWasNotConfiguredWithAWarning) {
    Start({});

    // Pools that were not configured still give separate items; the two warnings below are the
    // sole sign of it.
    EXPECT_NE(_pools.Get<PoolItem>(&_a), _pools.Get<PoolItem>(&_a));

    _world.ExpectWarning("ShellData is not present in the pooling config");
    _world.ExpectWarning("its behaviour is null");
}

TEST(Pool, LosesNoItemToAnErrorOnItsWayOutOrBack) {
    struct Brittle : PoolItem {
        void Acquire() override {
            PoolItem::Acquire();
            // The exchange makes the error come once. It is thrown after the base has done its
            // part, so the pool has to take back an item that is already acquired.
            if (std::exchange(Breaks, false)) throw Error("out");
        }
        void OnReturning() override {
            if (std::exchange(Breaks, false)) throw Error("back");
        }
        bool Breaks = true;
    };
    TestWorld world;
    Pooling::Pool pool;
    auto& item = world.Add<Brittle>("Shell");
    pool.Grow({{&item}});

    EXPECT_THROW(pool.GetItem(), Error);
    // The pool has this one item, so getting it again proves that the failed attempt put it back.
    ASSERT_EQ(pool.GetItem(), &item);

    item.Breaks = true;
    EXPECT_THROW(item.Return(), Error);
    // The error reaches the caller, but by then the item is hidden and back in the pool.
    EXPECT_FALSE(item.GetObject().IsActive());
    EXPECT_EQ(pool.GetItem(), &item);
}

}  // namespace
}  // namespace Veskar::Mirel::Services
