/*
 * Checks how the settings models built into the game are overridden by payloads from remote
 * content. Each refresh starts from the embedded file, then applies the payloads by priority; one
 * that can't be used is reported and skipped, and callers receive copies. Most tests put a
 * scripted provider in place of the content engine. The last one runs the real engine through
 * several starts of the program, with a server folder and the device's own files.
 */
#include <filesystem>
#include <fstream>

#include "engine/assets/Assets.h"
#include "engine/json/Json.h"
#include "gmsdk/contentengine/ContentEngineService.h"
#include "gmsdk/remotesettings/RemoteSettingsService.h"
#include "services/connectivityservice/ConnectivityService.h"
#include "services/timeservice/TimeService.h"
#include "tests/services/OnlineWorld.h"
#include "tests/support/gmsdk/RemoteContent.h"
#include "tests/support/gmsdk/SdkWorld.h"

namespace Veskar::Tests {

using Core::RemoteSettingsService::GameSettingsDataModel;
using Core::RemoteSettingsService::SettingsModel;

struct Chest : SettingsModel<Chest> {
    static constexpr const char* Key = "test.chest.v1";

    // These defaults differ from the embedded 60 and "Crate", so a test can tell from the values
    // whether a model came from the file, from a payload or from neither.
    int Price = 1;
    std::string Name = "Box";
    ORVANE_MEMBERS(Chest, (GameSettingsDataModel), Price, Name)
};

template <class T>
struct Carrier : GameSettingsDataModel {
    // Starts with T() rather than empty, so a model that nothing has filled holds 0 for an int.
    std::optional<T> DataModel = T();
    ORVANE_MEMBERS(Carrier, (GameSettingsDataModel), DataModel)
};

/// Is strict with remote payloads, and checks itself.
struct Lives : SettingsModel<Lives, Carrier<int>> {
    static constexpr const char* Key = "test.lives.v1";

    JsonSettings GetSerializationSettings() const override { return {.RefuseUnknownMembers = true}; }
    void OnPostDeserialisation() override {
        // The throw rejects the payload just read, and the model in use before it stays.
        if (DataModel && *DataModel < 0) throw Error("Nobody has fewer than none.");
    }
};

}  // namespace Veskar::Tests

namespace Veskar::Core::RemoteSettingsService {
namespace {

using Tests::Chest;
using Tests::Lives;
using Source = GameSettingsDataModel::Source;

// Lives carries a "Note" that the type doesn't have: the embedded file is read leniently, while a
// remote payload with the same member is refused. "Gone" has no type here and isn't even an
// object, and must not disturb the others.
constexpr const char* k_builtIn = R"({"UserId": "", "DataModels": {
    "Veskar.Tests.Chest": {"TypeAndVersion": "test.chest.v1", "Priority": 0, "Price": 60, "Name": "Crate"},
    "Veskar.Tests.Lives": {"TypeAndVersion": "test.lives.v1", "Priority": 0, "DataModel": 3, "Note": ""},
    "Veskar.Tests.Gone": 7}})";

RemoteSettingsService SettingsOver(std::shared_ptr<IRemoteContentProvider> content, std::string builtIn = k_builtIn) {
    // Has to be in place before the service is made, which serves the embedded models before any
    // refresh. The service is given the name without its extension.
    Assets::AddFile("Settings/Tested.json", std::move(builtIn));
    return {std::move(content), SettingsTypesOf<Chest, Lives>(), "Settings/Tested"};
}

TEST(RemoteSettings, TheHighestPriorityWinsAndTheEarlierOnATie) {
    // The embedded chest has priority 0. An equal 0 doesn't displace it, a missing priority or a
    // null payload has no effect, and 0.5 is enough to win, with the payload's own TypeAndVersion
    // and DataSource ignored. With 2, 5 and 5 the first 5 wins, so the price is 3.
    const struct {
        std::vector<const char*> Payloads;
        int Price;
        const char* Warning = nullptr;
    } cases[] = {
        {{R"({"Priority": 0, "Price": 2})"}, 60},
        {{R"({"Price": 2})", "null"}, 60, "Without a priority this has no effect: test.chest.v1"},
        {{R"({"Priority": 0.5, "Price": 2, "TypeAndVersion": "other", "DataSource": 1})"}, 2},
        {{R"({"Priority": 2, "Price": 2})", R"({"Priority": 5, "Price": 3})", R"({"Priority": 5, "Price": 4})"}, 3},
    };
    for (const auto& [payloads, price, warning] : cases) {
        OnlineWorld world;
        if (warning) world.ExpectWarning(warning);
        const auto content = std::make_shared<RemoteContent>();
        for (const char* payload : payloads) content->Add(Chest::Key, payload);

        // The service is a temporary that is gone after this line; the copy lives on.
        const auto chest = SettingsOver(content).GetDataModelCopy<Chest>();
        EXPECT_EQ(chest->Price, price) << payloads[0];
        EXPECT_EQ(chest->DataSource, price == 60 ? Source::Embedded : Source::Remote);
        // The winning payloads give no name, so it falls back to the type's default "Box" and not
        // to the embedded "Crate".
        EXPECT_EQ(chest->Name, price == 60 ? "Crate" : "Box") << "a model is replaced whole";
        EXPECT_TRUE(chest->IsValid());
    }
}

TEST(RemoteSettings, EachRefreshBeginsFromTheBuiltInModelsAndCopiesStayAsTheyAre) {
    OnlineWorld world;
    const auto content = std::make_shared<RemoteContent>();
    RemoteSettingsService settings = SettingsOver(content);
    std::vector<int> prices;
    settings.OnRemoteSettingsUpdated.Subscribe([&] { prices.push_back(settings.GetDataModelCopy<Chest>()->Price); });
    // Changes the copy alone; were it the service's own model, the scene below would see 0 instead
    // of 60.
    settings.GetDataModelCopy<Chest>()->Price = 0;
    // Takes its models now, before the remote price arrives, and keeps them through later
    // refreshes.
    const SceneRemoteSettingsDataProvider scene(settings);
    // With no content there is nothing to apply. No update is raised either, since the recorded
    // prices begin with 10.
    EXPECT_FALSE(settings.RefreshSettingsFromContentEngine());

    content->Add(Chest::Key, R"({"Priority": 1, "Price": 10})");
    EXPECT_TRUE(settings.RefreshSettingsFromContentEngine());
    EXPECT_EQ(scene.GetSettingsData<Chest>()->Price, 60);
    content->WithdrawAll();
    // Completing the initialisation refreshes too. With the payload withdrawn the price returns to
    // 60, so the 10 was not carried over.
    world.Await(settings.CompleteInitialisation());
    EXPECT_THAT(prices, testing::ElementsAre(10, 60));

    EXPECT_FALSE(settings.TryGetDataModelCopy<Tests::Carrier<int>>());
    EXPECT_FALSE(settings.GetDataModelCopy<GameSettingsDataModel>());
    world.ExpectError("Unable to retrieve Veskar.Core.RemoteSettingsService.GameSettingsDataModel");
}

TEST(RemoteSettings, ABadPayloadCostsOnlyItself) {
    OnlineWorld world;
    // The bad payloads that could be read have priority 9, so wrongly accepting one would show in
    // the final values. The good chest has just 1 and comes last, so it must be reached in spite
    // of those before it.
    const auto content = std::make_shared<RemoteContent>();
    content->Add("test.nobody.v1", "{}");
    content->Add(Chest::Key, R"({"Priority": 9, "Price": 9})").Type = "zip";
    content->Add(Chest::Key, R"("{ cut")");
    content->Add(Chest::Key, R"({"Priority": 9, "Price": "dear", "shop-token": "hush"})");
    content->Add(Lives::Key, R"({"Priority": 9, "DataModel": 9, "Note": ""})");
    content->Add(Lives::Key, R"({"Priority": 9, "DataModel": -1})");
    content->Add(Chest::Key, R"({"Priority": 1, "Price": 10})");

    const RemoteSettingsService settings = SettingsOver(content);
    EXPECT_EQ(settings.GetDataModelCopy<Chest>()->Price, 10);
    EXPECT_EQ(settings.GetDataModelCopy<Lives>()->DataModel, 3);
    world.ExpectWarning("OTA type not recognised! Type: test.nobody.v1'");
    world.ExpectError("The Json is malformed");
    world.ExpectError("doesn't match some deserialisation rules");
    // The three are the chest with a text for a price, the lives with an unknown member and the
    // lives below zero.
    EXPECT_EQ(world.CountLogged("doesn't match some deserialisation rules"), 3);
    // The complaint about a payload must not quote its contents, as these may hold a secret.
    EXPECT_EQ(world.CountLogged("hush"), 0);
}

TEST(RemoteSettings, ADevelopmentBuildNamesMembersThatNobodyReads) {
    OnlineWorld world;
    const auto content = std::make_shared<RemoteContent>();
    // Unknown members cost a chest nothing but a warning, so the name still arrives. A similar
    // name is suggested for "Prize"; "DataModel" resembles none and is given with its path.
    content->Add(Chest::Key, R"({"Priority": 1, "Prize": 10, "DataModel": {"Price": 10}, "Name": "Tin"})");

    EXPECT_EQ(SettingsOver(content).GetDataModelCopy<Chest>()->Name, "Tin");
    world.ExpectWarning(R"(unknown member "Prize" of Chest, did you mean "Price"?)");
    world.ExpectWarning(R"(unknown member "DataModel" of Chest (path 'DataModel'))");
}

TEST(RemoteSettings, ABuiltInModelThatIsNoGoodIsToldAndServedWithItsDefaults) {
    // In turn: a file without its UserId, a member of the wrong type, a model of an older version,
    // and a file that breaks off. In each case the chest falls back to the type's defaults, so its
    // price is 1 and not 60.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"DataModels": {}})", "doesn't match some deserialisation rules"},
        {R"({"UserId": "", "DataModels": {"Veskar.Tests.Chest": {"Price": []}}})", "probably outdated"},
        {R"({"UserId": "", "DataModels": {"Veskar.Tests.Chest": {"TypeAndVersion": "test.chest.v0", "Priority": 0}}})",
         "has not been merged because it doesn't match the target type and version 'test.chest.v1'"},
        {"{", "Tested.json"},
    };
    for (const auto& [file, complaint] : cases) {
        OnlineWorld world;
        world.AllowAnyLog();
        const auto chest = SettingsOver(std::make_shared<RemoteContent>(), file).GetDataModelCopy<Chest>();
        EXPECT_EQ(ToJsonValue(*chest)["TypeAndVersion"], "INVALID_VALUE");
        EXPECT_EQ(chest->Price, 1);
        EXPECT_GE(world.CountLogged(complaint), 1) << world.LogText();
        EXPECT_EQ(world.CountLogged("The data 'Veskar.Tests.Chest' in the embedded settings"), 1);
    }
}

/// One start of the program, in the application's order.
struct LiveStart : GameManager::SdkWorld {
    using SdkWorld::SdkWorld;

    // The content must have ended its own refresh before the settings complete theirs, or they
    // would find nothing to apply.
    void GoOnline() {
        Connect();
        const Task<> refresh = Content->CompleteInitialisation();
        // The engine moves on through HandleUpdate, so a plain Await would not drive it. The comma
        // operator calls it at each step and then yields whether the refresh has ended.
        EXPECT_TRUE(RunUntil([&] { return Content->HandleUpdate(0), refresh.HasEnded(); }));
        Await(Settings.CompleteInitialisation());
    }
    int Price() const { return Settings.GetDataModelCopy<Chest>()->Price; }

    // Built from the services of the base class, which exist by then. Settings uses Content and
    // therefore has to be declared after it.
    std::shared_ptr<ContentEngineService::ContentEngineService> Content =
        std::make_shared<ContentEngineService::ContentEngineService>(Connectivity, Time, Sdk, "", 300, Files,
                                                                     EncryptedFiles);
    RemoteSettingsService Settings = SettingsOver(Content);
};

TEST(RemoteSettings, AFileOnTheServerChangesAModelAndTheDeviceRemembersIt) {
    const TemporaryFolder phone, liveOps;
    // Breaks off in the middle of the payload. This file and the next must not keep the sound one,
    // sale.json, from taking effect.
    std::ofstream(liveOps / "a-cut.json") << R"({"type": "test.chest.v1", "payload": {"Prio)";
    std::ofstream(liveOps / "b-misfit.json")
        << R"({"type": "test.lives.v1", "payload": {"Priority": 1, "DataModel": []}})";
    std::ofstream(liveOps / "sale.json") << R"({"type": "test.chest.v1", "payload": {"Priority": 1, "Price": 25}})";
    const GameManager::SdkWorldSettings online{.Data = phone.Path(), .Server = {.LiveOpsFolder = liveOps.Path()}};
    {
        LiveStart first(online);
        EXPECT_EQ(first.Price(), 60);
        first.GoOnline();
        EXPECT_EQ(first.Price(), 25);
        EXPECT_EQ(first.Settings.GetDataModelCopy<Lives>()->DataModel, 3);
        first.ExpectWarning("a-cut.json is no live-ops entry");
        first.ExpectError("Impossible to deserialise the remote data");
    }
    // The first restart shows that the online start left the price on the device, the second that
    // a start without a server doesn't wipe it.
    for (int restart = 0; restart < 2; ++restart) {
        LiveStart offline({.Data = phone.Path(), .HasServer = false});
        offline.AllowAnyLog();
        EXPECT_EQ(offline.Price(), 25) << "before any request";
        offline.GoOnline();
        EXPECT_TRUE(offline.Sdk->IsOffline());
        EXPECT_EQ(offline.Price(), 25);
    }

    // Once the server no longer offers the entry, an online start has to give up the remembered
    // price and return to the embedded 60.
    std::filesystem::remove(liveOps / "sale.json");
    LiveStart withdrawn(online);
    withdrawn.AllowAnyLog();
    withdrawn.GoOnline();
    EXPECT_EQ(withdrawn.Price(), 60);
}

}  // namespace
}  // namespace Veskar::Core::RemoteSettingsService
