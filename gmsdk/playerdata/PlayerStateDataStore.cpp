#include "gmsdk/playerdata/PlayerStateDataStore.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/json/Json.h"
#include "services/datastore/DataStoreManager.h"
#include "services/files/Cryptography.h"

namespace Veskar::GameManager::PlayerState {
namespace {

using Core::DataStore::DataStoreManager;

constexpr std::size_t k_mostSent = 100;  // a cloud may refuse one player's saves for weeks

struct StoredState : Core::DataStore::Definition::DataStoreBase {
    std::optional<PlayerStateData> PlayerState;
    ORVANE_MEMBERS(StoredState, (), PlayerState)

    static void Describe(RulesOf<StoredState>& rules) {
        rules.FullName("Veskar.GameManager.PlayerState.PlayerStateDataStore");
    }
};

bool NamesAVersion(const std::optional<std::string>& tag) {
    return tag && !tag->empty();
}

/// Most starts have sent nothing that is still unconfirmed, and need no digest.
bool IsOneOf(const std::vector<std::string>& sent, const JsonValue& save) {
    return !sent.empty() && std::ranges::count(sent, DigestOf(save.ToJson())) > 0;
}

MergeOperation Decide(const std::optional<PlayerStateData>& local, const DataStore& cache, bool isOffline) {
    const MergeOperation cloudWins{.localOutdated = true, .askPlayer = true};
    const MergeOperation deviceWins{.remoteOutdated = true, .askPlayer = true};
    const bool hasCloudSave = !RemoteDataOf(cache).IsNull();

    // A record that has never asked the cloud is a new beginning, and its time says nothing of its worth.
    if (local && !local->Etag && hasCloudSave) return cloudWins;
    if (local && hasCloudSave && IsOneOf(local->Sent, RemoteDataOf(cache))) return deviceWins;

    if (local && NamesAVersion(cache.PlayerStateEtag) && cache.PlayerStateUpdatedAt != 0) {
        if (cache.PlayerStateEtag != local->Etag && cache.PlayerStateUpdatedAt > local->UpdatedAt) return cloudWins;
        if (cache.PlayerStateUpdatedAt < local->UpdatedAt) return deviceWins;
    }
    if (local && local->SavedWhileOffline && !isOffline) return deviceWins;
    return {.localOutdated = hasCloudSave};
}

/// True if `target` lacked any.
bool AddMissingKeys(JsonValue& target, const JsonValue& source) {
    const std::size_t before = target.Members().size();
    for (const auto& [key, value] : source.Members()) {
        if (!target.Find(key)) target.Set(key, value);
    }
    return target.Members().size() > before;
}

}  // namespace

std::string DigestOf(std::string_view json) {
    return Core::FileManagement::Cryptography::Md5().Add(json).FinishAsText();
}

const JsonValue& RemoteDataOf(const DataStore& cache) {
    static const JsonValue none;
    return cache.PlayerState ? cache.PlayerState->data : none;
}

PlayerStateDataStore::PlayerStateDataStore(DataStore& cache,
                                           std::shared_ptr<Core::FileManagement::IFileSystem> fileSystem,
                                           std::shared_ptr<Core::FileManagement::IFileSystem> encryptedFileSystem)
    : _cache(cache), _fileSystem(std::move(fileSystem)), _encryptedFileSystem(std::move(encryptedFileSystem)) {}

std::optional<PlayerStateData> PlayerStateDataStore::Load() const {
    DataStoreManager stores(_fileSystem, _encryptedFileSystem);
    return std::move(stores.RegisterDeviceStorage<StoredState>()->PlayerState);
}

PlayerStateData PlayerStateDataStore::Save(PlayerStateData data) {
    DataStoreManager stores(_fileSystem, _encryptedFileSystem);
    std::optional<PlayerStateData>& record = stores.RegisterDeviceStorage<StoredState>()->PlayerState;
    if (!NamesAVersion(data.Etag) && record && record->Etag) data.Etag = record->Etag;
    if (record && record->Etag == data.Etag && data.SavedWhileOffline)
        data.Sent.insert(data.Sent.begin(), record->Sent.begin(), record->Sent.end());
    if (data.Sent.size() > k_mostSent) data.Sent.erase(data.Sent.begin(), data.Sent.end() - k_mostSent);
    record = std::move(data);
    stores.Commit<StoredState>();
    return std::move(*record);
}

void PlayerStateDataStore::SaveStateToDataStore(std::string json, bool isOffline, std::vector<std::string> sent) {
    _cache.PlayerStateEtag =
        Save({isOffline, std::move(json), _cache.PlayerStateEtag, _cache.PlayerStateUpdatedAt, std::move(sent)}).Etag;
}

void PlayerStateDataStore::MergeToLocal(bool isOffline) {
    const JsonValue& remote = RemoteDataOf(_cache);
    if (!remote.IsNull()) Save({isOffline, remote.ToJson(), _cache.PlayerStateEtag, _cache.PlayerStateUpdatedAt});
}

void PlayerStateDataStore::Delete() {
    Core::DataStore::DataStoreLoader(_fileSystem, _encryptedFileSystem)
        .DeleteStorage(Core::DataStore::Definition::RecordType::Of<StoredState>());
}

std::optional<std::string> PlayerStateDataStore::SetAside() {
    if (!Load()) return std::nullopt;

    const std::string stem =
        Core::DataStore::DataStoreLoader::StemOf(Core::DataStore::Definition::RecordType::Of<StoredState>());
    for (int number = 1;; ++number) {
        const std::string aside = Format("{0}.unreadable-{1}.ds", stem, number);
        if (_fileSystem->FileExists(aside)) continue;

        _fileSystem->MoveFile(stem + ".ds", aside);
        return aside;
    }
}

void PlayerStateDataStore::Change(const std::function<void(PlayerStateData&)>& change) {
    DataStoreManager stores(_fileSystem, _encryptedFileSystem);
    std::optional<PlayerStateData>& record = stores.RegisterDeviceStorage<StoredState>()->PlayerState;
    if (!record) return;

    const PlayerStateData before = *record;
    change(*record);
    if (*record != before) stores.Commit<StoredState>();
}

void PlayerStateDataStore::SetData(std::string data) {
    Change([&](PlayerStateData& record) { record.Data = std::move(data); });
}

void PlayerStateDataStore::SetLocalETag(std::optional<std::string> tag) {
    _cache.PlayerStateEtag = tag;
    Change([&](PlayerStateData& record) { record.Etag = tag; });
}

void PlayerStateDataStore::SetLocalUpdatedAt(std::uint64_t time) {
    _cache.PlayerStateUpdatedAt = time;
    Change([&](PlayerStateData& record) { record.UpdatedAt = time; });
}

MergeOperation PlayerStateDataStore::Merge(StateType type, bool isOffline) {
    const std::optional<PlayerStateData> local = Load();
    MergeOperation operation = Decide(local, _cache, isOffline);
    operation.remoteTime = _cache.PlayerStateUpdatedAt;
    if (!local) return operation;

    operation.localTime = local->UpdatedAt;
    if (type.FaultOf(local->Data)) return operation;

    operation.local = JsonValue::Parse(local->Data);
    if (type.Info == &TypeOf<TextMap>() && !type.FaultOf(RemoteDataOf(_cache).ToJson())) MergeMissingKeys(operation);
    return operation;
}

void PlayerStateDataStore::MergeMissingKeys(MergeOperation& operation) {
    JsonValue remote = RemoteDataOf(_cache);
    AddMissingKeys(operation.local, remote);
    if (!AddMissingKeys(remote, operation.local)) return;

    _cache.PlayerState->data = std::move(remote);
    operation.remoteOutdated = true;
}

}  // namespace Veskar::GameManager::PlayerState
