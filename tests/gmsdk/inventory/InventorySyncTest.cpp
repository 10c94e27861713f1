/*
 * Plays the inventory service against a scripted server and checks that items won on a device
 * reach the server once, whatever fails on the way. `Shelf` is the server's memory and takes a
 * push just under the next version; `ItemWorld` wires it to the HTTP routes and drives one start
 * of a game. A restart is a new `ItemWorld` over the same shelf and folder. `CutsOfAStart` copies
 * shelf and folder ahead of changes to the disk, and tests resume from these copies. Many expected
 * amounts build on a first start with an empty shelf, which pushes 3 gems as version 1.
 */
#include <filesystem>
#include <list>

#include "engine/base/Format.h"
#include "engine/base/Random.h"
#include "gmsdk/inventory/GMInventoryService.h"
#include "gmsdk/sessions/AuthData.h"
#include "gmsdk/transport/Exceptions.h"
#include "gmsdk/transport/GMConfig.h"
#include "services/connectivityservice/ConnectivityService.h"
#include "services/datastore/IDataStoreManager.h"
#include "services/files/EncryptedFileSystem.h"
#include "services/timeservice/TimeService.h"
#include "standins/http/Faults.h"
#include "tests/support/FaultyDisk.h"
#include "tests/support/Soak.h"
#include "tests/support/gmsdk/RequestTable.h"

namespace Veskar::GameManager {
namespace {

using ServiceProviders::GMInventoryService;

const std::string k_definitionsType = "application/vnd.veskar.inventory.definitions.v1+json";
const std::string k_itemsType = "application/vnd.veskar.inventory.v1+json";
const std::string k_versionType = "application/vnd.veskar.inventory.version.v1+json";
// A new player gets 3 gems; fuel begins at 0 and stops at 12. The links lead on to the items and
// version routes, so the player's own answer needs to link no further than this document.
const std::string k_definitions = R"({"items": [{"item-id": "gem", "initial": 3},
    {"item-id": "fuel", "min-value": 0, "max-value": 12, "name": "Fuel", "purchase-protection": true,
     "component-view": {"icon": "can"}, "accumulation": {"rate": 30}}],
    "links": [{"rel": "items", "href": "https://api.veskar.example/items"},
              {"rel": "version", "href": "https://api.veskar.example/items/version"}]})";

/// What the server keeps of a player's items.
struct Shelf {
    int Version = 0;
    std::map<std::string, int> Items;

    void AddFromAnotherDevice(const std::string& id, int count) {
        // A count of 0 still raises the version, which gives a newer version with equal items.
        Items[id] += count;
        ++Version;
    }
    Answer Show() const {
        DataModel::InventoryRequestModel shown{Version};
        for (const auto& [id, quantity] : Items) shown.items.push_back({id, quantity});
        return {.Body = ToJson(shown), .ContentType = k_itemsType};
    }
    Answer Patch(const std::string& body) {
        const auto sent = *FromJson<DataModel::InventoryRequestModel>(body);
        // A push names the version it wants to create. With the shelf at 1, a push for 2 is taken;
        // if another device has made 2 already, the same push gets 409 and changes nothing.
        if (sent.version != Version + 1) return {.Status = 409};
        Version = sent.version;
        // Quantities are totals, not differences, so they overwrite. Items the push leaves out
        // keep their amount.
        for (const auto& item : sent.items) Items[item.itemId] = item.quantity;
        return Show();
    }
};

/// Calls `Before` ahead of every change to the disk.
template <class Files>
struct Watched : Files {
    Watched(const std::string& folder, std::function<void()> before) : Files(folder), Before(std::move(before)) {}
    void SaveFile(const std::string& path, std::string_view contents) override {
        // Runs ahead of the write, so a copy of the folder made in the callback shows the disk as
        // if the game had ended just before this change.
        Before();
        Files::SaveFile(path, contents);
    }
    void DeleteFile(const std::string& path) override {
        Before();
        Files::DeleteFile(path);
    }
    void MoveFileAndOverwrite(const std::string& from, const std::string& to) override {
        Before();
        Files::MoveFileAndOverwrite(from, to);
    }
    std::function<void()> Before;
};

/// One start of a game with items.
struct ItemWorld : SdkWorld {
    // The routes below hold `shelf` by reference, so it has to outlive this world.
    explicit ItemWorld(Shelf& shelf, const std::string& folder = {}, IDisk& disk = SystemDisk())
        : SdkWorld({.Data = folder, .Disk = &disk}) {
        Server->On("GET", "/players/{id}", [](const ServedRequest& request) {
            return Answer{.Body = R"({"player-id": ")" + request.Segments.at("id") + R"(", "links":
                              [{"rel": "inventory", "href": "https://api.veskar.example/definitions"}]})",
                          .ContentType = "application/vnd.veskar.players.player.v2+json"};
        });
        Server->On("GET", "/definitions", Answer{.Body = k_definitions, .ContentType = k_definitionsType});
        // Asks the shelf at the time of the request. A fixed answer would hide what other devices
        // and earlier pushes have changed.
        Server->On("GET", "/items", [&shelf](const ServedRequest&) { return shelf.Show(); });
        Server->On("GET", "/items/version", [&shelf](const ServedRequest&) {
            return Answer{.Body = R"({"version":)" + ToText(shelf.Version) + "}", .ContentType = k_versionType};
        });
        Server->On("PATCH", "/items", [&shelf](const ServedRequest& request) { return shelf.Patch(request.Body); });
    }

    // Returns after pending pushes have settled, so an online start on an empty shelf leaves the
    // server with 3 gems under version 1.
    void Start(bool offline = false) {
        Await(Sdk->Connect(offline));
        Await(Service().BuildInventory());
        Settle();
    }
    void Settle() { Await(Items().WaitForPendingTransactionsCompleteAsync()); }
    // Does not wait for the push, so a test that looks at the server afterwards calls Settle
    // first.
    void Give(const std::string& id, int count) {
        std::vector<std::string> errors;
        EXPECT_TRUE(Items().TryAddItem(id, count, errors));
    }
    // Pushes are counted from the beginning of this world. A first start on an empty shelf makes
    // one, so the next push is number 2.
    void RunUntilPatch(int number) {
        ASSERT_TRUE(RunUntil([&] { return Patches() == number; }));
    }
    /// Runs `act` while the next push is on its way.
    void DuringThePush(std::function<void()> act) {
        // `act` goes before the route, so a change it makes to the shelf comes ahead of the push
        // and turns it into a conflict. It is captured by copy because it is called after this
        // method has returned.
        Server->Spoil("PATCH", "/items", [act](const auto& route) {
            act();
            return route();
        });
    }

    GMInventoryService& Service() { return *Sdk->InventoryService; }
    Inventory::ItemManager& Items() { return *Service().ItemManager(); }
    int Held(const char* id) { return Items().FetchInstanceMatchingDefinition(id)->Quantity(); }
    std::size_t Pending() { return Items().GetInventoryState()->Transactions.size(); }
    int Patches() { return Server->RequestCount("PATCH", "/items"); }
};

/// What a start leaves behind when it goes no further.
struct Cut {
    Shelf Cloud;
    TemporaryFolder Phone;
    // Tells the test which total to expect, as cuts before and after the offline win end
    // differently.
    bool HasPlayed = false;
};

/// One before every change to the disk from the inventory's load on, and one at the end. Offline, 5 gems are won.
std::list<Cut> CutsOfAStart(Shelf& cloud, const TemporaryFolder& phone, bool offline) {
    // Elements of a list stay where they were built, so neither a new cut nor the exchange at the
    // end copies or moves a folder.
    std::list<Cut> cuts;
    bool hasPlayed = false;
    // The shelf is copied together with the folder, because the server may change between two
    // changes to the disk. A restart has to see both as they stood at one moment.
    const auto cut = [&] {
        cuts.emplace_back().Cloud = cloud;
        cuts.back().HasPlayed = hasPlayed;
        std::filesystem::copy(phone.Path(), cuts.back().Phone.Path(), std::filesystem::copy_options::recursive);
    };
    ItemWorld world(cloud, phone.Path());
    using namespace Core::FileManagement;
    const auto encrypted = std::make_shared<Watched<EncryptedFileSystem>>(phone.Path(), cut);
    encrypted->PreparePassPhrase();
    // Takes the place of the Sdk the world came with. Plain and encrypted files both report their
    // changes; connectivity and time stay those of the world.
    world.Sdk = std::make_shared<GameManagerService>(
        std::make_shared<GMConfig>(), world.Connectivity, world.Time, "veskar.example",
        std::make_shared<Watched<UnencryptedFileSystem>>(phone.Path(), cut), encrypted);
    world.Await(world.Sdk->Connect(offline));
    // Cuts made while connecting come before the inventory loads and are dropped.
    cuts.clear();
    world.Await(world.Service().BuildInventory());
    if (offline) world.Give("gem", 5);
    // Cuts made up to the end of Give count as not played, those from Settle on as played.
    hasPlayed = offline;
    world.Settle();
    // The last cut is the finished start. Resuming from it shows whether settled work is done a
    // second time.
    cut();
    // Leaves an empty list to the callbacks, so a change to the disk while `world` is torn down
    // adds nothing to the result.
    return std::exchange(cuts, {});
}

struct InventorySync : testing::Test {
    Shelf Cloud;
    TemporaryFolder Phone;
};

TEST_F(InventorySync, TransactionsCloseTogetherTravelInOnePushWithTheirTimers) {
    ItemWorld world(Cloud);
    world.Start();
    EXPECT_EQ(Cloud.Items["gem"], 3);
    const int before = world.Patches();
    // The wins are 0.05 seconds apart, less than the wait before a push, so they are gathered into
    // one: 3 + 1 + 1 + 1 makes the 6 gems of version 2.
    for (int i = 0; i < 3; ++i) {
        world.Give("gem", 1);
        world.Run(0.05);
    }
    EXPECT_EQ(world.Patches(), before);
    world.Settle();
    EXPECT_EQ(world.Patches(), before + 1);
    // The timer depends on the clock, so the pattern fixes no more than its ten digits. The rest
    // of the body has to match in full, the order of the items included.
    EXPECT_THAT(world.Server->Requests().back().Body,
                testing::MatchesRegex(R"(\{"version":2,"items":\[\{"item-id":"gem","quantity":6\},)"
                                      R"(\{"item-id":"fuel","quantity":0,"accumulation-timer-start":[0-9]{10}\}\]\})"));
    EXPECT_EQ(world.Pending(), 0u);
    EXPECT_EQ(world.Service().GetCurrentLocalVersion(), 2);
}

TEST_F(InventorySync, ItemsMadeOfflineArriveOnceWhereverTheNextStartIsCut) {
    for (const bool hasFetched : {true, false}) {
        SCOPED_TRACE(hasFetched ? "a known version" : "a first fetch");
        // The shelf already has items, so the start takes its 20 gems and does not put the initial
        // 3 in their place.
        Shelf cloud{4, {{"gem", 20}}};
        const TemporaryFolder phone;
        {
            ItemWorld world(cloud, phone.Path());
            world.Start();
            if (!hasFetched) world.Service().LeavePlayer();
        }
        {
            ItemWorld world(cloud, phone.Path());
            world.Start(true);
            world.Give("gem", 5);
            world.Settle();
            ASSERT_EQ(cloud.Items["gem"], 20);
        }

        // In the second case the shelf has moved on as well: 20 + 100 + 5 is 125, while the first
        // ends at 20 + 5. A win sent twice would show as 5 too many, a lost one as 5 too few.
        if (!hasFetched) cloud.AddFromAnotherDevice("gem", 100);
        const int total = hasFetched ? 25 : 125;

        std::list<Cut> cuts = CutsOfAStart(cloud, phone, false);
        EXPECT_GE(cuts.size(), 6u);
        // A cut brings its own shelf and folder, so one restart does not change what the next one
        // finds.
        for (Cut& cut : cuts) {
            ItemWorld world(cut.Cloud, cut.Phone.Path());
            world.Start();
            EXPECT_EQ(cut.Cloud.Items["gem"], total);
            EXPECT_EQ(world.Held("gem"), total);
            EXPECT_EQ(world.Pending(), 0u);
        }
    }
}

TEST_F(InventorySync, ItemsMadeOfflineArriveOnceWhereverTheOfflineStartIsCut) {
    ItemWorld(Cloud, Phone.Path()).Start();
    // Leaves 5 gems pending in the phone's folder for the next call; the cuts themselves are not
    // needed.
    CutsOfAStart(Cloud, Phone, true);
    std::list<Cut> cuts = CutsOfAStart(Cloud, Phone, true);
    EXPECT_GE(cuts.size(), 3u);
    for (Cut& cut : cuts) {
        // Nothing reaches the shelf offline. The online start then sends what the cut holds: 3 + 5
        // = 8 before the second win, 3 + 5 + 5 = 13 after it.
        ASSERT_EQ(cut.Cloud.Items["gem"], 3);
        ItemWorld(cut.Cloud, cut.Phone.Path()).Start();
        EXPECT_EQ(cut.Cloud.Items["gem"], cut.HasPlayed ? 13 : 8);
    }
}

TEST_F(InventorySync, ItemsMadeBeforeThereWasAPlayerArriveOnceWhereverTheirMoveIsCut) {
    Inventory::InventoryState early;
    // The amount held and the transaction have to agree: 5 gems held because 5 were given.
    early.FindOrAdd("gem")->RawQuantity = 5;
    early.Transactions.emplace_back().Give("gem", 5);
    for (const bool offline : {false, true}) {
        Shelf cloud{4, {{"gem", 20}}};
        const TemporaryFolder phone;
        {
            ItemWorld world(cloud, phone.Path());
            world.Start();
            world.Service().LeavePlayer();
            // The player's own file goes and the early one is saved outside the player's folder,
            // so the next start knows the player and still has 5 gems to move.
            world.Files->DeleteFile("player-1/inventory.data");
            Inventory::OfflineInventoryProvider::SaveInventoryUninitialised(early, "", *world.Files);
        }
        std::list<Cut> cuts = CutsOfAStart(cloud, phone, offline);
        EXPECT_GE(cuts.size(), 4u);
        for (Cut& cut : cuts) {
            ItemWorld world(cut.Cloud, cut.Phone.Path());
            world.Start();
            // The early 5 gems join the 20 on the shelf and make 25, or 30 when 5 more were won
            // offline before the cut.
            EXPECT_EQ(cut.Cloud.Items["gem"], cut.HasPlayed ? 30 : 25);
            // Left behind, the early file could be taken in once more by a later start.
            EXPECT_FALSE(world.Files->FileExists("inventory.data"));
        }
    }
}

TEST_F(InventorySync, PerformMergeSendsWhatIsPendingOnce) {
    ItemWorld world(Cloud);
    world.Start();
    // With the flag off, a settled win stays on the device and the shelf keeps its 3 gems.
    // PerformMerge pushes although the flag is still off, which makes 8.
    world.Service().performMerge = false;
    world.Give("gem", 5);
    world.Settle();
    EXPECT_EQ(Cloud.Items["gem"], 3);
    world.Service().PerformMerge();
    world.Settle();
    EXPECT_EQ(Cloud.Items["gem"], 8);
    EXPECT_EQ(world.Pending(), 0u);
}

TEST_F(InventorySync, AnotherDevicesItemsSurviveAFailedPushAndARestart) {
    for (const bool restarts : {false, true}) {
        Shelf cloud;
        const TemporaryFolder phone;
        // emplace on the optional destroys the old world before it builds the next, so two starts
        // do not share the folder at the same time.
        std::optional<ItemWorld> world(std::in_place, cloud, phone.Path());
        world->AllowAnyLog();
        world->Start();
        cloud.AddFromAnotherDevice("gem", 100);
        // Three failed pushes leave the 5 gems pending. The device must have merged the other 100
        // all the same: it holds 3 + 100 + 5 = 108 while the shelf stays at 103.
        world->Server->Spoil("PATCH", "/items", Faults::Status(500), 3);
        world->Give("gem", 5);
        world->Settle();
        EXPECT_EQ(cloud.Items["gem"], 103);
        EXPECT_EQ(world->Held("gem"), 108);

        if (restarts) world.emplace(cloud, phone.Path()).Start();
        // The next win takes the pending one along, so the shelf goes from 103 to 109 with or
        // without a restart.
        world->Give("gem", 1);
        world->Settle();
        EXPECT_EQ(cloud.Items["gem"], 109);
    }
}

TEST_F(InventorySync, TheSameGemsBuyOnlyOnceOnTwoPhones) {
    const TemporaryFolder other;
    std::optional<ItemWorld> world(std::in_place, Cloud, Phone.Path());
    // A purchase is one transaction, so the gems and the fuel change together or not at all.
    const auto buy = [&](int gems, int fuel) {
        std::vector<std::string> errors;
        EXPECT_TRUE(world->Items().NewTransaction().Take("gem", gems).Give("fuel", fuel).TryPerform(errors));
        world->Settle();
    };
    world->Start();
    // Both phones now hold the same 3 gems, and the offline one cannot see what the other spends.
    std::filesystem::copy(Phone.Path(), other.Path(), std::filesystem::copy_options::recursive);

    world.emplace(Cloud, other.Path()).Start(/*offline=*/true);
    buy(2, 5);
    world->Give("gem", 4);
    buy(1, 1);
    world.emplace(Cloud, Phone.Path()).Start();
    buy(3, 2);

    // Replays the offline transactions in their order on the shelf's 0 gems and 2 fuel. The
    // purchase for 2 gems cannot be paid and falls away with its 5 fuel, the 4 gems arrive, and
    // the purchase for 1 gem leaves 3 gems and 3 fuel. With the 4 gems first, both purchases would
    // pass.
    world.emplace(Cloud, other.Path()).Start();
    EXPECT_EQ(world->Held("gem"), 3);
    EXPECT_EQ(world->Held("fuel"), 3);
    EXPECT_EQ(Cloud.Items, (std::map<std::string, int>{{"gem", 3}, {"fuel", 3}}));
}

TEST_F(InventorySync, AnotherDevicesItemsSurviveAConflict) {
    ItemWorld world(Cloud);
    world.AllowAnyLog();
    world.Start();
    // The other device makes version 2 first, so this push for 2 is refused. The merge has to keep
    // the win made during the push as well: 3 + 100 + 1 + 5 = 109.
    world.DuringThePush([&] {
        Cloud.AddFromAnotherDevice("gem", 100);
        world.Give("gem", 1);
    });
    world.Give("gem", 5);
    world.Settle();
    EXPECT_EQ(Cloud.Items["gem"], 109);
    EXPECT_EQ(world.Held("gem"), 109);
    EXPECT_EQ(world.Service().GetCurrentLocalVersion(), Cloud.Version);
}

TEST_F(InventorySync, WhatIsWonWhileAnAnswerIsLostArrivesOnceTheNetworkIsBack) {
    for (const bool restarts : {false, true}) {
        SCOPED_TRACE(restarts);
        Shelf cloud;
        const TemporaryFolder phone;
        std::optional<ItemWorld> world(std::in_place, cloud, phone.Path());
        world->AllowAnyLog();
        world->Start();
        // The shelf accepts the push before the connection drops, so the device gets no word that
        // its 5 gems arrived. The next 100 are won in that gap.
        world->Server->Spoil("PATCH", "/items", [&](const auto& route) {
            route();
            world->Give("gem", 100);
            return Answer::HangUp();
        });
        world->Give("gem", 5);
        world->Settle();
        ASSERT_EQ(cloud.Items["gem"], 8);

        if (restarts) {
            world.emplace(cloud, phone.Path()).Start();
        } else {
            // Without a restart, the connectivity updates and the time in between have to set the
            // waiting push going again.
            world->Connectivity->HandleUpdate(0);
            world->Run(6);
            world->Connectivity->HandleUpdate(0);
            world->Run(1);
        }
        // The shelf's 8 gems already include the first 5, so just the 100 are added. 113 would
        // mean that the 5 were sent twice.
        EXPECT_EQ(cloud.Items["gem"], 108);
        EXPECT_EQ(world->Held("gem"), 108);
        EXPECT_EQ(world->Pending(), 0u);
    }
}

TEST_F(InventorySync, AnEqualPushFromAnotherDeviceIsNotTakenForOurs) {
    ItemWorld world(Cloud);
    world.AllowAnyLog();
    world.Start();
    // The shelf then stands at version 2 with 8 gems, exactly what this push would have left. As
    // the push was refused, its own 5 still have to be added: 3 + 5 + 5 = 13.
    world.DuringThePush([&] { Cloud.AddFromAnotherDevice("gem", 5); });
    world.Give("gem", 5);
    world.Settle();
    EXPECT_EQ(Cloud.Items["gem"], 13);
}

TEST_F(InventorySync, AStartWithoutItsFileTakesTheServersItemsAndOnlyAResetTheDefault) {
    {
        ItemWorld world(Cloud, Phone.Path());
        world.Start();
        world.Give("gem", 97);
        world.Settle();
        // Without its file the next start has no amounts of its own. Falling back to the
        // catalogue's 3 gems would wipe out the 100 on the shelf.
        world.Files->DeleteFile("player-1/inventory.data");
    }
    ItemWorld world(Cloud, Phone.Path());
    world.Start();
    EXPECT_EQ(Cloud.Items["gem"], 100);
    EXPECT_EQ(world.Held("gem"), 100);

    // A reset is meant to lower the server's amount too, so here the 100 go back to the initial 3.
    world.Await(world.Items().ResetInventoryToDefault());
    world.Settle();
    EXPECT_EQ(Cloud.Items["gem"], 3);
}

TEST_F(InventorySync, ItemsMadeAfterAnOfflineStartArriveWithTheConnect) {
    // The temporary world ends with this statement, before the next one opens the same folder.
    ItemWorld(Cloud, Phone.Path()).Start();
    ItemWorld world(Cloud, Phone.Path());
    world.Start(true);
    world.Give("gem", 5);
    world.Settle();
    // The same world goes online without a second Start, and the pending 5 gems have to follow by
    // themselves: 3 + 5 = 8.
    world.Connect();
    world.Run(1);
    EXPECT_EQ(Cloud.Items["gem"], 8);
}

TEST_F(InventorySync, AFullDiskKeepsNoItemsFromPlayerOrServer) {
    FaultyDisk disk;
    ItemWorld(Cloud, disk.Folder(), disk).Start();
    {
        ItemWorld world(Cloud, disk.Folder(), disk);
        world.Start(true);
        world.Give("gem", 5);
        world.Settle();
    }
    // The shelf is at 13 gems now, while the phone has 5 more pending from the offline start.
    Cloud.AddFromAnotherDevice("gem", 10);
    {
        // With no room for a save, the merge has to carry on in memory: 13 + 5 = 18, and 19 after
        // the next win.
        disk.GoWrongAt(0, DiskFault::RunsFull);
        ItemWorld world(Cloud, disk.Folder(), disk);
        world.ExpectError("No space left");
        world.Start();
        EXPECT_EQ(world.Held("gem"), 18);
        world.Give("gem", 1);
        world.Settle();
        EXPECT_EQ(Cloud.Items["gem"], 19);
    }
    // The file on the disk may be older than what was pushed. A start that replayed its pending 5
    // gems would raise the shelf to 24.
    disk.Recover();
    ItemWorld(Cloud, disk.Folder(), disk).Start();
    EXPECT_EQ(Cloud.Items["gem"], 19);

    // This phone has no earlier file to fall back on, yet it has to take over the 19 gems and add
    // its own.
    FaultyDisk newPhone;
    ItemWorld world(Cloud, newPhone.Folder(), newPhone);
    world.ExpectError("No space left");
    newPhone.GoWrongAt(0, DiskFault::RunsFull);
    world.Start();
    world.Give("gem", 1);
    world.Settle();
    EXPECT_EQ(Cloud.Items["gem"], 20);
}

TEST_F(InventorySync, AServerThatFailsTakesNobodysItemsAway) {
    ItemWorld(Cloud, Phone.Path()).Start();
    Cloud.AddFromAnotherDevice("gem", 10);
    ItemWorld world(Cloud, Phone.Path());
    world.AllowAnyLog();
    // Hides the other device's 10 gems from the start, which goes on with the 3 it has on file.
    // The later push must not overwrite them: 3 + 10 + 1 = 14.
    world.Server->Spoil("GET", "/items", Faults::Status(400));
    world.Start();
    EXPECT_EQ(world.Held("gem"), 3);
    world.Give("gem", 1);
    world.Settle();
    EXPECT_EQ(Cloud.Items["gem"], 14);

    // With no file and a failed fetch there is no inventory at all. Showing the catalogue's 3 gems
    // could end in a push over the shelf's 14, so the state stays null until a connect brings the
    // real amount.
    ItemWorld newPhone(Cloud);
    newPhone.AllowAnyLog();
    newPhone.Server->Spoil("GET", "/items", Faults::Status(400));
    newPhone.Start();
    EXPECT_FALSE(newPhone.Items().GetInventoryState());
    newPhone.Connect();
    newPhone.Run(1);
    EXPECT_EQ(newPhone.Held("gem"), 14);
}

/// One player on two phones, with every kind of trouble that costs no time. After a lost answer a win may count twice,
/// if the other phone has pushed before this one has asked again.
TEST_F(InventorySync, NothingWonIsLostHoweverTwoPhonesAndTheServerFare) {
    for (int seed = 1; seed <= SoakSize(8, 200); ++seed) {
        // The seed decides the dice, so a failure names the run that shows it.
        SCOPED_TRACE(seed);
        Shelf cloud;
        const TemporaryFolder phones[2];
        std::optional<ItemWorld> world(std::in_place, cloud, phones[0].Path());
        world->AllowAnyLog();
        world->Start();
        // Both phones begin with the same player at the same version, and from then on learn of
        // each other's wins through the server.
        std::filesystem::copy(phones[0].Path(), phones[1].Path(), std::filesystem::copy_options::recursive);

        RandomGenerator dice(seed);
        const std::vector<Faults::NamedFault> faults = Faults::Quick();
        const std::pair<const char*, const char*> requests[] = {
            {"PATCH", "/items"}, {"GET", "/items"}, {"GET", "/items/version"}, {"GET", "/definitions"}};
        // The least the shelf may hold at the end: the 3 initial gems and whatever is won below.
        int won = cloud.Items["gem"];
        for (int step = 0; step < 25; ++step) {
            const auto& [method, path] = requests[dice.Index(4)];
            // 0 restarts on one of the phones, 1 spoils a request, 2 connects and 3 lets time
            // pass. From 4 on gems are won, for example 5 gems for a 4.
            const int what = dice.Range(0, 8);
            if (what == 0) {
                // Faults set earlier go with the old world's server, and wins not yet sent have to
                // come back from the phone's folder.
                world.emplace(cloud, phones[dice.Index(2)].Path()).AllowAnyLog();
                world->Start(dice.Chance(0.5f));
            } else if (what == 1) {
                world->Server->Spoil(method, path, faults[dice.Index(faults.size())].Spoils, dice.Range(1, 4));
            } else if (what == 2) {
                world->Connect();
            } else if (what == 3) {
                world->Run(dice.NextDouble());
            } else {
                world->Give("gem", 1 + what);
                won += 1 + what;
            }
        }
        // Phone 0 delivers what it still has pending, then phone 1 does, and phone 0 starts again
        // to pick up what phone 1 added. These starts are online and have no faults set.
        for (const int phone : {0, 1, 0}) {
            world.emplace(cloud, phones[phone].Path()).Start();
            EXPECT_EQ(world->Held("gem"), cloud.Items["gem"]);
        }
        EXPECT_GE(cloud.Items["gem"], won);
    }
}

TEST_F(InventorySync, AnUpdateLeavesNothingToReplay) {
    ItemWorld world(Cloud);
    world.Start();
    world.Service().performMerge = false;
    world.Give("gem", 5);
    world.Settle();
    world.Service().performMerge = true;
    // The 5 gems were held back until now, so this call is what pushes them. The task is kept and
    // awaited later to let the other device act in between.
    const Task<> updating = world.Service().UpdateInventory(world.Items().GetInventoryState());
    world.RunUntilPatch(2);
    // The shelf goes from 8 to 108. Had the update left its 5 gems pending, the merge for the next
    // win would end at 114 instead of 109.
    Cloud.AddFromAnotherDevice("gem", 100);
    world.Await(updating);
    world.Give("gem", 1);
    world.Settle();
    EXPECT_EQ(Cloud.Items["gem"], 109);
}

TEST_F(InventorySync, NoFileOfOnePlayerReachesTheNext) {
    ItemWorld world(Cloud, Phone.Path());
    world.AllowAnyLog();
    world.Start();
    const auto first = std::make_shared<PersistentData::AuthData>();
    // Copied into an object of its own, because the ids are needed after the Reset.
    first->Set(*world.Sdk->PersistentDataStore().Get<PersistentData::AuthData>());
    world.Sdk->Reset();
    // The item routes serve one shelf to whichever player asks, so a test that changes players
    // puts the next one's items on it.
    Cloud = {};
    world.Start();

    // A cut has left the file that became this player's, and the player's own is damaged.
    world.Files->SaveFile("inventory.data", world.Files->LoadFile("player-2/inventory.data"));
    world.Service().LeavePlayer();
    EXPECT_FALSE(world.Files->FileExists("inventory.data"));
    world.Files->SaveFile("player-2/inventory.data", "{");
    // Puts the manager into the tampered state, which must not follow to the first player any more
    // than the files may.
    world.Await(world.Items().ReloadInventory());
    EXPECT_TRUE(world.Items().TamperDetected());

    Cloud = {7, {{"gem", 40}}};
    world.Await(world.Sdk->SwitchPlayer(*first->PlayerID(), *first->SessionID(), *first->SessionSecret()));
    world.Settle();
    EXPECT_EQ(world.Held("gem"), 40);
}

TEST_F(InventorySync, WhatWasAcceptedIsNotReplayedWithASaveMadeDuringItsPush) {
    ItemWorld world(Cloud);
    world.Start();
    // The first 5 gems are in the push that is under way; these 5 are won before its answer and
    // belong to the next one.
    world.DuringThePush([&] { world.Give("gem", 5); });
    world.Give("gem", 5);
    world.RunUntilPatch(2);
    // The shelf has accepted 8 and gets 100 more. Adding the later 5 makes 113, while 118 would
    // mean the accepted 5 were sent again.
    Cloud.AddFromAnotherDevice("gem", 100);
    world.Settle();
    EXPECT_EQ(Cloud.Items["gem"], 113);
    EXPECT_EQ(world.Pending(), 0u);
}

TEST_F(InventorySync, ALoadDuringAPushLosesNothing) {
    ItemWorld world(Cloud);
    world.Start();
    // Holds the answer back so that the reload falls into the push. The 5 gems under way and the 1
    // won since both have to outlive it: 3 + 5 + 1 = 9.
    world.Server->Spoil("PATCH", "/items", Faults::Delay(0.2));
    world.Give("gem", 5);
    world.RunUntilPatch(2);
    world.Give("gem", 1);
    world.Await(world.Items().ReloadInventory());
    world.Settle();
    EXPECT_EQ(Cloud.Items["gem"], 9);
}

TEST_F(InventorySync, TheThirdConflictInARowEndsTheLoopAndTheFileKeepsTheItems) {
    {
        ItemWorld world(Cloud, Phone.Path());
        world.AllowAnyLog();
        world.Start();
        // Replaces the route for this world, so a merge cannot clear the conflict. Without a
        // limit, merging and pushing would go round without end.
        world.Server->On("PATCH", "/items", Answer{.Status = 409});
        world.Give("gem", 5);
        world.Settle();
        // One push belongs to the start, the other three are the refused ones.
        EXPECT_EQ(world.Patches(), 1 + 3);
    }
    // A new world has the usual route again, and the 5 gems come back from the file: 3 + 5 = 8.
    ItemWorld(Cloud, Phone.Path()).Start();
    EXPECT_EQ(Cloud.Items["gem"], 8);
}

TEST_F(InventorySync, NeitherAPushNorAnEarlyFileOutlivesAReset) {
    ItemWorld world(Cloud);
    world.Start();
    // Puts an early file beside the player's own. If the reset left it there, the next player
    // could take it over.
    world.Files->SaveFile("inventory.data", world.Files->LoadFile("player-1/inventory.data"));
    // The reset falls between sending and answering. The late answer must not bring back a version
    // or a file, nor may the gem won last start a third push.
    world.DuringThePush([&] {
        world.Give("gem", 1);
        world.Sdk->Reset();
    });
    world.Give("gem", 5);
    world.Settle();
    EXPECT_EQ(world.Patches(), 2);
    EXPECT_EQ(world.Service().GetCurrentLocalVersion(), 0);
    EXPECT_FALSE(world.Files->FileExists("player-1/inventory.data") || world.Files->FileExists("inventory.data"));

    Cloud = {};
    world.Start();
    EXPECT_EQ(world.Held("gem"), 3);
    EXPECT_TRUE(world.Files->FileExists("player-2/inventory.data"));
}

TEST_F(InventorySync, ASwitchSendsNothingOfTheFormerPlayer) {
    ItemWorld world(Cloud);
    world.Start();
    const auto other = world.Sdk->PersistentDataStore().Get<PersistentData::AuthData>();
    // The strings are copied out before the Reset, as they are needed to switch back to this
    // player.
    const std::string id = *other->PlayerID(), session = *other->SessionID(), secret = *other->SessionSecret();
    world.Sdk->Reset();
    world.Start();

    // There is no Settle here, so the win is still waiting to be pushed when the switch comes.
    // Sent for the other player, it would turn his 40 gems into 45.
    world.Give("gem", 5);
    Cloud = {1, {{"gem", 40}}};
    world.Await(world.Sdk->SwitchPlayer(id, session, secret));
    world.Settle();
    EXPECT_EQ(world.Held("gem"), 40);
    EXPECT_EQ(Cloud.Items["gem"], 40);
}

TEST_F(InventorySync, WhatAPlayerLeftPendingHereArrivesWhenHeReturns) {
    ItemWorld world(Cloud);
    world.Start();
    world.Service().performMerge = false;
    world.Give("gem", 5);
    world.Settle();
    world.Service().performMerge = true;
    const auto player = world.Sdk->PersistentDataStore().Get<PersistentData::AuthData>();
    const std::string id = *player->PlayerID(), session = *player->SessionID(), secret = *player->SessionSecret();
    // Switches to the player who is already there, so the 5 pending gems have to outlast his
    // leaving and go out on his return.
    world.Await(world.Sdk->SwitchPlayer(id, session, secret));
    world.Settle();
    EXPECT_EQ(Cloud.Items["gem"], 8);
}

TEST_F(InventorySync, AConflictIsADifferenceUnderANewerVersion) {
    ItemWorld world(Cloud);
    world.Start();
    const auto detected = [&] { return world.Await(world.Service().MergeConflictDetected()).conflictDetected; };
    // Raises the version and leaves the amounts alone, which is no conflict, though the remote
    // data can still be fetched.
    Cloud.AddFromAnotherDevice("gem", 0);
    EXPECT_FALSE(detected());
    EXPECT_TRUE(world.Await(world.Service().GetMergeConflictData()).remote);
    Cloud.AddFromAnotherDevice("gem", 1);
    EXPECT_TRUE(detected());
    // Gems and fuel are equal here, but an item the device does not hold counts as a difference
    // even at 0.
    Cloud = {9, {{"gem", 3}, {"fuel", 0}, {"key", 0}}};
    EXPECT_TRUE(detected());

    // Fuel is at 10 of at most 12, so a pending 10 is cut to the 2 that still fit. A take of 15 is
    // cut to the 10 held, as the minimum is 0.
    world.Give("fuel", 10);
    Inventory::ItemInstance& fuel = *world.Items().FetchInstanceMatchingDefinition("fuel");
    EXPECT_EQ(world.Service().GetPendingItemTransactionAndAdjustForLimits(fuel, *world.Items().GetInventoryState()), 2);
    EXPECT_EQ(world.Service().AdjustTransactionForLimits(fuel, -15), -10);
}

// Brings both ways of failing into one form: a null catalogue ends as an error without a status,
// an exception as an error with the status it carries.
Task<CallEnd> AskForCatalog(GameManagerService& sdk) {
    sdk.InventoryService->LeavePlayer();  // makes it due
    try {
        const auto catalog = co_await sdk.InventoryService->RefreshCatalog();
        co_return catalog ? CallEnd{false, 200, {}, ToJsonValue(*catalog)} : CallEnd{true};
    } catch (const Exceptions::GMAPIException& failure) {
        co_return {true, failure.StatusCode};
    }
}

Task<CallEnd> AskForItems(GameManagerService& sdk) {
    const auto remote = co_await sdk.InventoryService->GetRemoteInventory();
    const ResponseLinks& answer = remote.ResponseLinks;
    // Holds for whichever answer the table serves: an error comes without data, and a 404 is told
    // apart from the other errors.
    EXPECT_EQ(remote.IsNullData(), answer.WasError);
    EXPECT_EQ(remote.WasNon404Error(), answer.WasError && answer.StatusCode != 404);
    co_return {answer.WasError, answer.StatusCode, {}, ToJsonValue(remote.InventoryState)};
}

Task<CallEnd> AskForVersion(GameManagerService& sdk) {
    const std::int64_t version = co_await sdk.InventoryService->GetRemoteInventoryVersion();
    // The call yields a number and no status, so UnknownVersion is the one sign of failure and the
    // status is left at 0.
    co_return {version == GMInventoryService::UnknownVersion, 0, {}, JsonValue::Object({{"version", version}})};
}

std::vector<RequestRow> InventoryRows() {
    using enum BadAnswer;
    const std::vector<BadAnswer> withoutModel = {Empty, NotJson, BareNull, NullMembers};
    std::map<BadAnswer, CallEnd> unknown;
    // These answers end with status 0 and not with their own, because AskForVersion has no status
    // to pass on.
    for (const BadAnswer bad : {Unauthorised, NotFound, ServerError}) unknown[bad] = {true, 0};
    const std::string items = R"({"version":42,"items":[{"item-id":"gem","quantity":4},)"
                              R"({"item-id":"fuel","quantity":1,"accumulation-timer-start":86400}]})";
    // The reply slips a null in ahead of the first definition, which must be dropped while the gem
    // and the fuel behind it are still read. Limits, icon and rate come back as modules.
    return {{.Call = AskForCatalog,
             .Request = "GET /definitions",
             .Accept = k_definitionsType,
             .Reply = std::string(k_definitions).insert(k_definitions.find('[') + 1, "null,"),
             .ReadBack = R"({"DefinitionList": [{"ID": "gem", "InitialAllocation": 3, "Modules": []},
                 {"ID": "fuel", "Modules": [{"Type": "Min", "Value": 0}, {"Type": "Max", "Value": 12},
                  {"Type": "ComponentView", "Value": {"icon": "can"}}, {"Type": "Accumulation", "Rate": 30}]}]})",
             .Unreadable = withoutModel},
            {.Call = AskForItems,
             .Request = "GET /items",
             .Accept = k_itemsType,
             .Reply = items,
             .ReadBack = R"({"ItemList": [{"DefinitionID": "gem", "Quantity": 4, "modulesMeta": []},
                 {"DefinitionID": "fuel", "Quantity": 1, "modulesMeta": [{"TimerStartTimestamp": 86400}]}]})",
             .Unreadable = withoutModel,
             .SendsOffline = true},
            {.Call = AskForVersion,
             .Request = "GET /items/version",
             .Accept = k_versionType,
             .Reply = R"({"version": 7})",
             .Unreadable = withoutModel,
             .Otherwise = unknown},
            {.Call =
                 [](GameManagerService& sdk) {
                     // The fuel has a timer start and the gem has none, so the gem's JSON leaves
                     // the field out. The same text is the expected body and the reply.
                     return Ended(sdk.InventoryService->PatchInventory({42, {{"gem", 4}, {"fuel", 1, 86400}}}));
                 },
             .Request = "PATCH /items",
             .Body = items,
             .Reply = items,
             .Unreadable = {NotJson, NullMembers},
             .SendsOffline = true}};
}

TEST_F(InventorySync, EveryRequestIsAsTheTableSaysAndEndsWithEveryBadAnswer) {
    ItemWorld world(Cloud);
    // The links to the routes come with the player and the definitions, so the requests need a
    // finished start.
    world.Start();
    // Covers the null that the catalogue's row puts into its reply.
    world.ExpectWarning("Dropped a null record");
    CheckRequests(world, InventoryRows());
    SweepBadAnswers(world, InventoryRows());
}

}  // namespace
}  // namespace Veskar::GameManager
