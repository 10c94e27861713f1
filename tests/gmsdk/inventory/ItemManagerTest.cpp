/*
 * Runs the item manager over plain files and checks its transactions, growth over time, merges,
 * and what it does with damaged or missing data. The fixture writes a catalogue and loads it ahead
 * of the test body, which leaves 3 gems and 2 fuel, both still recorded as pending transactions.
 * The tests then move the clock, rewrite a file or save a state of their own, reload, and read the
 * quantities back. The merge tests go past the manager to its provider and hand it server states
 * made up on the spot.
 */
#include "engine/base/Clock.h"
#include "engine/device/TemporaryFolder.h"
#include "gmsdk/inventory/ItemManager.h"
#include "gmsdk/transport/Exceptions.h"
#include "services/files/FileSystem.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Inventory {
namespace {

struct Items : testing::Test {
    // Runs once the members below are built, so folder, files and manager are ready. The catalogue
    // has to be written before ReloadData, which takes the initial amounts from it.
    Items() {
        Files->SaveFile("p/catalog.data", R"({"DefinitionList": [{"ID": "gem", "InitialAllocation": 3},
            {"ID": "fuel", "InitialAllocation": 2,
             "Modules": [{"Type": "Max", "Value": 10}, {"Type": "Accumulation", "Rate": 30}]}]})");
        Core::Services::ServiceManager::Add(Manager);
        World.Await(Manager->ReloadData());
    }
    int Held(const char* id) const { return Manager->FetchInstanceMatchingDefinition(id)->Quantity(); }

    TemporaryFolder Folder;
    TestWorld World;
    std::shared_ptr<Core::FileManagement::UnencryptedFileSystem> Files =
        std::make_shared<Core::FileManagement::UnencryptedFileSystem>(Folder.Path());
    std::shared_ptr<ItemManager> Manager = std::make_shared<ItemManager>("p", true, Files);
    std::vector<std::string> Errors;
};

TEST_F(Items, ATransactionIsAllOrNothingAndStopsAtZero) {
    // 9 fuel on top of 2 would pass the maximum of 10, so the gem must not be taken either.
    EXPECT_FALSE(Manager->NewTransaction().Take("gem", 1).Give("fuel", 9).TryPerform(Errors));
    EXPECT_EQ(Held("gem"), 3);
    // Taking 5 of 3 succeeds but stops at 0, and the transaction keeps the 3 really taken. Keeping
    // 5 would take too many when it is replayed on a server's amount.
    EXPECT_TRUE(Manager->TryRemoveItem("gem", 5, Errors));
    World.Await(Manager->ReloadData());
    EXPECT_EQ(Held("gem"), 0);
    EXPECT_EQ(Manager->GetInventoryState()->Transactions.back().TakeTable["gem"], 3);
}

TEST_F(Items, GrowthKeepsItsProgressAcrossATakeAndBothFiles) {
    // Writes the catalogue out through the provider, so the reload shows that the rate survives
    // saving as well as the timer does.
    Manager->GetInventoryProvider().SaveCatalog(*Manager->GetCatalogState());
    // At 30 minutes a unit, 95 minutes add 3 to the 2 and leave 5 over; the take then makes it 4.
    // Those 5 minutes and the next 25 fill another unit, and a day later growth has stopped at 10.
    Clock::SetUtcNow(Clock::UtcNow().AddMinutes(95));
    EXPECT_TRUE(Manager->TryRemoveItem("fuel", 1, Errors));
    World.Await(Manager->ReloadData());
    EXPECT_EQ(Held("fuel"), 4);
    Clock::SetUtcNow(Clock::UtcNow().AddMinutes(25));
    EXPECT_EQ(Held("fuel"), 5);
    Clock::SetUtcNow(Clock::UtcNow().AddDays(1));
    EXPECT_EQ(Held("fuel"), 10);
}

TEST_F(Items, AMergeAddsWhatIsPendingToTheServersItemsUnlessItHasArrived) {
    auto& provider = static_cast<OfflineInventoryProvider&>(Manager->GetInventoryProvider());
    InventoryState state = *Manager->GetInventoryState();
    ASSERT_EQ(state.Transactions.size(), 2u);  // which gave 3 gems and the fuel
    // Records that both transactions went out in a push for version 8, which would leave 20 gems
    // on the server.
    state.OpenPushes = {{.Version = 8, .TransactionCount = 2, .RawQuantity = {{"gem", 20}, {"fuel", 0}}}};
    World.Await(provider.SaveInventory(std::make_shared<InventoryState>(state)));
    // Version 8 with 20 gems is that push, so nothing is added. 19 gems under version 8, or 20
    // under version 9, do not match it, so the pending 3 come on top: 22 and 23.
    const std::tuple<int, int, int> cases[] = {{8, 20, 20}, {8, 19, 22}, {9, 20, 23}};
    for (const auto& [version, held, expected] : cases) {
        const auto server = std::make_shared<InventoryState>();
        server->FindOrAdd("gem")->RawQuantity = held;
        EXPECT_EQ(World.Await(provider.MergeState(server, version))->Find("gem")->Quantity(), expected);
    }
}

TEST_F(Items, AMergeCountsGrowthOnce) {
    struct Case {
        int ServerQuantity, ServerMinutes, LocalMinutes, Pending, Expected;  // a timer's age; 0 for none
    };
    const auto fuel = [](int quantity, int minutes) {
        const auto state = std::make_shared<InventoryState>();
        ItemInstance& item = *state->FindOrAdd("fuel");
        item.RawQuantity = quantity;
        if (minutes > 0) item.StartedAccumulation().SetTimerStart(Clock::UtcNow().AddMinutes(-minutes));
        return state;
    };
    auto& provider = static_cast<OfflineInventoryProvider&>(Manager->GetInventoryProvider());
    // The server's timer counts while its fuel is below 10: 200 minutes give 2 + 6 - 1 = 7, and 40
    // give 2 + 1 - 1 = 2. A full 10 no longer grows, so after a take of 5 the local 70 minutes add
    // 2 and make 7. Where the server has no timer, the local 100 minutes add 3 to 0 + 2.
    for (const Case& row : {Case{2, 200, 110, -1, 7}, Case{2, 200, 110, 0, 8}, Case{2, 40, 100, -1, 2},
                            Case{10, 500, 70, -5, 7}, Case{0, 0, 100, 2, 5}}) {
        const auto local = fuel(0, row.LocalMinutes);
        local->Transactions.emplace_back().Give("fuel", row.Pending);
        World.Await(provider.SaveInventory(local));
        const auto merged = World.Await(provider.MergeState(fuel(row.ServerQuantity, row.ServerMinutes), 1));
        EXPECT_EQ(merged->Find("fuel")->Quantity(), row.Expected);
    }
}

TEST_F(Items, AnItemWithoutARateDoesNotGrowAndItsSumsSaturate) {
    Files->SaveFile("p/catalog.data", R"({"DefinitionList": [{"ID": "gem", "Modules":
        [{"Type": "Accumulation"}, {"Type": "ComponentView", "Value": {"size": 2}}]}]})");
    World.Await(Manager->ReloadData());
    // Without a rate even a whole day adds nothing; the 3 gems are still those of the first load.
    Clock::SetUtcNow(Clock::UtcNow().AddDays(1));
    EXPECT_EQ(Held("gem"), 3);
    // 3 plus the largest int would overflow, so the sum has to stay at INT32_MAX.
    EXPECT_TRUE(Manager->TryAddItem("gem", INT32_MAX, Errors));
    const ItemDefinition& gem = *Manager->FetchDefinition("gem");
    EXPECT_EQ(Manager->FetchInstanceMatchingDefinition(gem)->Quantity(), INT32_MAX);
    using Sizes = std::map<std::string, int>;
    EXPECT_EQ(gem.ComponentView()->GetTypedValue<Sizes>(), (Sizes{{"size", 2}}));
}

TEST_F(Items, AFirstLoadWithAnEmptyCatalogueSucceeds) {
    // A catalogue without a definition is a finished load, so the manager has to become ready.
    Files->SaveFile("q/catalog.data", "{}");
    ItemManager manager("q", true, Files);
    World.Await(manager.ReloadData());
    EXPECT_TRUE(manager.IsReady());
}

TEST_F(Items, ADamagedFileRefusesEveryLookUp) {
    World.ExpectError("Exception on ReloadInventory()");
    World.ExpectError("line 1");
    // Just the inventory is damaged, yet looking up a definition has to throw as well.
    Files->SaveFile("p/inventory.data", "{");
    World.Await(Manager->ReloadInventory());
    EXPECT_THROW(Manager->FetchDefinition("gem"), InventoryTamperedException);
}

TEST_F(Items, AFailedFetchIsNoTampering) {
    struct Unreachable : OfflineInventoryProvider {
        using OfflineInventoryProvider::OfflineInventoryProvider;
        // Fails as a request does and not as a broken file does, so the manager must end up not
        // ready without reporting tampering.
        Task<std::shared_ptr<InventoryState>> LoadInventory() override {
            throw GameManager::Exceptions::GMAPIException("down");
        }
    };
    World.ExpectError("Exception on ReloadInventory()");
    World.ExpectError("down");
    ItemManager manager(std::make_shared<Unreachable>("p", Files, nullptr), true);
    World.Await(manager.ReloadData());
    EXPECT_FALSE(manager.IsReady());
    EXPECT_FALSE(manager.TamperDetected());
}

TEST_F(Items, AnInventoryWithoutAPlayerMovesToTheFirstOne) {
    EXPECT_TRUE(Manager->TryAddItem("gem", 4, Errors));
    // Puts the file where an inventory without a player lies. The reload has to take over its 3 +
    // 4 gems and remove it from there.
    Files->MoveFile("p/inventory.data", "inventory.data");
    World.Await(Manager->ReloadInventory());
    EXPECT_EQ(Held("gem"), 7);
    EXPECT_FALSE(Files->FileExists("inventory.data"));
}

TEST_F(Items, GrowthIsAnnouncedOnce) {
    // Leaves 6 seconds until the next unit, well within the 10 seconds run below. The callback is
    // handed the quantity from before the change, here 2.
    Clock::SetUtcNow(Clock::UtcNow().AddMinutes(29.9));
    World.Await(Manager->ReloadData());
    std::vector<int> before;
    Manager->InventoryChanged.Subscribe([&](ItemInstance&, int quantity) { before.push_back(quantity); });
    World.Run(10);
    EXPECT_EQ(before, std::vector{2});
}

}  // namespace
}  // namespace Veskar::Inventory
