// The service with its real adapters, read from the files that their stand-ins write.

#include "engine/assets/Assets.h"
#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/device/TemporaryFolder.h"
#include "game/combat/hero/PlayerData.h"
#include "game/economy/events/GameEvents.h"
#include "game/progress/telemetry/AnalyticsService.h"
#include "game/progress/telemetry/ArenaTelemetry.h"
#include "services/account/BufferedContainers.h"
#include "services/buildmanager/BuildData.h"
#include "services/buildmanager/Types.h"
#include "standins/sinks/AttributionSink.h"
#include "standins/sinks/ProductAnalyticsSink.h"
#include "tests/support/EventLines.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Game::Services::Analytics {
namespace {

using Inventory::CurrencyType;
using Mirel::Game::GearQualityType;

std::string KeysOf(const JsonValue& table) {
    std::vector<std::string> keys;
    for (const auto& member : table.Members()) keys.push_back(member.Name);
    return Join(keys, " ");
}

struct AnalyticsServiceTest : testing::Test {
    AnalyticsServiceTest() { Launch(); }

    void Launch() {
        analytics.emplace(std::make_shared<StandIns::AttributionSink>(folder / "attribution"),
                          std::make_shared<StandIns::ProductAnalyticsSink>(folder / "events"));
    }
    std::vector<JsonValue> Sent() const { return EventLines(folder / "events"); }
    JsonValue UserOfTheNextEvent() {
        analytics->SendEvent(AdReturnedEvent());
        return Sent().at(Sent().size() - 1)["user"];
    }
    /// As a save of the account leaves it.
    JsonValue StoredSession() {
        stored.SaveEntry(*analytics->GetSessionTelemetry());
        return JsonValue::Parse(accountStrings.GetValueOrDefault("telemetry_session"));
    }

    TestWorld world{{.Registrations = {BuildManager::RegisterTypes}}};
    TemporaryFolder folder;
    Framework::Account::BufferedDictionary<std::string> accountStrings;
    PersistentTelemetry stored{accountStrings};
    std::optional<AnalyticsService> analytics;
};

/// Its counters all differ, so that none can pass for another.
ArenaTelemetry LostRun() {
    ArenaTelemetry run(1, "MainProgression", "Reef", CurrencyType::Energy, 5, 3);
    run.StartTime = DateTime::Utc(2031, 3, 4, 15, 6, 7);
    run.EndReason = EndReason::PlayerLost;
    run.LogProgress(0, 0, 0);
    run.GoldGathered = 20;
    run.LogProgress(60, 35, 4);
    run.LogProgress(60, 99, 2);
    run.TimeTaken = 130;
    run.ArenaTime = 110;
    run.ArenaTotalWins = 11;
    run.ArenaTotalAttempts = 12;
    run.PrimaryWeapon = "Rifle";
    run.PlayerAttackStat = 13;
    run.PlayerHealthStat = 14;
    run.CurrentCharacterLevel = 15;
    run.RevivesUsed = 16;
    run.TotalArenaXP = 17;
    run.ObjectivesCount = 18;
    run.ObjectivesList = "Nest, Egg";
    using enum Mirel::Game::PickupCounter;
    for (const auto& [counter, times] :
         {std::pair{MagnetsUsed, 6}, {BombsUsed, 7}, {HealthPacksUsed, 8}, {GoldChestsOpened, 9}}) {
        for (int time = 0; time < times; ++time) run.Count(counter);
    }
    for (const auto& [track, times] : {std::pair{&ArenaTelemetry::TrackElitePhase, 21},
                                       {&ArenaTelemetry::TrackEliteEnemyDeath, 22},
                                       {&ArenaTelemetry::TrackObjectiveSpawned, 23},
                                       {&ArenaTelemetry::TrackObjectiveAttempted, 24}}) {
        for (int time = 0; time < times; ++time) (run.*track)();
    }
    run.TrackObjectiveCompleted("Nest", 7.5f);
    run.ActiveSkills = {{"Fire Ring", 2}, {"Shield", 1}};
    run.SquadMembersSelected = {"Medic", "Burner"};
    run.SquadMemberTokensAdded["Medic"] = 25;
    run.SquadMemberActiveTime = {{"Medic", 42.5f}, {"Burner", 10}};
    run.LogArenaCurrencyAwards(CurrencyType::Gold, 100);
    run.LogArenaCurrencyAwards(CurrencyType::Gem, 26);
    run.LogArenaCurrencyAwards(CurrencyType::WeaponBluePrint, 5);
    run.LogArenaGearAwards(std::vector<AwardedGear>(2, {"sword_01", GearQualityType::Blue, 3}));
    return run;
}

TEST_F(AnalyticsServiceTest, EveryEventOfTheCatalogueArrivesWithItsKeysInOrder) {
    const ArenaTelemetry run = LostRun();
    SessionTelemetry session;
    session.LoadPersistentKeys(JsonValue::Parse(
        R"({"session_counter": 1, "ads_requested": {"a": 2}, "ads_started": {"b": 3}, "ads_seen": {"c": 4},
            "ads_clicked": {"d": 5}, "ads_unfilled": 6, "ads_seen_why": {"e": 7}, "framerate_mean": 58,
            "framerate_p1": 20, "framerate_p5": 40, "framerate_p50": 60, "load_time": 8, "context": "push"})"));
    PurchaseContentsData contents;
    contents.ProcessCurrencyPayout(CurrencyType::Gold, 60);
    contents.ProcessCurrencyPayout(CurrencyType::Gold, 40);
    contents.ProcessCurrencyPayout(CurrencyType::MedicToken, 5);
    contents.ProcessGearPayout("sword_01", GearQualityType::Blue, 3);
    const auto alsoPaid = JsonValue::Parse(R"({"blueprints_spent": 4, "squad_leader_tokens_spent": "abc"})");
    const auto impression = JsonValue::Parse(
        R"({"ad_provider": "net", "price": 0.5, "lifetime_revenue": null, "mediation_ad_unit_id": "unit",
            "creative_id": "film", "provider_impression_id": "raw", "provider_placement_id": "other"})");
    const struct {
        GameEvent Event;
        const char* Name;
        const char* Properties;
    } catalogue[] = {
        {FirstLaunchEvent(), "first_launch", R"({"sampling_rate": 100})"},
        {ArenaStartEvent(run), "arena_start",
         R"({"mode": "MainProgression", "arena_id": 2, "arena_data": "Reef", "energy_spent": 5,
             "starting_squad_members": 3, "sampling_rate": 100})"},
        {ArenaAccountEvent(run), "arena_account",
         R"({"mode": "MainProgression", "arena_id": 2, "arena_data": "Reef", "energy_spent": 5,
             "start_time": "2031-03-04T15:06:07Z", "time_taken": 130, "arena_time": 110, "outcome": "PlayerLost",
             "total_wins": 11, "total_attempts": 12, "primary_weapon": "Rifle", "player_attack_stat": 13,
             "player_health_stat": 14, "character_level": 15, "revives_used": 16, "magnets_used": 6, "bombs_used": 7,
             "health_packs_used": 8, "arena_power_reached": 4, "arena_power_buildup": "0:0, 60:4",
             "active_skills_count": 2, "active_skills": "Fire_Ring:2 , Shield:1 ", "passive_skills_count": 0,
             "passive_skills": "", "skill_damage_output": null, "skill_damage_effect": null, "total_arena_xp": 17,
             "arena_xp_buildup": "0:0, 60:35", "gold_added": 100, "gold_buildup": "60:20", "gems_added": 26,
             "blueprints_added": {"WeaponBluePrint": 5},
             "reward_added": "Gold:100, Gem:26, WeaponBluePrint:5, sword_01_Blue_3:2",
             "gear_added": {"sword_01_Blue_3": 2}, "gold_chests_opened": 9, "elite_enemy_count": 21,
             "elite_enemies_defeated": 22, "objectives_count": 18, "objectives_list": "Nest, Egg",
             "objectives_spawned": 23, "objectives_attempted": 24, "objectives_completed": 1,
             "objectives_clear_times": ["Nest:7.5"], "squad_members_selected": ["Medic", "Burner"],
             "squad_member_active_time": "1_Medic:42.5, 2_Burner:10", "squad_member_tokens_added": {"Medic": 25},
             "sampling_rate": 100})"},
        {SessionAccountEvent(session), "session_account",
         R"({"session_counter": 1, "session_duration": 0.0, "ads_requested": {"a": 2}, "ads_started": {"b": 3},
             "ads_seen": {"c": 4}, "ads_clicked": {"d": 5}, "ads_unfilled": 6, "ads_seen_why": {"e": 7},
             "framerate_mean": 58, "framerate_p1": 20, "framerate_p5": 40, "framerate_p50": 60, "load_time": 8.0,
             "context": "manual", "sampling_rate": 100})"},
        {CurrencySpentEvent({"gear_upgraded", CurrencyType::Gold, -50, "sword_01", 1, alsoPaid}), "currency_spent",
         R"({"context": "gear_upgraded", "currency_type": "Gold", "currency_spent": -50, "purchase": "sword_01",
             "quantity": 1, "blueprints_spent": "4", "squad_member_tokens_spent": "", "squad_leader_tokens_spent": 0,
             "sampling_rate": 100})"},
        {GearChestOpenedEvent({"ShopOffer", "chest", contents}), "gear_chest_opened",
         R"({"context": "ShopOffer", "chest_type": "chest",
             "gear_contents": {"Gold": 100, "Gems": 0, "Energy": 0, "BeltBluePrint": 0, "ChestBluePrint": 0,
                 "GlovesBluePrint": 0, "NecklaceBluePrint": 0, "ShoesBluePrint": 0, "WeaponBluePrint": 0,
                 "Gear": [{"GearPieceId": "sword_01", "Rarity": "Blue", "Level": 3, "Quantity": 1}]},
             "sampling_rate": 100})"},
        {FTUEEvent({2, "Move", 1.5f}), "ftue",
         R"({"step_name": "Move", "step_number": 2, "time_taken": 1.5, "sampling_rate": 100})"},
        {GearMergedEvent({"merge_all",
                          {{"Belt", GearQualityType::Grey, 1, "Rope"}},
                          {{"Belt", GearQualityType::Green, 2, "Rope"}}}),
         "gear_merged",
         R"({"context": "merge_all", "merged_gear": [{"Slot": "Belt", "Rarity": "Grey", "Level": 1, "GearName": "Rope"}],
             "merge_outcome": [{"Slot": "Belt", "Rarity": "Green", "Level": 2, "GearName": "Rope"}],
             "sampling_rate": 100})"},
        {AdWatchEvent({"Play On", impression}), "ad_watched",
         R"({"game_placement_id": "Play On", "ab_group": "", "ad_provider": "net", "currency_code": "",
             "lifetime_revenue": 0.0, "placement_id": "", "placement_name": "", "placement_type": "", "price": 0.5,
             "price_accuracy": "", "provider_impression_id": "unit", "provider_name": "ironsource",
             "provider_placement_id": "film", "sampling_rate": 100})"},
        {AdReturnedEvent(), "ad_returned", R"({"sampling_rate": 100})"},
        {RateAppEvent(RateAppEvent::ResultDeclined), "rate_app",
         R"({"sampling_rate": 100, "result_action": "declined"})"},
    };

    analytics->Initialise("p1");
    for (const auto& entry : catalogue) analytics->SendEvent(GameEvent(entry.Event));
    analytics->SendEvent(LevelWonEvent());  // has no rate

    const std::vector<JsonValue> sent = Sent();
    const std::vector<JsonValue> attributed = EventLines(folder / "attribution");
    ASSERT_EQ(sent.size(), std::size(k_sampledEventNames));
    ASSERT_EQ(attributed.size(), sent.size());
    for (std::size_t index = 0; const auto& [event, name, properties] : catalogue) {
        const JsonValue expected = JsonValue::Parse(properties);
        EXPECT_EQ(sent[index]["event"].Text(), name);
        EXPECT_EQ(sent[index]["properties"].ToJson(), expected.ToJson());
        EXPECT_EQ(attributed[index]["event"].Text(), name);
        EXPECT_EQ(KeysOf(attributed[index]["properties"]), KeysOf(expected) + " " + KeysOf(sent[index]["user"]));
        ++index;
    }
}

TEST_F(AnalyticsServiceTest, NobodyIsToldBeforeItIsInitialised) {
    analytics->SendEvent(FirstLaunchEvent());
    analytics->Initialise("");

    world.ExpectError("UserProperties are null");
    EXPECT_TRUE(Sent().empty());
    EXPECT_TRUE(EventLines(folder / "attribution").empty());
}

TEST_F(AnalyticsServiceTest, WithoutOutsidePartiesEventsGoToTheLog) {
    analytics.emplace(nullptr, nullptr);
    analytics->Initialise("p1");
    analytics->SendEvent(FirstLaunchEvent());
    EXPECT_EQ(world.CountLogged("AnalyticsProvider::[SendEvent]</color> first_launch - {"), 1);
}

TEST_F(AnalyticsServiceTest, ProductAnalyticsMayNotLocateThePlayerOrReadTheDevicesIds) {
    struct Party : Core::Analytics::IAmplitudeSdk {
        void SetDisabledTracking(const Core::Analytics::DisabledTracking& disabled) override {
            Forbidden.clear();
            for (const auto& [fact, isDisabled] : disabled)
                if (isDisabled) Forbidden.push_back(fact);
        }
        void SetOptOut(bool) override {}
        void SetUserProperties(const PropertyTable&) override {}
        void LogEvent(const std::string&, const PropertyTable&) override {}
        std::string DeviceId() const override { return ""; }

        std::vector<std::string> Forbidden;
    };
    const auto party = std::make_shared<Party>();
    analytics.emplace(nullptr, party);
    analytics->Initialise("p1");
    EXPECT_THAT(party->Forbidden, testing::UnorderedElementsAre("dma", "idfa", "idfv", "ip_address", "lat_lng"));
}

TEST_F(AnalyticsServiceTest, UserPropertiesAreFreshForEveryEventButThoseOfTheDevice) {
    using BuildManager::StoreVendor;
    BuildManager::Build::Data().StoreVendor = StoreVendor::GooglePlay;
    analytics->Initialise("p1");
    const std::string baseKeys =
        "gm_id vram ram cpu_clock cpu_cores screen_density user_sampling_assignment store notif_allowed "
        "client_timestamp coppa_segment user_experiments experiment_name experiment_groups";
    EXPECT_EQ(KeysOf(UserOfTheNextEvent()), baseKeys);

    auto& hero = Assets::Make<Mirel::Game::PlayerData>();
    analytics->SetPlayerData(&hero);
    analytics->TrySendSessionAccountEvent(stored);
    analytics->Initialise("p1");
    BuildManager::Build::Data().StoreVendor = StoreVendor::Amazon;
    hero.MaxHealth = 120;
    Clock::PassTime(7);
    Clock::SetUtcNow(DateTime::Utc(2031, 3, 4, 15, 6, 7));

    const JsonValue user = UserOfTheNextEvent();
    EXPECT_EQ(KeysOf(user), baseKeys + " session_time current_player_stats");
    EXPECT_EQ(user["store"].Text(), "GooglePlay");
    EXPECT_EQ(user["client_timestamp"].Text(), "2031-03-04T15:06:07");
    EXPECT_EQ(user["session_time"].AsDouble(), 7);
    EXPECT_EQ(user["current_player_stats"]["MaxHealth"].AsDouble(), 120);
    EXPECT_EQ(KeysOf(user["current_player_stats"]),
              "MovementSpeed SlowModifier MaxHealth CollectRadius HealthRegen HealthRegenTickSeconds "
              "ExperienceMultiplier GoldMultiplier BaseDamage DefaultWeapon");

    analytics->Initialise("p2");
    EXPECT_EQ(UserOfTheNextEvent()["store"].Text(), "Amazon");
    EXPECT_EQ(UserOfTheNextEvent()["gm_id"].Text(), "p2");
}

TEST_F(AnalyticsServiceTest, EachLaunchReportsOnceOnThoseBeforeIt) {
    analytics->Initialise("p1");
    EXPECT_EQ(analytics->GetSessionTelemetry(), nullptr);
    Clock::PassTime(3.9);
    analytics->TrySendSessionAccountEvent(stored);
    for (int seen = 0; seen < 2; ++seen) {
        SessionTelemetry::RecordSessionAd(analytics->GetSessionTelemetry()->AdsSeen, "Play On");
    }
    Clock::PassTime(60);
    analytics->TrySendSessionAccountEvent(stored);
    EXPECT_TRUE(Sent().empty());
    EXPECT_EQ(StoredSession()["session_counter"].AsInteger(), 1);

    Launch();
    analytics->Initialise("p1");
    for (int menus = 0; menus < 2; ++menus) analytics->TrySendSessionAccountEvent(stored);

    ASSERT_EQ(Sent().size(), 1u);
    const JsonValue report = Sent()[0]["properties"];
    EXPECT_EQ(report["session_counter"].AsInteger(), 1);
    EXPECT_EQ(report["load_time"].AsDouble(), 3);
    EXPECT_EQ(report["ads_seen"].ToJson(), R"({"Play On":2})");
    EXPECT_EQ(StoredSession()["session_counter"].AsInteger(), 2);
}

TEST_F(AnalyticsServiceTest, EveryMenuStoresTheFrameRateOfThisLaunch) {
    const auto playASecondAndGoToTheMenu = [&](int frames) {
        while (frames-- > 0) analytics->Update();
        Clock::PassTime(1);
        analytics->TrySendSessionAccountEvent(stored);
    };
    analytics->Initialise("p1");
    playASecondAndGoToTheMenu(60);
    EXPECT_EQ(StoredSession()["framerate_mean"].AsInteger(), 60);

    playASecondAndGoToTheMenu(31);
    EXPECT_EQ(StoredSession()["framerate_mean"].AsInteger(), 45);
    EXPECT_EQ(StoredSession()["framerate_p1"].AsInteger(), 31);
    EXPECT_EQ(StoredSession()["framerate_p50"].AsInteger(), 60);
}

TEST_F(AnalyticsServiceTest, NoStoredSessionStopsTheMenu) {
    const struct {
        const char* Entry;
        int CounterAfter;
    } cases[] = {
        {R"({"session_counter": 2.5})", 3},
        {R"({"session_counter": 3.5, "ads_seen": [1], "ads_clicked": {"a": "b"}})", 5},
        {R"({"session_counter": null})", 1},
        {R"({"session_counter": 1e30})", 1},
        {R"({"session_counter": 2147483647})", 2147483647},
        {R"({"session_counter": 4)", 1},
        {"[4]", 1},
        {"", 1},
    };
    world.ExpectWarning(R"(The stored "telemetry_session" cannot be read)");

    for (const auto& [entry, counterAfter] : cases) {
        accountStrings.Set("telemetry_session", entry);
        Launch();
        analytics->Initialise("p1");
        analytics->TrySendSessionAccountEvent(stored);
        EXPECT_EQ(StoredSession()["session_counter"].AsInteger(), counterAfter) << entry;
    }
}

}  // namespace
}  // namespace Veskar::Game::Services::Analytics
