// What a run is started with, and what it leaves in the account.

#include "engine/assets/Require.h"
#include "framework/flow/FlowStack.h"
#include "framework/flow/mono/AppMono.h"
#include "game/arena/timeline/data/ArenaData.h"
#include "game/combat/hero/Player.h"
#include "game/combat/hero/VariableDamageReceiver.h"
#include "game/economy/account/ArenaAccountProgression.h"
#include "game/economy/account/RateAppAccountState.h"
#include "game/economy/gear/GearService.h"
#include "game/progress/rewards/ArenaRewardsService.h"
#include "game/screens/run/EndToast.h"
#include "game/shell/GameSceneMono.h"
#include "tests/support/EventLines.h"
#include "tests/support/Follows.h"
#include "tests/support/shell/Launch.h"

namespace Veskar::Mirel::Game {
namespace {

const GameTransitionData& Transition() {
    return Assets::Require<GameTransitionData>(GameTransitionData::ResourcePath);
}

VariableDamageReceiver& TheHero() {
    return Scenes::FindComponent<GameSceneMono>()->GetPlayer().GetDamageReceiver();
}

void Lose(Launch& game) {
    TheHero().Receive(TheHero().Health(), nullptr, {});
    ASSERT_TRUE(game.Reaches("FSLoseScreen"));
}

/// "arena_start FTUE 0", with the arena's mode and id where the event has them.
std::vector<std::string> EventsOf(const Phone& phone) {
    std::vector<std::string> events;
    for (const JsonValue& line : EventLines(phone.Data / "analytics/events.jsonl")) {
        events.push_back(line["event"].Text());
        const JsonValue& facts = line["properties"];
        if (facts.Find("mode")) events.back() += " " + facts["mode"].Text() + " " + facts["arena_id"].ToJson();
    }
    return events;
}

TEST(BetweenRuns, TheFirstWinGivesGearAndTheNextArenaAndBothAreSavedAtOnce) {
    const Phone phone;
    std::size_t gearAtFirst = 0;
    {
        Launch game(phone);
        ASSERT_TRUE(game.Reaches("FSFtueGame"));
        gearAtFirst = game.Account().GearAccountInventory.LoadAccountGear().size();
        game.WinRun();
    }
    Launch game(phone, {.HasNetwork = false});
    ASSERT_TRUE(game.Reaches("FSGame"));
    EXPECT_EQ(game.Account().GearAccountInventory.LoadAccountGear().size(), gearAtFirst + 1);
    EXPECT_TRUE(game.Account().RateAppAccountState.HasWonLastArena());
    EXPECT_THAT(EventsOf(phone),
                testing::ElementsAre("first_launch", "arena_start FTUE 0", "ftue", "arena_account FTUE 0",
                                     "session_account", "arena_start MainProgression 1"));
}

TEST(BetweenRuns, ALossKeepsItsLootAndTheArenaAndAWinMovesOn) {
    const Phone phone;
    Launch(phone).WinFirstArena();
    Launch game(phone);
    ASSERT_TRUE(game.Reaches("FSGame"));
    const auto energy = game.Account().Inventory.GetQuantity(CurrencyType::Energy);
    AppService<ArenaRewardsService>()->AddCurrencyReward(CurrencyType::Gold, 77);
    Lose(game);

    ASSERT_TRUE(game.Reaches("FSGame"));
    EXPECT_EQ(Transition().ArenaProgressionIndex, 0);
    EXPECT_THAT(game.Server->SaveOf("player-1").value(), testing::HasSubstr("5077"));
    game.WinRun();

    ASSERT_TRUE(game.Reaches("FSGame"));
    EXPECT_EQ(Transition().ArenaProgressionIndex, 1);
    EXPECT_EQ(game.Account().Inventory.GetQuantity(CurrencyType::Energy), energy);
}

TEST(BetweenRuns, GearCountsOnceInEveryRun) {
    const Phone phone;
    Launch game(phone, {.Arena = "Data/Arena/SeaFloor"});
    ASSERT_TRUE(game.Reaches("FSGame"));
    const auto bare = TheHero().MaxHealth();
    GearService& gear = *AppService<GearService>();
    const GearPiece coat =
        GearPiece::Create(*gear.GetGearGlobalData().FtueGearPieces->GearPieceData.at(0), GearQualityType::Grey, 1);
    gear.AddGear({coat});
    gear.EquipGear(*coat.State, true);

    std::vector<decltype(TheHero().MaxHealth())> healths;
    for (int run = 0; run < 2; ++run) {
        Lose(game);
        ASSERT_TRUE(game.Reaches("FSGame"));
        healths.push_back(TheHero().MaxHealth());
    }
    EXPECT_GT(healths[0], bare);
    EXPECT_EQ(healths[1], healths[0]);
}

TEST(BetweenRuns, TheEndToastLeadsIntoTheSameArenaOrToTheMainScene) {
    for (const auto& [input, scene] : {std::pair{"Restart", GameSceneName}, {"MainMenu", MainSceneName}}) {
        const Phone phone;
        Launch game(phone);
        ASSERT_TRUE(game.Reaches("FSFtueGame"));
        game.Place(R"({"Template": "Prefabs/UI/EndToast"})");
        GameSceneMono::Instance()->Stack().Push(std::make_shared<FSEndToast>(FSEndToastParams{"The sea is back."}));
        ASSERT_TRUE(Follows(game, "wait FSEndToast \n expect Info The sea is back. \n check"));

        game.Path.clear();
        ASSERT_TRUE(Follows(game, Format("tap {0} \n wait FSFtueGame \n wait 1", input)));
        EXPECT_EQ(game.Path.at(0), scene);
    }
}

TEST(BetweenRuns, AChosenArenaCountsByItsPlaceInTheList) {
    struct Case {
        const char* Arena;
        const char* State;
        int Index;
    };
    const Case cases[] = {{"Data/Arena/Slipway", "FSFtueGame", -1},
                          {"Data/Arena/SeaFloor", "FSGame", 0},
                          {"Data/Arena/AutomationArena/ArenaAutomated1", "FSGame", -1}};
    for (const auto& [arena, state, index] : cases) {
        SCOPED_TRACE(arena);
        const Phone phone;
        Launch game(phone, {.Arena = arena});
        ASSERT_TRUE(game.Reaches(state));
        EXPECT_EQ(Transition().ArenaProgressionIndex, index);
        game.WinRun();
        EXPECT_EQ(game.Account().ArenaAccountProgression.GetMaxUnlockedArena(), index + 1);

        ASSERT_TRUE(game.Reaches("FSGame"));
        EXPECT_EQ(Transition().ArenaData->Path(), arena);
    }
}

}  // namespace
}  // namespace Veskar::Mirel::Game
