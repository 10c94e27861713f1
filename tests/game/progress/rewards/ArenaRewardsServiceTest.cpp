#include "app/AllTypes.h"
#include "engine/assets/Require.h"
#include "game/combat/drops/DropProviders.h"
#include "game/combat/hero/PlayerData.h"
#include "game/combat/pickups/DropFactory.h"
#include "game/common/stats/StatModifierSystem.h"
#include "game/economy/gear/GearService.h"
#include "game/progress/rewards/ArenaRewardsService.h"
#include "game/progress/telemetry/AnalyticsService.h"
#include "game/progress/telemetry/ArenaTelemetry.h"
#include "tests/support/AccountWorld.h"
#include "tests/support/game/PoolsOnDemand.h"

namespace Veskar::Mirel::Game {
namespace {

namespace Analytics = Veskar::Game::Services::Analytics;
using enum CurrencyType;
using testing::ElementsAre;
using testing::Pair;

class ArenaRewards : public testing::Test {
protected:
    ArenaRewards() {
        _analytics.ArenaTelemetry = std::make_shared<Analytics::ArenaTelemetry>(0, "", "", Empty, 0, 0);
        _world.Set(Gold, 100);
    }

    void EarnAHaul() {
        _rewards.AddCurrencyReward(ChestBluePrint, 2);
        _rewards.AddCurrencyReward(Gold, 30);
        _rewards.AddGearPieceReward(GearPiece::Create(_oilskin, GearQualityType::Green, 2));
    }

    AccountWorld _world{{.Registrations = {RegisterAllTypes}}};
    GearService _gear{Assets::Require<GearGlobalData>("Data/Gear/GearGlobalData"), _world.Account().Inventory,
                      Stats::StatModifierSystem::GetInstance(), _world.Account().GearAccountInventory,
                      Assets::Require<PlayerData>(PlayerData::DefaultPath)};
    GearPieceData& _oilskin = *_gear.GetGearPieceDataById("oilskin");
    Analytics::AnalyticsService _analytics{nullptr, nullptr};
    const Stat _goldMultiplier{1.5f};
    ArenaRewardsService _rewards{&_world.Account().Inventory, &_gear, _goldMultiplier, &_analytics};
};

TEST_F(ArenaRewards, OnlyGoldIsMultipliedAndEachFindIsRoundedDownByItself) {
    std::vector<std::pair<CurrencyType, int>> totals;
    _rewards.OnArenaTotalCurrencyUpdated.Subscribe(
        [&](CurrencyType type, int total) { totals.emplace_back(type, total); });

    _rewards.AddCurrencyReward(Gold, 3);
    _rewards.AddCurrencyReward(Gem, 3);
    _rewards.AddCurrencyReward(Gold, 3);
    _rewards.AddCurrencyReward(Gem, -1);

    EXPECT_THAT(totals, ElementsAre(Pair(Gold, 4), Pair(Gem, 3), Pair(Gold, 8), Pair(Gem, 2)));
}

TEST_F(ArenaRewards, ArePaidOnceAsAwardsAndKeptByTheNextSave) {
    std::vector<std::pair<CurrencyType, CurrencyChangeReason>> changes;
    _world.Account().Inventory.AddDelegate([&](CurrencyType type, auto, auto, const CurrencyTransactionInfo& info) {
        changes.emplace_back(type, info.CurrencyChangeReason);
    });
    EarnAHaul();
    EXPECT_THAT(changes, testing::IsEmpty());

    _rewards.GiveRewards();
    _rewards.GiveRewards();

    EXPECT_THAT(changes, ElementsAre(Pair(ChestBluePrint, CurrencyChangeReason::Award),
                                     Pair(Gold, CurrencyChangeReason::Award)));
    EXPECT_THAT(_analytics.ArenaTelemetry->RewardAdded,
                ElementsAre(Pair("ChestBluePrint", 2), Pair("Gold", 45), Pair("oilskin_Green_2", 1)));
    EXPECT_EQ(_world.Accounts->Saves, 0);

    _world.Save();
    _world.Restart();
    EXPECT_EQ(_world.Quantity(Gold), 145);
    EXPECT_EQ(_world.Quantity(ChestBluePrint), 2);
    EXPECT_THAT(_world.Account().GearAccountInventory.LoadAccountGear(),
                ElementsAre(testing::Pointee(testing::Field(&GearPieceState::GearId, "oilskin"))));
}

TEST_F(ArenaRewards, GearAndBlueprintsOnTheGroundAreRolledByTheirArenasOdds) {
    EmptyPools pools;
    DropFactory factory({.Rewards = &_rewards, .GearRewards = &_rewards});
    for (const char* path : {"Data/Drops/KingsCourt/Gear", "Data/Drops/KingsCourt/Blueprints"}) {
        const auto provider = factory.GetProvider(Assets::Require<DropData>(path), DropSpawner(pools, nullptr));
        for (int count = 0; count < 800; ++count) As<ICollectableProvider>(provider.get())->Collect();
    }

    ASSERT_EQ(_rewards.GearPieces.size(), 800u);
    const auto isBelt = [](const GearPiece& piece) { return piece.State->GearId.ends_with("belt"); };
    EXPECT_NEAR(std::ranges::count_if(_rewards.GearPieces, isBelt), 300, 50);
    for (const GearPiece& piece : _rewards.GearPieces) EXPECT_EQ(piece.State->Level, 4);
    EXPECT_EQ(_rewards.Currencies.size(), 6u);
    EXPECT_NEAR(_rewards.Currencies[BeltBluePrint], 600, 100);
}

TEST_F(ArenaRewards, ARunThatIsGivenUpPaysNothing) {
    EarnAHaul();
    EXPECT_TRUE(_rewards.HasGearReward(_oilskin));
    EXPECT_FALSE(_rewards.HasGearReward(*Assets::Copy(_oilskin)));

    _rewards.DiscardRewards();
    _rewards.GiveRewards();

    EXPECT_EQ(_world.Quantity(Gold), 100);
    EXPECT_FALSE(_gear.HasNewGearItem());
}

}  // namespace
}  // namespace Veskar::Mirel::Game
