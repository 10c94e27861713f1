// What analytics learns from the account, and what it keeps there.

#include "app/AllTypes.h"
#include "engine/assets/Assets.h"
#include "engine/base/Clock.h"
#include "engine/device/TemporaryFolder.h"
#include "game/economy/account/ArenaAccountProgression.h"
#include "game/economy/account/SquadUpgradeState.h"
#include "game/economy/events/GameEvents.h"
#include "game/economy/gear/GearGlobalData.h"
#include "game/progress/telemetry/AnalyticsService.h"
#include "game/progress/telemetry/ArenaTelemetry.h"
#include "game/progress/upgrades/SquadUpgradeService.h"
#include "standins/sinks/ProductAnalyticsSink.h"
#include "tests/support/AccountWorld.h"
#include "tests/support/EventLines.h"

namespace Veskar::Mirel::Game {
namespace {

namespace Analytics = Veskar::Game::Services::Analytics;
using enum CurrencyType;

struct AccountAnalytics : testing::Test {
    AccountAnalytics() {
        analytics.SetGameAccountService(*world.Accounts, *Assets::Load<GearGlobalData>(GearGlobalData::DefaultPath),
                                        true);
        analytics.Initialise("p1");
    }

    std::vector<JsonValue> Sent() const { return EventLines(folder / "events"); }
    /// Each member of `expected` is among the user properties of the next event.
    void ExpectUser(std::string_view expected) {
        analytics.SendEvent(Analytics::AdReturnedEvent());
        const JsonValue user = Sent().back()["user"];
        const JsonValue wanted = JsonValue::Parse(expected);
        for (const auto& [name, value] : wanted.Members()) EXPECT_EQ(user[name].ToJson(), value.ToJson()) << name;
    }

    AccountWorld world{{.Registrations = {RegisterAllTypes}}};
    TemporaryFolder folder;
    Analytics::AnalyticsService analytics{nullptr, std::make_shared<StandIns::ProductAnalyticsSink>(folder / "events")};
};

TEST_F(AccountAnalytics, OnlyGoldAndGemsThatTheActiveAccountSpendsWithAContextAreReported) {
    const CurrencySpentTransactionInfo<> spend(CurrencyChangeReason::Spend, "shop", JsonValue::Object(), "chest", 2);
    const std::shared_ptr<GameAccount> replaced = world.Accounts->ActiveAccount();
    world.SwapAccount();
    world.Accounts->OnActiveAccountChanged();  // told of the same account twice

    replaced->Inventory.ModifyQuantity(Gold, -1, spend);
    world.Account().Inventory.ModifyQuantity(Gold, -2, {CurrencyChangeReason::Spend});
    world.Account().Inventory.ModifyQuantity(BeltBluePrint, -3, spend);
    world.Account().Inventory.ModifyQuantity(Gold, -50, spend);
    world.Account().Inventory.ModifyQuantity(Gem, -5, spend);

    const std::vector<JsonValue> sent = Sent();
    ASSERT_EQ(sent.size(), 2u);
    EXPECT_EQ(sent[0]["properties"]["currency_spent"].AsInteger(), -50);
    EXPECT_EQ(sent[1]["properties"]["context"].Text(), "shop");
    EXPECT_EQ(sent[1]["properties"]["purchase"].Text(), "chest");
}

TEST_F(AccountAnalytics, UserPropertiesTellProgressGearAndCurrencies) {
    GameAccount& account = world.Account();
    account.Dates().Set(GameAccount::CreatedDateKey, Clock::UtcNow() - TimeSpan::FromDays(1.5));
    account.ArenaAccountProgression.CompleteArena(1);
    account.ArenaAccountProgression.SetArenaPlaytime(90, 1);
    account.Strings().Set("gear_inventory", R"([
        { "gear_id": "repeater", "level": 3 }, { "gear_id": "harpoon", "level": 2, "quality": 2, "equipped": true },
        { "gear_id": "oilskin", "level": 4 }, { "gear_id": "unknown", "level": 9, "equipped": true }])");
    world.Set(Gold, 70);
    world.Set(Gem, 8);
    world.Set(Energy, 30);
    world.Set(GlovesBluePrint, 4);

    ExpectUser(R"({
        "flagged_qa": true, "max_arena": 3, "furthest_arena": 2, "furthest_arena_time": 90, "eoc_reached": false,
        "current_inventory_gear_count": { "Weapon": 2, "Chest": 1 },
        "current_gear_level": { "Weapon": 2, "Chest": 0 },
        "current_gear_rarity": { "Weapon": "Blue", "Chest": "" },
        "current_energy": 30, "current_gold": 70, "current_gems": 8,
        "current_blueprints": { "Belt": 0, "Chest": 0, "Gloves": 4, "Necklace": 0, "Shoes": 0, "Weapon": 0 },
        "squad_leader_level": null })");
    EXPECT_NEAR(Sent().back()["user"]["day"].AsDouble().value_or(0), 1.5, 0.01);
}

TEST_F(AccountAnalytics, TheSquadIsToldEvenWhenItsMakerAndItsAccountHaveGone) {
    world.Account().SquadUpgradeState.IncrementSquadMemberLevel("leader");
    world.Account().ArenaAccountProgression.CompleteArena(0);
    auto& squad = *Assets::Load<SquadUpgradeGlobalData>(SquadUpgradeGlobalData::ResourcePath);
    squad.SquadMemberUpgrades.resize(5);
    analytics.SetSquadUpgradeService(std::make_shared<SquadUpgradeService>(
        squad, *world.Accounts, Stats::StatModifierSystem::GetInstance(), analytics));
    world.Set(LeaderToken, 3);
    world.Set(MedicToken, 9);
    world.SwapAccount();

    ExpectUser(R"({
        "current_squad_member_level": { "Lamp-bearer": 2, "Sharpshooter": 1, "Burner": 1, "Scavenger": 1, "Medic": 1 },
        "current_squad_member_tokens": { "Lamp-bearer": 3, "Sharpshooter": 0, "Burner": 0, "Scavenger": 0, "Medic": 9 },
        "squad_leader_level": 2, "current_squad_leader_tokens": 3,
        "squad_members_unlocked": 4, "max_squad_members_unlocked": 5 })");
}

TEST_F(AccountAnalytics, AnySaveFromTheFirstRunOnTakesTheSessionAlongToTheNextLaunch) {
    analytics.StartArena(std::make_shared<Analytics::ArenaTelemetry>(-1, "FTUE", "Slipway", Empty, 0, 1));
    Analytics::SessionTelemetry::RecordSessionAd(analytics.GetSessionTelemetry()->AdsSeen, "Play On");
    EXPECT_EQ(world.Accounts->Saves, 0);
    world.Save();
    world.Restart();

    Analytics::AnalyticsService next(nullptr, std::make_shared<StandIns::ProductAnalyticsSink>(folder / "events"));
    next.Initialise("p1");
    next.TrySendSessionAccountEvent(world.Account().PersistentTelemetry);
    EXPECT_EQ(Sent().back()["event"].Text(), "session_account");
    EXPECT_EQ(Sent().back()["properties"]["session_counter"].AsInteger(), 1);
    EXPECT_EQ(Sent().back()["properties"]["ads_seen"].ToJson(), R"({"Play On":1})");
}

TEST_F(AccountAnalytics, AttemptsAndWinsAreCountedForEachArenaAcrossRestarts) {
    const auto play = [&](int index, const char* arena, Analytics::EndReason reason) {
        analytics.StartArena(
            std::make_shared<Analytics::ArenaTelemetry>(index, "MainProgression", arena, Energy, 5, 1));
        analytics.EndArena(reason);
        world.Save();
        world.Restart();
        const JsonValue told = Sent().back()["properties"];
        return told["total_wins"].Text() + " of " + told["total_attempts"].Text();
    };
    using enum Analytics::EndReason;
    EXPECT_EQ(play(0, "Reef", PlayerLost), "0 of 1");
    EXPECT_EQ(play(0, "Reef", PlayerWon), "1 of 2");
    EXPECT_EQ(play(1, "Marsh", PlayerWon), "1 of 1");
    EXPECT_EQ(play(0, "Reef", PlayerQuit), "1 of 3");
    EXPECT_EQ(Sent().size(), 8u);
}

}  // namespace
}  // namespace Veskar::Mirel::Game
