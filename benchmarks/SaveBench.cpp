// What it costs to have 64 KB safely on the disk, beside the yardstick: one transaction of SQLite with a rollback
// journal and full sync. All write into the system's temporary folder, which must be on a real disk for the figures
// to mean anything.

#include <benchmark/benchmark.h>
#include <sqlite3.h>

#include "engine/device/TemporaryFolder.h"
#include "engine/world/World.h"
#include "services/datastore/DataStoreManager.h"
#include "services/files/EncryptedFileSystem.h"

namespace Veskar::Core {

struct BenchmarkRecord : DataStore::Definition::DataStoreBase {
    std::string Content;
    ORVANE_MEMBERS(BenchmarkRecord, (), Content)
};

namespace {

using FileManagement::EncryptedFileSystem;
using FileManagement::UnencryptedFileSystem;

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

void Save64KbSqlite(benchmark::State& state) {
    const TemporaryFolder folder;
    sqlite3* database = nullptr;
    sqlite3_stmt* update = nullptr;
    const auto expect = [&](int wanted, int result) {
        if (result != wanted) state.SkipWithError(sqlite3_errmsg(database));
    };
    expect(SQLITE_OK, sqlite3_open((folder / "Records.db").c_str(), &database));
    expect(SQLITE_OK, sqlite3_exec(database,
                                   "PRAGMA journal_mode = DELETE; PRAGMA synchronous = FULL;"
                                   "CREATE TABLE records (content BLOB); INSERT INTO records VALUES (NULL);",
                                   nullptr, nullptr, nullptr));
    expect(SQLITE_OK, sqlite3_prepare_v2(database, "UPDATE records SET content = ?", -1, &update, nullptr));

    TimeSaves(state, [&](const std::string& content) {
        expect(SQLITE_OK, sqlite3_bind_blob64(update, 1, content.data(), content.size(), SQLITE_STATIC));
        expect(SQLITE_DONE, sqlite3_step(update));
        sqlite3_reset(update);
    });
    sqlite3_finalize(update);
    sqlite3_close(database);
}
BENCHMARK(Save64KbSqlite)->UseRealTime()->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Veskar::Core
