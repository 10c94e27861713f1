#pragma once

#include "engine/base/DateTime.h"
#include "services/datastore/DataStoreBase.h"

namespace Veskar::GameManager::PersistentData {

/// Which of the server's versions the current player's inventory file builds on: an encrypted device record.
class InventoryData : public Core::DataStore::Definition::DataStoreBase {
public:
    std::int64_t InventoryVersion() const { return _inventoryVersion; }
    DateTime LastSyncTime() const { return _lastSyncTime; }
    /// Since the player last changed.
    bool HasBeenFetched() const { return _hasBeenFetched; }

    void SetInventoryVersion(std::int64_t value) { SetField(_inventoryVersion, value, "InventoryVersion"); }
    void SetLastSyncTime(DateTime value) { SetField(_lastSyncTime, value, "LastSyncTime"); }
    void SetHasBeenFetched(bool value) { SetField(_hasBeenFetched, value, "HasBeenFetched"); }

    static void Describe(RulesOf<InventoryData>& rules) { rules.Names(Naming::Capitalised); }

private:
    std::int64_t _inventoryVersion = 0;
    DateTime _lastSyncTime;
    bool _hasBeenFetched = false;
    ORVANE_MEMBERS(InventoryData, (), _inventoryVersion, _lastSyncTime, _hasBeenFetched)
};

}  // namespace Veskar::GameManager::PersistentData
