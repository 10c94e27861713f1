// What it costs to have 64 KB safely on the disk, beside the yardstick: one transaction of SQLite with a rollback
// journal and full sync. All write into the system's temporary folder, which must be on a real disk for the figures
// to mean anything.

#include <chrono>

#include <benchmark/benchmark.h>
#include <sqlite3.h>

#include "engine/device/TemporaryFolder.h"
#include "engine/json/Json.h"
#include "engine/world/World.h"
#include "gmsdk/container/GameManagerService.h"
#include "gmsdk/playerdata/IGMPlayerStateService.h"
#include "gmsdk/transport/GMConfig.h"
#include "services/buildmanager/Types.h"
#include "services/connectivityservice/ConnectivityService.h"
#include "services/datastore/DataStoreManager.h"
#include "services/files/EncryptedFileSystem.h"
#include "services/timeservice/ITimeProvider.h"

namespace Veskar::Core {

struct BenchmarkRecord : DataStore::Definition::DataStoreBase {
    std::string Content;
    ORVANE_MEMBERS(BenchmarkRecord, (), Content)
};

struct BenchmarkState : GameManager::PlayerState::PlayerState {
    struct Piece {
        std::string GearId = "Weapon_Harpoon";
        int Quality = 2;
        int Level = 10;
        bool IsEquipped = false;
        ORVANE_MEMBERS(Piece, (), GearId, Quality, Level, IsEquipped)
    };

    std::vector<Piece> Gear;
    ORVANE_MEMBERS(BenchmarkState, (GameManager::PlayerState::PlayerState), Gear)
};

namespace {

using FileManagement::EncryptedFileSystem;
using FileManagement::UnencryptedFileSystem;

struct DeviceTime : TimeService::ITimeProvider {
    DateTime UtcNow() override { return Clock::UtcNow(); }
};

/// All of it differs from one save to the next, or SQLite would pass over the pages that stayed.
template <class Save>
void TimeSaves(benchmark::State& state, Save save) {
    const std::string contents[] = {std::string(64 * 1024, 'a'), std::string(64 * 1024, 'b')};
    save(contents[0]);
    for (int turn = 1; auto _ : state) save(contents[turn++ % 2]);
}

template <class Files>
void Save64KbFile(benchmark::State& state) {
    const World world({});
    const TemporaryFolder folder;
    Files files(folder.Path());
    TimeSaves(state, [&](const std::string& content) { files.SaveFile("Datastores/Record.ds", content); });
}
BENCHMARK(Save64KbFile<UnencryptedFileSystem>)->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK(Save64KbFile<EncryptedFileSystem>)->UseRealTime()->Unit(benchmark::kMillisecond);

/// All of a commit: JSON, digest, cipher and files.
void Save64KbRecord(benchmark::State& state) {
    const World world({});
    const TemporaryFolder folder;
    DataStore::DataStoreManager stores(std::make_shared<UnencryptedFileSystem>(folder.Path()),
                                       std::make_shared<EncryptedFileSystem>(folder.Path()));
    const auto record = stores.RegisterDeviceStorage<BenchmarkRecord>();
    TimeSaves(state, [&](const std::string& content) {
        record->Content = content;
        stores.Commit(record);
    });
}
BENCHMARK(Save64KbRecord)->UseRealTime()->Unit(benchmark::kMillisecond);

class SqliteRecord {
public:
    SqliteRecord() {
        Expect(SQLITE_OK, sqlite3_open((_folder / "Records.db").c_str(), &_database));
        Expect(SQLITE_OK, sqlite3_exec(_database,
                                       "PRAGMA journal_mode = DELETE; PRAGMA synchronous = FULL;"
                                       "CREATE TABLE records (content BLOB); INSERT INTO records VALUES (NULL);",
                                       nullptr, nullptr, nullptr));
        Expect(SQLITE_OK, sqlite3_prepare_v2(_database, "UPDATE records SET content = ?", -1, &_update, nullptr));
    }
    ~SqliteRecord() {
        sqlite3_finalize(_update);
        sqlite3_close(_database);
    }

    void Save(const std::string& content) {
        Expect(SQLITE_OK, sqlite3_bind_blob64(_update, 1, content.data(), content.size(), SQLITE_STATIC));
        Expect(SQLITE_DONE, sqlite3_step(_update));
        sqlite3_reset(_update);
    }

private:
    void Expect(int wanted, int result) const {
        if (result != wanted) throw Error(sqlite3_errmsg(_database));
    }

    TemporaryFolder _folder;
    sqlite3* _database = nullptr;
    sqlite3_stmt* _update = nullptr;
};

void Save64KbSqlite(benchmark::State& state) {
    SqliteRecord record;
    TimeSaves(state, [&](const std::string& content) { record.Save(content); });
}
BENCHMARK(Save64KbSqlite)->UseRealTime()->Unit(benchmark::kMillisecond);

double SecondsOf(auto work) {
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

/// A player's local save: the state's JSON, one read of the record and one commit. It takes turns with SQLite, so that
/// both meet the same disk. The aim for "xSqlite" is 1.5 at most.
void Save64KbPlayerState(benchmark::State& state) {
    const World world({.Registrations = {BuildManager::RegisterTypes}});
    const TemporaryFolder folder;
    const auto plain = std::make_shared<UnencryptedFileSystem>(folder.Path());
    const auto encrypted = std::make_shared<EncryptedFileSystem>(folder.Path());
    const GameManager::GameManagerService sdk(
        std::make_shared<GameManager::GMConfig>(),
        std::make_shared<ConnectivityService::ConnectivityService>(plain, encrypted), std::make_shared<DeviceTime>(),
        plain, encrypted);

    BenchmarkState save;
    save.Gear.resize(64 * 1024 / (ToJson(BenchmarkState::Piece()).size() + 1));
    SqliteRecord yardstick;
    double ours = 0, theirs = 0;
    for (int turn = 0; auto _ : state) {
        for (BenchmarkState::Piece& piece : save.Gear) piece.Level = 10 + turn % 2;
        ++turn;
        const std::string content = ToJson(save);
        theirs += SecondsOf([&] { yardstick.Save(content); });
        const double seconds = SecondsOf([&] { sdk.PlayerStateService->SaveLocal(save); });
        state.SetIterationTime(seconds);
        ours += seconds;
    }
    state.counters["xSqlite"] = ours / theirs;
}
BENCHMARK(Save64KbPlayerState)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Veskar::Core
