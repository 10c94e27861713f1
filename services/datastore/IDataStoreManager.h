#pragma once

#include "services/datastore/DataStoreBase.h"

namespace Veskar::Core::DataStore {

/// Hands out the live instance of each registered record, and writes it when its owner commits. To use a type that
/// is not registered throws `InvalidOperationError`. Main thread only: a commit is a file write in the caller's frame.
class IDataStoreManager {
public:
    virtual ~IDataStoreManager() = default;

    /// Reads the record's files, again if it was registered before, and writes nothing new. Never null. Throws
    /// `std::system_error` when a file or the key is there but cannot be opened.
    template <class T>
    std::shared_ptr<T> RegisterStorage(Definition::DatastoreType kind) {
        return std::static_pointer_cast<T>(RegisterRecord(Definition::RecordType::Of<T>(), kind));
    }
    template <class T>
    std::shared_ptr<T> RegisterCacheStorage() {
        return RegisterStorage<T>(Definition::DatastoreType::Cache);
    }
    template <class T>
    std::shared_ptr<T> RegisterDeviceStorage() {
        return RegisterStorage<T>(Definition::DatastoreType::Device);
    }
    template <class T>
    std::shared_ptr<T> RegisterPlayerStorage() {
        return RegisterStorage<T>(Definition::DatastoreType::Player);
    }

    /// Whether it is registered here. Says nothing of files.
    template <class T>
    bool Exists() const {
        return HasRecord(TypeOf<T>());
    }

    template <class T>
    std::shared_ptr<T> Get() const {
        return std::static_pointer_cast<T>(GetRecord(TypeOf<T>()));
    }

    /// A write that fails throws, and can be tried again.
    template <class T>
    void Commit() {
        CommitRecord(TypeOf<T>(), *GetRecord(TypeOf<T>()));
    }
    /// Any instance but the live one is logged, and not written.
    template <class T>
    void Commit(const std::shared_ptr<T>& dataStore) {
        CommitRecord(TypeOf<T>(), *dataStore);
    }

    /// Removes the files and forgets the type. An instance that is still held keeps its values.
    template <class T>
    void Delete() {
        DeleteRecord(TypeOf<T>());
    }

protected:
    virtual std::shared_ptr<Definition::DataStoreBase> RegisterRecord(const Definition::RecordType& type,
                                                                      Definition::DatastoreType kind) = 0;
    virtual bool HasRecord(const TypeInfo& type) const = 0;
    virtual std::shared_ptr<Definition::DataStoreBase> GetRecord(const TypeInfo& type) const = 0;
    virtual void CommitRecord(const TypeInfo& type, const Definition::DataStoreBase& dataStore) = 0;
    virtual void DeleteRecord(const TypeInfo& type) = 0;
};

}  // namespace Veskar::Core::DataStore
