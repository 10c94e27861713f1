#pragma once

// Each service makes a manager of its own over the application's two file systems:
//
//     _record = _dataStores.RegisterDeviceStorage<TimeDataStore>();
//     _record->SetTimeAtLastSync(now);
//     _dataStores.Commit<TimeDataStore>();
//
// Several managers may stand over the same files. Each has its own copies, and the last commit wins.

#include <optional>
#include <unordered_map>

#include "services/datastore/IDataStoreManager.h"
#include "services/datastore/Patching.h"

namespace Veskar::Core::FileManagement {
struct IFileSystem;
}

namespace Veskar::Core::DataStore {

class DataStoreLoader;

class DataStoreManager : public IDataStoreManager, public Referable {
public:
    DataStoreManager(std::shared_ptr<FileManagement::IFileSystem> fileSystem,
                     std::shared_ptr<FileManagement::IFileSystem> encryptedFileSystem);
    explicit DataStoreManager(std::shared_ptr<DataStoreLoader> loader);
    DataStoreManager(std::shared_ptr<Patching::IDataStoreSyncService> syncService,
                     std::shared_ptr<FileManagement::IFileSystem> fileSystem,
                     std::shared_ptr<FileManagement::IFileSystem> encryptedFileSystem);

    /// For a record that the game can do without. If it cannot be opened, that is logged and a default one serves
    /// this session: its commits write nothing, so the stored one is there again when the trouble has passed.
    template <class T>
    std::shared_ptr<T> RegisterDeviceStorageOrDefault() {
        return std::static_pointer_cast<T>(RegisterRecordOrDefault(Definition::RecordType::Of<T>()));
    }

    /// Merges the committed changes of a Player record with those from elsewhere, and stores the result. It is a new
    /// live instance, without the changes that were not committed.
    template <class T>
    void Synchronise(const Patching::PatchList& remotePatches) {
        SynchroniseRecord(TypeOf<T>(), remotePatches);
    }

private:
    using DataStoreBase = Definition::DataStoreBase;

    struct Entry {
        Definition::RecordType Type;
        Definition::DatastoreType Kind;
        std::shared_ptr<DataStoreBase> Live;
        std::optional<Patching::DataStorePatch> Uncommitted;
        bool StandsInForUnread = false;
    };

    std::shared_ptr<DataStoreBase> RegisterRecord(const Definition::RecordType& type,
                                                  Definition::DatastoreType kind) override;
    std::shared_ptr<DataStoreBase> RegisterRecordOrDefault(const Definition::RecordType& type);
    bool HasRecord(const TypeInfo& type) const override { return _entries.contains(&type); }
    std::shared_ptr<DataStoreBase> GetRecord(const TypeInfo& type) const override { return EntryOf(type).Live; }
    void CommitRecord(const TypeInfo& type, const DataStoreBase& dataStore) override;
    void DeleteRecord(const TypeInfo& type) override;
    void SynchroniseRecord(const TypeInfo& type, const Patching::PatchList& remotePatches);

    const Entry& EntryOf(const TypeInfo& type) const;
    Entry& EntryOf(const TypeInfo& type) { return const_cast<Entry&>(std::as_const(*this).EntryOf(type)); }
    void MakeLive(Entry entry);
    void Forget(const TypeInfo& type);
    void NoteChange(const TypeInfo& type, const Definition::DataStorePropertyChangedEventArgs& change);

    std::shared_ptr<DataStoreLoader> _loader;
    std::shared_ptr<Patching::IDataStoreSyncService> _syncService;
    std::unordered_map<const TypeInfo*, Entry> _entries;
};

}  // namespace Veskar::Core::DataStore
