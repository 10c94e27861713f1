#pragma once

// The device's copy of the profile, an encrypted record, and the decision between it and the server's.

#include <functional>

#include "gmsdk/playerdata/PlayerProfileModels.h"
#include "gmsdk/transport/SetAside.h"

namespace Veskar::Core::DataStore {
class IDataStoreManager;
}

namespace Veskar::GameManager::PlayerProfile {

using ResponseTypes::PlayerProfile::DeletePlayerProfileResponse;
using ResponseTypes::PlayerProfile::GetPlayerProfileResponse;
using ResponseTypes::PlayerProfile::PutPlayerProfileResponse;

struct PlayerProfileData {
    bool SavedWhileOffline = false;  // holds changes that the server has not accepted
    JsonValue Data;                  // the profile's JSON as a text; after a relink, the server's value itself
    std::uint64_t UpdatedAt = 0;     // epoch seconds
    bool DeleteRequested = false;    // the server's copy is still to be deleted
    ORVANE_MEMBERS(PlayerProfileData, (), SavedWhileOffline, Data, UpdatedAt, DeleteRequested)
};

/// What is to be done about the two copies. The first of the three that is set counts.
struct MergeOperation {
    bool DeleteRequested = false;
    bool LocalOutdated = false;
    bool RemoteOutdated = false;
    bool AskPlayer = false;
    JsonValue local;
    GetPlayerProfileResponse remote;
};

class PlayerProfileDataStore {
public:
    explicit PlayerProfileDataStore(Core::DataStore::IDataStoreManager& dataStores);

    bool DataStoreExist() const { return Record().has_value(); }
    bool DeleteRequested() const { return Record() && Record()->DeleteRequested; }
    bool GetIsSavedWhileOffline() const { return Record() && Record()->SavedWhileOffline; }
    JsonValue GetData() const { return Record() ? Record()->Data : JsonValue(); }
    std::uint64_t GetUpdatedAt() const { return Record() ? Record()->UpdatedAt : 0; }

    void Save(JsonValue value, bool isLocalSave, std::uint64_t updatedAt);
    void Delete();
    // Without a record these do nothing.
    void SetUpdatedAt(std::uint64_t updatedAt);
    /// The server has taken `sent`. What has been saved since stays unsent.
    void Confirm(const JsonValue& sent, std::uint64_t updatedAt);
    void RequestDeletion();
    /// Owes the server nothing until `aside` goes.
    void Withhold(SetAside& aside);

    /// Decides, and stores nothing.
    MergeOperation GetMergeOperation(const GetPlayerProfileResponse& remote, bool isOffline) const;

private:
    const std::optional<PlayerProfileData>& Record() const;
    void Store(PlayerProfileData profile);
    void Change(const std::function<void(PlayerProfileData&)>& change);

    Core::DataStore::IDataStoreManager& _dataStores;
};

}  // namespace Veskar::GameManager::PlayerProfile
