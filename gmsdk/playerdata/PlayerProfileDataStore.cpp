#include "gmsdk/playerdata/PlayerProfileDataStore.h"

#include "engine/base/Log.h"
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

void PlayerProfileDataStore::Change(const std::function<void(PlayerProfileData&)>& change) {
    std::optional<PlayerProfileData> profile = Record();
    if (!profile) return;

    change(*profile);
    Store(std::move(*profile));
}

void PlayerProfileDataStore::SetUpdatedAt(std::uint64_t updatedAt) {
    Change([&](PlayerProfileData& profile) { profile.UpdatedAt = updatedAt; });
}

void PlayerProfileDataStore::Confirm(const JsonValue& sent, std::uint64_t updatedAt) {
    if (GetData() != sent) return;
    Change([&](PlayerProfileData& profile) {
        profile.SavedWhileOffline = false;
        profile.UpdatedAt = updatedAt;
    });
}

void PlayerProfileDataStore::RequestDeletion() {
    Change([](PlayerProfileData& profile) { profile.DeleteRequested = true; });
}

void PlayerProfileDataStore::Withhold(SetAside& aside) {
    aside.PutBack([this, kept = Record().value_or(PlayerProfileData())] {
        if (GetIsSavedWhileOffline()) return;  // the game has saved since
        Change([&](PlayerProfileData& profile) {
            profile.SavedWhileOffline = kept.SavedWhileOffline;
            profile.DeleteRequested = kept.DeleteRequested;
        });
    });
    Change([](PlayerProfileData& profile) { profile.SavedWhileOffline = profile.DeleteRequested = false; });
    _dataStores.Commit<StoredProfile>();  // fails if the disk has refused it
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

/// Where the disk refuses it, this session has it all the same.
void PlayerProfileDataStore::Store(PlayerProfileData profile) {
    _dataStores.Get<StoredProfile>()->PlayerProfile = std::move(profile);
    Guarded([this] { _dataStores.Commit<StoredProfile>(); });
}

}  // namespace Veskar::GameManager::PlayerProfile
