// From the first frame to the first run.

#include <filesystem>
#include <fstream>

#include "engine/assets/Require.h"
#include "engine/device/Device.h"
#include "engine/device/Lifecycle.h"
#include "engine/reflect/TypeInfo.h"
#include "framework/flow/mono/AppMono.h"
#include "game/arena/timeline/data/ArenaData.h"
#include "game/economy/account/ArenaAccountProgression.h"
#include "game/economy/energy/EnergyService.h"
#include "game/shell/AppExtensions.h"
#include "game/shell/DeferredServices.h"
#include "game/shell/cloud/ICloudServices.h"
#include "game/shell/startup/FMLoadingScreen.h"
#include "standins/http/Faults.h"
#include "tests/support/Follows.h"
#include "tests/support/Soak.h"
#include "tests/support/shell/Belongings.h"
#include "tests/support/shell/PhoneDisk.h"

namespace Veskar::Mirel::Game {
namespace {

using testing::ElementsAre;

void WriteConfig(const Phone& phone, const std::string& document) {
    std::filesystem::create_directories(*phone.LiveOps / "config");
    std::ofstream(*phone.LiveOps / (Device::IsDebugBuild() ? "config/staging.json" : "config/production.json"))
        << document;
}

std::string MinimumOf(const std::string& version) {
    return R"({"Other": 1, "VersionSettings": {"ForcedMinVersion": ")" + version + R"("}})";
}

/// They are called in this order each frame, and a service may count on all those before it.
TEST(Startup, TheApplicationKeepsItsServicesInTheirOrder) {
    const Phone phone;
    const Launch game(phone);
    std::vector<std::string> names;
    const auto& registry = Framework::Flow::Mono::AppMono::Instance()->ServiceManager();
    for (const auto* service : registry.GetServicesImplementing<Framework::Service::IService>())
        names.push_back(ShortName(typeid(*service)));

    EXPECT_THAT(names, ElementsAre("FlowSpyService", "FlowService",  //
                                   "ConsentService", "GameContentService", "GameDLCService", "GamePlayerStateService",
                                   "GameQORVServiceRunner", "GameLocalisationService", "AnalyticsService",
                                   "GameAccountService", "CurrencySpendConfirmationService", "RateAppGameService",
                                   "MaterialMapperService", "HapticService", "AdsService", "EnergyService",
                                   "ShopService", "PlayOnService", "TimeScaleService", "AudioService",
                                   "SettingsService", "ApplicationPauseService", "ArenaProgressionService",  //
                                   "DeferredOrvaneService", "DeferredGameManagerService",
                                   "DeferredContentEngineService", "DeferredCommandService"));
}

TEST(Startup, TheFirstLaunchAsksForConsentBeforeAnythingLeavesThenLoadsTheFirstArena) {
    const Phone phone;
    Launch game(phone);
    game.Run(5);
    EXPECT_EQ(game.TopState(), "FSConsentPopup");
    EXPECT_EQ(game.Server->RequestCount(), 0u);
    EXPECT_FALSE(std::filesystem::exists(phone.Data / "analytics/events.jsonl"));
    EXPECT_EQ(Lifecycle::FrameRateTarget(), 60);
    EXPECT_FALSE(Input::IsMultiTouchEnabled());

    ASSERT_TRUE(Follows(game, "tap Accept \n wait FSLoadingScreen \n check \n wait FSFtueTransition"));
    ASSERT_TRUE(game.Reaches("FSFtueGame"));
    EXPECT_THAT(game.Path, ElementsAre("StartupScene", "FSInitialiseServices", "FSInitialiseConsent", "FSConsentFlow",
                                       "FSConsentPopup", "FSConsentFlow", "FSInitialiseServices", "FSLoadingScreen",
                                       "FSIntegrateQORV", "FSLoadSave", "FSInitialiseAccountServices",
                                       "FSLoadingScreen", "FSFtueTransition", "GameScene", "FSFtueGame"));
    EXPECT_FALSE(Scenes::FindComponent<FMLoadingScreen>());
    EXPECT_EQ(Assets::Require<GameTransitionData>(GameTransitionData::ResourcePath).ArenaProgressionIndex, -1);
    EXPECT_EQ(game.Account().Inventory.GetQuantity(CurrencyType::Gold), 5000);
    EXPECT_THAT(game.Server->PlayerIds(), ElementsAre("player-1"));
    EXPECT_EQ(game.Server->ConsentOf("player-1", "terms-of-service"), true);

    EXPECT_FALSE(AppService<Veskar::Game::DeferredGameManagerService>());
    EXPECT_FALSE(AppService<Veskar::Game::DeferredContentEngineService>());
    EXPECT_FALSE(AppService<Veskar::Game::DeferredOrvaneService>());
}

TEST(Startup, WithProgressItAsksNothingAndLeavesForTheMainSceneSoonAfterTwoSeconds) {
    const Phone phone;
    Launch(phone).WinFirstArena();

    Launch game(phone, {.Later = TimeSpan::FromMinutes(1)});
    ASSERT_TRUE(game.Reaches("FSGame"));
    EXPECT_THAT(game.Path,
                ElementsAre("StartupScene", "FSInitialiseServices", "FSInitialiseConsent", "FSInitialiseServices",
                            "FSLoadingScreen", "FSIntegrateQORV", "FSLoadSave", "FSInitialiseAccountServices",
                            "FSLoadingScreen", "MainScene", "FSTransitionScreen", "GameScene", "FSGame"));
    EXPECT_THAT(game.TimeOf["MainScene"] - game.TimeOf["FSLoadingScreen"],
                testing::AllOf(testing::Gt(1.99), testing::Lt(2.3)));
    EXPECT_EQ(Assets::Require<GameTransitionData>(GameTransitionData::ResourcePath).ArenaProgressionIndex, 0);
}

TEST(Startup, WithoutServerOrNetworkANewPlayerAndAnOldOneGetIn) {
    const std::pair<const char*, LaunchSettings> ways[] = {{"no server", {.HasServer = false}},
                                                           {"no network", {.HasNetwork = false}}};
    for (const auto& [name, settings] : ways) {
        SCOPED_TRACE(name);
        const Phone fresh;
        const Phone used;
        Launch(used).WinFirstArena();
        for (const auto& [phone, run] : {std::pair{&fresh, "FSFtueGame"}, {&used, "FSGame"}}) {
            Launch game(*phone, settings);
            game.AllowAnyLog();
            EXPECT_TRUE(game.Reaches(run));
            for (const LogEntry& entry : game.Entries()) EXPECT_LT(entry.Level, LogLevel::Error) << entry.Message;
        }
    }
}

/// Time limits run in real seconds, 5 for the clock's request and 17 for any other: `SOAK=1` waits for them all.
TEST(Startup, AFullDiskKeepsNoNewPlayerOutAndCostsHimNothingOnceThereIsRoom) {
    const Phone phone;
    PhoneDisk disk;
    std::vector<std::string> won;
    {
        Launch game(phone, disk.Use());
        game.ExpectError("No space left");
        ASSERT_TRUE(game.Reaches("FSConsentPopup"));
        disk.GoWrongAt(0, DiskFault::RunsFull);
        ASSERT_TRUE(game.Reaches("FSFtueGame"));
        game.WinRun();
        won = BelongingsOf(game.Account());

        disk.Recover();
        Lifecycle::SetFocus(false);
    }
    Launch game(phone, disk.Use({.Later = TimeSpan::FromHours(1)}));
    ASSERT_TRUE(game.Reaches("FSTransitionScreen"));
    EXPECT_EQ(BelongingsOf(game.Account()), won);
}

TEST(Startup, AServerThatFallsSilentOnlyDelaysIt) {
    constexpr std::size_t clockRequest = 4;
    constexpr std::size_t requests = 7;
    const Phone first;
    Launch(first).WinFirstArena();

    for (std::size_t answered = 0; answered < requests; ++answered) {
        if (answered != clockRequest && !IsSoaking()) continue;
        const Phone phone(first);
        Launch game(phone);
        game.AllowAnyLog();
        for (std::size_t request = answered; request < 50; ++request) game.Server->Spoil(request, Faults::Silence());
        EXPECT_TRUE(game.Reaches("FSTransitionScreen", 60)) << answered;
        EXPECT_GT(game.TimeOf["MainScene"], 5) << answered;
    }
}

TEST(Startup, OnlyAMinimumAboveTheBuildsVersionForcesTheUpdate) {
    struct Case {
        std::string Document;
        const char* State;
        const char* Warning = nullptr;
    };
    const Case cases[] = {
        {MinimumOf("1.3.0"), "FSForceUpdatePopup"},
        {MinimumOf("1.2.0"), "FSFtueGame"},
        {"{}", "FSFtueGame"},
        {MinimumOf("soon"), "FSFtueGame", "The version settings cannot be read"},
    };
    for (const auto& [document, state, warning] : cases) {
        const Phone phone;
        WriteConfig(phone, document);
        Launch game(phone);
        if (warning) game.ExpectWarning(warning);
        ASSERT_TRUE(game.Reaches(state)) << document;
        game.Run(3);
        EXPECT_EQ(game.TopState(), state) << document;
    }
}

TEST(Startup, TheLastGoodConfigurationHoldsUntilTheCloudTellsAnother) {
    const Phone phone;
    WriteConfig(phone, "{");
    {
        Launch game(phone);
        game.ExpectWarning("is no configuration");
        game.ExpectWarning("No Appropriate Version Settings Founds");
        EXPECT_TRUE(game.Reaches("FSFtueTransition"));
    }
    WriteConfig(phone, MinimumOf("2.0"));
    EXPECT_TRUE(Launch(phone).Reaches("FSForceUpdatePopup"));

    WriteConfig(phone, "{");
    EXPECT_TRUE(Launch(phone, {.HasNetwork = false}).Reaches("FSForceUpdatePopup"));
    {
        Launch game(phone);
        game.ExpectWarning("is no configuration");
        EXPECT_TRUE(game.Reaches("FSForceUpdatePopup"));
    }
    std::filesystem::remove_all(*phone.LiveOps / "config");
    EXPECT_TRUE(Launch(phone).Reaches("FSFtueTransition"));
}

TEST(Startup, ACloudThatBreaksOffCountsAsAFailedRequest) {
    struct BrokenCloud final : Veskar::Game::ICloudServices {
        Task<> Step(std::string name) {
            if (name == BreaksAt) throw Error("The cloud has burst.");
            co_return;
        }
        Task<> Initialise(std::string) override { return {}; }
        bool IsSignedIn() const override { return false; }
        Task<> SignInAnonymously() override { return Step("sign-in"); }
        bool HasInternetConnection() const override { return true; }
        void SetConfigEnvironment(std::string) override {}
        Task<> FetchConfig() override { return Step("fetch"); }
        const JsonValue& Config() const override { return Held; }

        std::string BreaksAt;
        JsonValue Held = JsonValue::Parse(MinimumOf("1.3.0"));
    };
    // Only a fetch that was begun hands over what the device holds.
    for (const auto& [step, state] : {std::pair{"sign-in", "FSFtueGame"}, {"fetch", "FSForceUpdatePopup"}}) {
        const Phone phone;
        Launch game(phone);
        game.AllowAnyLog();
        const auto cloud = std::make_shared<BrokenCloud>();
        cloud->BreaksAt = step;
        Global<Veskar::Game::AppExtensions>().Cloud = cloud;
        EXPECT_TRUE(game.Reaches(state)) << step;
        EXPECT_EQ(game.CountLogged("Config Request Status: Failed"), 1) << step;
    }
}

TEST(Startup, RemoteSettingsThatMakeNoSenseNeitherStopItNorTakeAnythingAway) {
    const std::pair<const char*, const char*> models[] = {
        {"energy", R"({"DefaultEnergyAmount": -5, "MaxEnergyAmount": 30, "AbsoluteMaximum": -1,
            "EnergyRegenerationTime": 0, "EnergyRegenerationQuantity": -9, "CurrencyAmount": -300})"},
        {"playon", R"({"CurrencyAmount": -30, "PlayOnAmount": -1})"},
        {"shop", R"({"Sections": [{"Type": "Packs"}, {"Type": "GearChests", "GearChests": [{"ItemId": "it"}]}]})"},
        {"arenaprogression", R"({"FtueArenaDataPath": "Nowhere", "ArenaEntryList": [{"ArenaDataPath": "Atlantis"}]})"},
    };
    const Phone phone;
    for (const auto& [name, model] : models) {
        std::ofstream(*phone.LiveOps / Format("{0}.json", name))
            << R"({"type": "corvale.)" << name << R"(-settings-model.v1", "payload": {"Priority": 1, "DataModel": )"
            << model << "}}";
    }
    // The second start finds them on the device, before it has an account.
    for (const double days : {0, 40}) {
        Launch game(phone, {.Later = TimeSpan::FromDays(days)});
        game.AllowAnyLog();
        ASSERT_TRUE(game.Reaches(days == 0 ? "FSFtueGame" : "FSGame"));
        EXPECT_GT(game.CountLogged("Arena Path is not valid: Atlantis"), 0);
        EXPECT_EQ(AppService<Energy::EnergyService>()->Data().AbsoluteMaximum, -1);
        EXPECT_EQ(game.Account().Inventory.GetQuantity(CurrencyType::Gold), 5000);
        EXPECT_EQ(game.Account().Inventory.GetQuantity(CurrencyType::Energy), 30);

        game.Account().ArenaAccountProgression.CompleteArena(GameTransitionData::FirstArenaIndex);
        game.Await(game.Account().RequestSave(true, true));
    }
}

TEST(Startup, AnyOtherSceneOfTheGameAsTheFirstGoesByWayOfIt) {
    for (const char* scene : {MainSceneName, GameSceneName}) {
        const Phone phone;
        EXPECT_TRUE(Launch(phone, {.Scene = scene}).Reaches("FSFtueGame")) << scene;
    }
}

}  // namespace
}  // namespace Veskar::Mirel::Game
