#include "services/datastore/DataStoreManager.h"

#include <system_error>

#include "engine/base/Log.h"
#include "framework/debug/DebugManager.h"
#include "services/datastore/DataStoreLoader.h"
#include "services/secrets/Secrets.h"

namespace Veskar::Core::DataStore {
namespace {

using Definition::DataStoreBase;
using Definition::DataStorePropertyChangedEventArgs;
using Definition::DatastoreType;
using FileManagement::IFileSystem;

const auto k_debug = Debug::DebugManager::GetDebug<DataStoreManager>();

std::string ForLog(std::string_view property, const Definition::PropertyValue& value) {
    const JsonValue json = value.ToJsonValue();
    return Secrets::ValueForLog(property, json.IsObject() || json.IsArray() ? json.ToJson() : json.Text());
}

}  // namespace

DataStoreManager::DataStoreManager(std::shared_ptr<IFileSystem> fileSystem,
                                   std::shared_ptr<IFileSystem> encryptedFileSystem)
    : DataStoreManager(std::make_shared<DataStoreLoader>(std::move(fileSystem), std::move(encryptedFileSystem))) {}

DataStoreManager::DataStoreManager(std::shared_ptr<DataStoreLoader> loader)
    : _loader(std::move(loader)), _syncService(std::make_shared<Patching::ChronologicalSyncService>()) {}

DataStoreManager::DataStoreManager(std::shared_ptr<Patching::IDataStoreSyncService> syncService,
                                   std::shared_ptr<IFileSystem> fileSystem,
                                   std::shared_ptr<IFileSystem> encryptedFileSystem)
    : DataStoreManager(std::move(fileSystem), std::move(encryptedFileSystem)) {
    _syncService = std::move(syncService);
}

std::shared_ptr<DataStoreBase> DataStoreManager::RegisterRecord(const Definition::RecordType& type,
                                                                DatastoreType kind) {
    MakeLive({type, kind, _loader->LoadStorage(type, kind)});
    return GetRecord(type.Info);
}

std::shared_ptr<DataStoreBase> DataStoreManager::RegisterRecordOrDefault(const Definition::RecordType& type) {
    try {
        return RegisterRecord(type, DatastoreType::Device);
    } catch (const std::system_error& failure) {
        Log::Error(type.Info.FullName + " cannot be read, and is not saved in this session: " + failure.what());
    }
    MakeLive({.Type = type, .Kind = DatastoreType::Device, .Live = type.Create(), .StandsInForUnread = true});
    return GetRecord(type.Info);
}

void DataStoreManager::CommitRecord(const TypeInfo& type, const DataStoreBase& dataStore) {
    Entry& entry = EntryOf(type);
    if (&dataStore != entry.Live.get()) {
        k_debug->Fatal("Provided instance is not the active storage for " + type.FullName + ", won't save");
        return;
    }
    if (entry.StandsInForUnread) return;

    switch (entry.Kind) {
        case DatastoreType::Cache:
        case DatastoreType::Device: _loader->SaveStorage(entry.Type, dataStore); return;
        case DatastoreType::Player:
            if (entry.Uncommitted) _loader->SaveStoragePlayer(entry.Type, dataStore, *entry.Uncommitted);
            entry.Uncommitted.reset();
            return;
    }
    throw ArgumentOutOfRangeError("kind");
}

void DataStoreManager::DeleteRecord(const TypeInfo& type) {
    _loader->DeleteStorage(EntryOf(type).Type);
    Forget(type);
}

void DataStoreManager::SynchroniseRecord(const TypeInfo& type, const Patching::PatchList& remotePatches) {
    if (!HasRecord(type)) k_debug->Fatal("Type " + type.FullName + " not registered but synchronised.");
    const Entry& entry = EntryOf(type);

    const auto merged = _loader->LoadStorageDirect(entry.Type, DataStoreLoader::StemOf(entry.Type));
    _syncService->Synchronise(entry.Type, *merged, _loader->LoadPatches(entry.Type), remotePatches);
    _loader->SaveStoragePlayerSynchronised(entry.Type, *merged);
    MakeLive({entry.Type, entry.Kind, merged});
}

const DataStoreManager::Entry& DataStoreManager::EntryOf(const TypeInfo& type) const {
    const auto found = _entries.find(&type);
    if (found == _entries.end()) throw InvalidOperationError("The datastore " + type.FullName + " is not registered.");
    return found->second;
}

void DataStoreManager::MakeLive(Entry entry) {
    const TypeInfo* type = &entry.Type.Info;
    Forget(*type);
    entry.Live->PropertyChanged.Subscribe(
        this, [this, type](const DataStoreBase&, const DataStorePropertyChangedEventArgs& change) {
            NoteChange(*type, change);
        });
    _entries.emplace(type, std::move(entry));
}

void DataStoreManager::Forget(const TypeInfo& type) {
    if (auto forgotten = _entries.extract(&type)) forgotten.mapped().Live->PropertyChanged.UnsubscribeAll(this);
}

void DataStoreManager::NoteChange(const TypeInfo& type, const DataStorePropertyChangedEventArgs& change) {
    Entry& entry = EntryOf(type);
    const std::string property(change.PropertyName);
    if (k_debug->IsVerboseEnabled()) {
        k_debug->VerboseFormat("Property {0} changed from \"{1}\" to \"{2}\" on type {3} which is {4} storage.",
                               property, ForLog(property, change.OldValue), ForLog(property, change.NewValue),
                               type.Name, entry.Kind);
    }

    if (entry.Kind != DatastoreType::Player) return;
    if (!entry.Uncommitted) entry.Uncommitted = Patching::DataStorePatch();
    entry.Uncommitted->Patches[property] = change.NewValue.ToJsonValue();
}

}  // namespace Veskar::Core::DataStore
