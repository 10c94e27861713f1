#pragma once

#include <vector>

#include "engine/base/Clock.h"
#include "engine/base/OrderedMap.h"
#include "services/datastore/DataStoreBase.h"

namespace Veskar::Core::DataStore::Patching {

/// What changed in a Player record between two commits.
struct DataStorePatch {
    DateTime PatchTime = Clock::UtcNow();        // of the first change
    OrderedMap<std::string, JsonValue> Patches;  // the newest value of each property
    ORVANE_MEMBERS(DataStorePatch, (), PatchTime, Patches)

    bool operator==(const DataStorePatch&) const = default;
};

using PatchList = std::vector<DataStorePatch>;

struct IDataStoreSyncService {
    virtual ~IDataStoreSyncService() = default;
    virtual void Synchronise(const Definition::RecordType& type, Definition::DataStoreBase& record,
                             const PatchList& localPatches, const PatchList& remotePatches) = 0;
};

/// Applies all patches in the order of their times, at equal times the local one first. An unknown property is logged
/// and passed over; a value that does not fit throws `JsonError`.
class ChronologicalSyncService : public IDataStoreSyncService {
public:
    void Synchronise(const Definition::RecordType& type, Definition::DataStoreBase& record,
                     const PatchList& localPatches, const PatchList& remotePatches) override;
};

}  // namespace Veskar::Core::DataStore::Patching
