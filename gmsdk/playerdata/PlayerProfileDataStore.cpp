#include "gmsdk/playerdata/PlayerProfileDataStore.h"

#include "services/datastore/IDataStoreManager.h"

namespace Veskar::GameManager::PlayerProfile {
namespace {

struct StoredProfile : Core::DataStore::Definition::DataStoreBase {
    std::optional<PlayerProfileData> PlayerProfile;
    ORVANE_MEMBERS(StoredProfile, (), PlayerProfile)

    static void Describe(RulesOf<StoredProfile>& rules) {
        rules.FullName("Veskar.GameManager.PlayerProfile.PlayerProfileDataStore");
    }
};

MergeOperation Compare(const std::optional<PlayerProfileData>& local, const GetPlayerProfileResponse& remote,
                       bool isOffline) {
    if (!local) return {.LocalOutdated = true};
    if (!isOffline && local->DeleteRequested) return {.DeleteRequested = true, .AskPlayer = true};
    if (!remote.WasError && remote.updated_at >= local->UpdatedAt)
        return {.LocalOutdated = true, .AskPlayer = remote.updated_at > local->UpdatedAt};
    if (isOffline || !local->SavedWhileOffline) return {.LocalOutdated = true};
    return {.RemoteOutdated = true, .AskPlayer = true};
}

}  // namespace

PlayerProfileDataStore::PlayerProfileDataStore(Core::DataStore::IDataStoreManager& dataStores)
    : _dataStores(dataStores) {
    _dataStores.RegisterDeviceStorage<StoredProfile>();
}

void PlayerProfileDataStore::Save(JsonValue value, bool isLocalSave, std::uint64_t updatedAt) {
    Store({isLocalSave, std::move(value), updatedAt});
}

void PlayerProfileDataStore::Delete() {
    _dataStores.Delete<StoredProfile>();
    _dataStores.RegisterDeviceStorage<StoredProfile>();
}

void PlayerProfileDataStore::SetUpdatedAt(std::uint64_t updatedAt) {
    if (std::optional<PlayerProfileData> profile = Record()) {
        profile->UpdatedAt = updatedAt;
        Store(std::move(*profile));
    }
}

void PlayerProfileDataStore::RequestDeletion() {
    if (std::optional<PlayerProfileData> profile = Record()) {
        profile->DeleteRequested = true;
        Store(std::move(*profile));
    }
}

MergeOperation PlayerProfileDataStore::GetMergeOperation(const GetPlayerProfileResponse& remote, bool isOffline) const {
    MergeOperation operation = Compare(Record(), remote, isOffline);
    operation.local = GetData();
    operation.remote = remote;
    return operation;
}

const std::optional<PlayerProfileData>& PlayerProfileDataStore::Record() const {
    return _dataStores.Get<StoredProfile>()->PlayerProfile;
}

void PlayerProfileDataStore::Store(PlayerProfileData profile) {
    _dataStores.Get<StoredProfile>()->PlayerProfile = std::move(profile);
    _dataStores.Commit<StoredProfile>();
}

}  // namespace Veskar::GameManager::PlayerProfile
