#include "game/economy/account/ArenaAccountProgression.h"
#include "game/economy/account/GearAccountInventory.h"
#include "game/economy/account/PlayTimeTracker.h"
#include "game/economy/account/RateAppAccountState.h"
#include "game/economy/account/SessionTelemetry.h"
#include "game/economy/account/SquadUpgradeState.h"
#include "game/economy/account/UnlockedFeaturesState.h"
#include "tests/support/AccountWorld.h"

namespace Veskar::Mirel::Game {
namespace {

TEST(GameAccount, ReadsASaveByItsStoredNames) {
    AccountWorld world;
    GameAccount& account = world.SwapAccount(R"({
        "Ints": {"m_data": {"Inv_Gem": 7, "Arena_MaxUnlocked": 2, "Arena_LastPlayed": 1, "Squad_medic_level": 4,
                            "Features_XpUnlock": 2, "Features_SquadMetaUnlocked": 1, "Rate_PopupShownCounter": 3}},
        "Bools": {"m_data": {"EOC_Reached": true}}})");

    EXPECT_EQ(world.Quantity(CurrencyType::Gem), 7);
    EXPECT_EQ(account.ArenaAccountProgression.GetMaxUnlockedArena(), 2);
    EXPECT_EQ(account.ArenaAccountProgression.GetLastPlayedArena(), 1);
    EXPECT_TRUE(account.ArenaAccountProgression.ReachedEOC());
    EXPECT_EQ(account.SquadUpgradeState.IncrementSquadMemberLevel("medic"), 5);
    EXPECT_EQ(account.SquadUpgradeState.GetSquadIdLevelOrDefault("medic"), 5);
    EXPECT_EQ(account.RateAppAccountState.PopupShownCounter(), 3);
    EXPECT_TRUE(account.UnlockedFeaturesState.IsFeatureInState(FeatureType::Xp, FeatureStatusType::Seen));
    EXPECT_TRUE(account.UnlockedFeaturesState.IsFeatureInState(FeatureType::SquadMeta, FeatureStatusType::Unlocked));
    EXPECT_TRUE(account.UnlockedFeaturesState.IsFeatureInState(FeatureType::Gear, FeatureStatusType::Locked));
    EXPECT_THROW(account.UnlockedFeaturesState.GetFeatureState(FeatureType(7)), ArgumentOutOfRangeError);
}

TEST(GameAccount, AnArenaIsNewUntilItIsEntered) {
    AccountWorld world;
    ArenaAccountProgression& arenas = world.Account().ArenaAccountProgression;
    arenas.SetLastPlayedArena(-1);
    EXPECT_EQ(arenas.GetMaxUnlockedArena(), -1);
    EXPECT_EQ(arenas.GetFurthestArena(), 0);

    arenas.CompleteArena(-1);
    EXPECT_EQ(arenas.GetMaxUnlockedArena(), 0);
    EXPECT_FALSE(arenas.IsNewArena(0));

    arenas.CompleteArena(1);
    EXPECT_EQ(arenas.GetLastPlayedArena(), 2);
    EXPECT_EQ(arenas.GetFurthestArena(), 1);
    EXPECT_TRUE(arenas.IsNewArena(2));

    arenas.SetLastPlayedArena(2);
    EXPECT_EQ(arenas.GetFurthestArena(), 2);
    EXPECT_FALSE(arenas.IsNewArena(2));

    arenas.SetArenaPlaytime(120, 1);
    arenas.SetArenaPlaytime(90, 2);
    arenas.SetArenaPlaytime(60, 2);
    arenas.CompleteArena(1);
    EXPECT_EQ(arenas.GetArenaProgressionTime(), 90);
    arenas.CompleteArena(2);
    EXPECT_EQ(arenas.GetArenaProgressionTime(), 0);
}

TEST(GameAccount, ACountAtTheTopOfItsRangeStaysThere) {
    AccountWorld world;
    GameAccount& account =
        world.SwapAccount(R"({"Ints": {"m_data": {"Arena_MaxUnlocked": 2, "Arena_CurrentAttempts": 2147483647}}})");
    account.ArenaAccountProgression.SetLastPlayedArena(2);
    EXPECT_EQ(account.Ints().GetValueOrDefault("Arena_CurrentAttempts"), 2147483647);

    Veskar::Game::Services::Analytics::CountTable adverts = {{"Play On", 2147483647}};
    Veskar::Game::Services::Analytics::SessionTelemetry::RecordSessionAd(adverts, "Play On");
    EXPECT_EQ(adverts["Play On"], 2147483647);
}

TEST(GameAccount, StoresGearAsOneText) {
    AccountWorld world;
    const auto piece = std::make_shared<GearPieceState>(
        GearPieceState{.GearId = "cap", .Quality = GearQualityType::Blue, .Level = 3, .IsEquipped = true});
    world.Account().GearAccountInventory.ModifyAccountGear({piece});
    EXPECT_EQ(world.Account().Strings().GetValueOrDefault("gear_inventory"),
              R"([{"gear_id":"cap","quality":2,"level":3,"disable_merge":false,"equipped":true,"displayed":false}])");
    ++world.Account().GearAccountInventory.LoadAccountGear().at(0)->Level;  // stays unsaved
    EXPECT_EQ(world.Account().GearAccountInventory.LoadAccountGear().at(0)->Level, 3);

    world.ExpectWarning("\"gear_inventory\" cannot be read");
    const std::pair<const char*, std::size_t> cases[] = {
        {"", 0}, {"null", 0}, {"[{", 0}, {R"({"level":1})", 0}, {R"([{"gear_id":null},null,{"gear_id":null}])", 2}};
    for (const auto& [stored, count] : cases) {
        world.Account().Strings().Set("gear_inventory", stored);
        EXPECT_EQ(world.Account().GearAccountInventory.LoadAccountGear().size(), count) << stored;
    }
}

TEST(GameAccount, EverySaveStoresThePlayTimeOfAllLaunches) {
    AccountWorld world;
    world.Run(10);  // with another account
    world.SwapAccount(R"({"Durations": {"m_data": {"TOTAL_PLAY_TIME": "00:01:00"}}})");
    for (int save = 0; save < 2; ++save) {
        world.Run(1.3);
        world.Save();
    }
    EXPECT_NEAR(world.Account().PlayTimeTracker.GetTotalPlayTimeInSeconds(), 62.6, 0.1);

    world.Restart();
    EXPECT_EQ(world.Account().Durations().GetValueOrDefault("TOTAL_PLAY_TIME"), TimeSpan::FromSeconds(62));
}

}  // namespace
}  // namespace Veskar::Mirel::Game
