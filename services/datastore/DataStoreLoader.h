#pragma once

// The files of the records. Each lies in "Datastores/" under the full name of its type and one of these endings:
//
//     .ds           the record; for a Player record, as it was last synchronised
//     .ds.copy      the same again, where the type is marked so
//     .staging.ds   a Cache or Device record on its way there, which the next load completes if it is whole
//     -latest.ds    a Player record as last committed; while it is there, it is the one that is loaded
//     -patches.ds   the changes that lead from ".ds" to "-latest.ds"
//     .damaged.ds   a file that did not decipher or parse, set aside; later ones are ".damaged-2.ds" and so on, and
//                   "-latest" and "-patches" have their own
//
// Wherever a save or a deletion is cut, the next load finds the old record or the new one. Loading needs no space.

#include "services/datastore/Patching.h"
#include "services/files/IFileSystem.h"

namespace Veskar::Core::DataStore {

class DataStoreLoader {
public:
    using DataStoreBase = Definition::DataStoreBase;
    using RecordType = Definition::RecordType;

    DataStoreLoader(std::shared_ptr<FileManagement::IFileSystem> fileSystem,
                    std::shared_ptr<FileManagement::IFileSystem> encryptedFileSystem);
    virtual ~DataStoreLoader() = default;

    /// Never null: a record that is missing, empty or damaged gives a default one. A file that cannot be opened, or
    /// not be set aside, throws what the file system threw.
    std::shared_ptr<DataStoreBase> LoadStorage(const RecordType& type, Definition::DatastoreType kind);
    /// `stem` is a path without its ending.
    std::shared_ptr<DataStoreBase> LoadStorageDirect(const RecordType& type, const std::string& stem);
    Patching::PatchList LoadPatches(const RecordType& type);

    void SaveStorage(const RecordType& type, const DataStoreBase& dataStore);
    void SaveStoragePlayer(const RecordType& type, const DataStoreBase& dataStore,
                           const Patching::DataStorePatch& patch);
    void SaveStoragePlayerSynchronised(const RecordType& type, const DataStoreBase& dataStore);
    void DeleteStorage(const RecordType& type);

    /// Of the two files of a record that is kept twice, by the path of the first: see `KeptTwice::FindSound`.
    std::string FindSound(const RecordType& type, const std::string& path);

    static std::string StemOf(const RecordType& type) { return "Datastores/" + type.Info.FullName; }

    virtual bool FileExists(const std::string& path) const;
    virtual std::string GetFileBytes(const RecordType& type, const std::string& path);
    virtual void DeleteStagingFile(const std::string& stem);
    virtual void CopyStagingFileToProductionFile(const std::string& stem);
    virtual void WriteToStagingFile(const RecordType& type, const DataStoreBase& dataStore, const std::string& stem);

private:
    FileManagement::IFileSystem& FileSystemOf(const RecordType& type) const;
    std::shared_ptr<DataStoreBase> CompleteStagedSave(const RecordType& type, const std::string& stem);
    bool Read(const RecordType& type, const std::string& path, const std::string& stem, const TypeInfo& content,
              void* target);
    void SetAside(const std::string& path, const std::string& stem, std::string_view finding, std::string_view reason);
    int CountDamaged(const std::string& stem) const;
    void DeletePlayerFiles(const std::string& stem);

    std::shared_ptr<FileManagement::IFileSystem> _fileSystem;
    std::shared_ptr<FileManagement::IFileSystem> _encryptedFileSystem;
};

}  // namespace Veskar::Core::DataStore
