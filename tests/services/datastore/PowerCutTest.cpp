// Every way of changing a record goes wrong at each of its steps in turn, and then the power is cut as well.

#include <filesystem>
#include <set>

#include "engine/base/Format.h"
#include "tests/services/datastore/Records.h"
#include "tests/support/FaultyDisk.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Sample {
namespace {

using Core::DataStore::Definition::DatastoreType;
using testing::ElementsAre;
using testing::IsSubsetOf;

/// The purse holds `Before` gold, and is to hold `After`; 0 is a purse that has never been saved.
struct Story {
    std::string Name;
    int Before;
    int After;
    std::function<int(Stores&)> Start;
    std::function<void(Stores&)> Prepare;
    std::function<void(Stores&)> Change;
};

template <class Record>
void AddStories(std::vector<Story>& stories, DatastoreType kind) {
    const auto start = [kind](Stores& stores) { return stores.RegisterStorage<Record>(kind)->Gold(); };
    const auto save = [](int gold) {
        return [gold](Stores& stores) {
            stores.Get<Record>()->SetGems(stores.Get<Record>()->Gems() + 1);
            stores.Get<Record>()->SetGold(gold);
            stores.Commit<Record>();
        };
    };
    const auto saveTwice = [=](Stores& stores) {
        save(1)(stores);
        if (kind == DatastoreType::Player) stores.Synchronise<Record>({});
        save(2)(stores);
    };
    const auto add = [&](std::string name, int before, int after, auto prepare, auto change) {
        stories.push_back(
            {Format("{0} {1} {2}", kind, TypeOf<Record>().Name, name), before, after, start, prepare, change});
    };

    add(
        "first save", 0, 3, [](Stores&) {}, save(3));
    add("later save", 2, 3, saveTwice, save(3));
    add("deletion", 2, 0, saveTwice, [](Stores& stores) { stores.Delete<Record>(); });
    if (kind != DatastoreType::Player) return;
    add("synchronisation", 2, 3, saveTwice, [](Stores& stores) {
        stores.Synchronise<Record>({{Clock::UtcNow().AddHours(1), {{"Gold", 3}}}});
    });
}

std::vector<Story> Stories() {
    std::vector<Story> stories;
    for (const DatastoreType kind : {DatastoreType::Device, DatastoreType::Player}) {
        AddStories<Purse>(stories, kind);
        AddStories<OpenPurse>(stories, kind);
    }
    AddStories<PreciousPurse>(stories, DatastoreType::Device);
    return stories;
}

/// Starts the game and does something. False when the disk refused.
bool Play(const Story& story, FaultyDisk& disk, const std::function<void(Stores&)>& deed) {
    Stores stores(disk.Folder(), disk);
    story.Start(stores);
    try {
        deed(stores);
        return true;
    } catch (const std::system_error&) {
        return false;
    }
}

std::set<int> GoldAfterAPowerCut(const Story& story, const FaultyDisk& disk) {
    std::set<int> found;
    disk.ForEachOutcomeOfAPowerCut([&](const std::string& folder, IDisk& survivor) {
        Stores stores(folder, survivor);
        found.insert(story.Start(stores));
    });
    return found;
}

struct PowerCut : testing::TestWithParam<DiskFault> {};

TEST_P(PowerCut, LeavesTheOldRecordOrTheNewOneAtEveryStep) {
    TestWorld world;
    if (GetParam() == DiskFault::RunsFull) world.AllowAnyLog();

    for (const Story& story : Stories()) {
        std::set<int> everFound;
        for (int step = 0;; ++step) {
            SCOPED_TRACE(Format("{0}, step {1}", story.Name, step));
            FaultyDisk disk;
            ASSERT_TRUE(Play(story, disk, story.Prepare));
            disk.GoWrongAt(step, GetParam());
            const bool hasSucceeded = Play(story, disk, story.Change);

            const std::set<int> found = GoldAfterAPowerCut(story, disk);
            EXPECT_THAT(found, IsSubsetOf({hasSucceeded ? story.After : story.Before, story.After}));
            everFound.insert(found.begin(), found.end());
            if (!disk.HasGoneWrong()) break;

            // Had the power stayed on: the game starts, on a disk that is still full too.
            if (GetParam() != DiskFault::RunsFull) disk.Recover();
            Stores restarted(disk.Folder(), disk);
            EXPECT_THAT(story.Start(restarted), testing::AnyOf(story.Before, story.After));

            // What the failed run left unflushed, such as the pass phrase, must not endanger the next save.
            disk.Recover();
            ASSERT_TRUE(Play(story, disk, story.Change));
            EXPECT_THAT(GoldAfterAPowerCut(story, disk), ElementsAre(story.After));
        }
        // On a full disk, a record that is kept twice takes the place of its copy.
        if (GetParam() != DiskFault::RunsFull || story.Name != "Device PreciousPurse later save")
            EXPECT_THAT(everFound, testing::UnorderedElementsAre(story.Before, story.After)) << story.Name;
        else
            EXPECT_THAT(everFound, ElementsAre(story.After));
    }
}

INSTANTIATE_TEST_SUITE_P(, PowerCut, testing::Values(DiskFault::Stops, DiskFault::FailsOnce, DiskFault::RunsFull),
                         [](const auto& fault) { return ListedName("Stops, FailsOnce, RunsFull", fault.index); });

/// A save that still does not fit leaves what the device would hold, were the game killed before it had written.
TEST(FullDisk, GivesUpTheDamagedOneOfARecordThatIsKeptTwice) {
    TestWorld world;
    world.AllowAnyLog();
    for (const char* damaged : {".ds", ".ds.copy"}) {
        for (const bool fits : {true, false}) {
            SCOPED_TRACE(Format("{0}, fits: {1}", damaged, fits));
            FaultyDisk disk;
            const auto save = [&](int gold) {
                Stores stores(disk.Folder(), disk);
                stores.RegisterDeviceStorage<PreciousPurse>()->SetGold(gold);
                if (disk.HasGoneWrong() && !fits) stores.Get<PreciousPurse>()->SetBankToken(std::string(5000, '.'));
                stores.Commit<PreciousPurse>();
            };
            save(1);
            save(2);
            std::filesystem::resize_file(disk.Folder() + "/Datastores/Veskar.Sample.PreciousPurse" + damaged, 20);

            disk.GoWrongAt(0, DiskFault::RunsFull);
            if (fits)
                save(3);
            else
                EXPECT_THROW(save(3), std::system_error);
            EXPECT_EQ(Stores(disk.Folder(), disk).RegisterDeviceStorage<PreciousPurse>()->Gold(), fits ? 3 : 2);
        }
    }
}

TEST(FaultyDisk, LosesASaveWhenAnyKindOfFlushIsLeftOut) {
    struct Careless : FaultyDisk {
        std::error_code Flush(const std::string& path) override {
            return Skips(path.substr(Folder().size())) ? std::error_code() : FaultyDisk::Flush(path);
        }
        std::function<bool(const std::string&)> Skips;
    };
    TestWorld world;
    world.AllowAnyLog();
    const Story story = Stories().front();

    for (const std::string_view ending : {".key.draft", ".ds.draft", "/Datastores/"}) {
        Careless disk;
        disk.Skips = [&](const std::string& path) { return path.ends_with(ending) || (path + "/") == ending; };
        ASSERT_TRUE(Play(story, disk, story.Change));
        EXPECT_THAT(GoldAfterAPowerCut(story, disk), testing::Contains(0)) << ending;
    }
}

}  // namespace
}  // namespace Veskar::Sample
