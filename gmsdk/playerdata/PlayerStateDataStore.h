#pragma once

// The device's copy of the save, and the decision between it and the cloud's copy in the SDK's cache. No copy is kept
// between calls: each reads the encrypted record once, and commits at most once, so that data, tag and time always
// belong together. What the disk refuses is thrown.

#include <map>

#include "gmsdk/playerdata/PlayerState.h"
#include "gmsdk/transport/DataStore.h"
#include "services/files/IFileSystem.h"

namespace Veskar::GameManager::PlayerState {

struct PlayerStateData {
    bool SavedWhileOffline = false;  // holds changes that the server has not confirmed
    std::string Data;                // JSON
    /// Of the cloud's version that this copy has last seen. Empty: the cloud had no save. None: it was never asked.
    std::optional<std::string> Etag;
    std::uint64_t UpdatedAt = 0;  // epoch seconds
    /// Digests of what this device may have sent since then. A cloud's copy that is among them is one of its own, and
    /// so the older one, whatever a clock that was set back makes of the time.
    std::vector<std::string> Sent;
    ORVANE_MEMBERS(PlayerStateData, (), SavedWhileOffline, Data, Etag, UpdatedAt, Sent)

    static void Describe(RulesOf<PlayerStateData>& rules) { rules.Member(&PlayerStateData::Sent).OmitDefault(); }
    bool operator==(const PlayerStateData&) const = default;
};

std::string DigestOf(std::string_view json);

class PlayerStateDataStore {
public:
    /// The one kind of save whose copies are merged key by key.
    using TextMap = std::map<std::string, std::string>;

    PlayerStateDataStore(DataStore& cache, std::shared_ptr<Core::FileManagement::IFileSystem> fileSystem,
                         std::shared_ptr<Core::FileManagement::IFileSystem> encryptedFileSystem);

    /// None without a record.
    std::optional<PlayerStateData> Load() const;
    std::string GetData() const { return Load().value_or(PlayerStateData()).Data; }
    std::optional<std::string> GetETag() const { return Load().value_or(PlayerStateData()).Etag; }
    std::uint64_t GetUpdatedAt() const { return Load().value_or(PlayerStateData()).UpdatedAt; }
    bool GetIsSavedOffline() const { return Load().value_or(PlayerStateData()).SavedWhileOffline; }

    /// Replaces the record, whose tag stays where the new one has none or an empty one. Gives what was stored.
    PlayerStateData Save(PlayerStateData data);
    /// Saves under the cache's tag and time. The cache then takes the tag that the record holds.
    void SaveStateToDataStore(std::string json, bool isOffline, std::vector<std::string> sent = {});
    /// Replaces the record by the cloud's copy, if the cache holds one.
    void MergeToLocal(bool isOffline);
    void Delete();
    /// Gives the file's new path. None without a record.
    std::optional<std::string> SetAside();

    // Without a record these leave the device alone; the last two set the cache in any case.
    void Change(const std::function<void(PlayerStateData&)>& change);
    void SetData(std::string data);
    void SetLocalETag(std::optional<std::string> tag);
    void SetLocalUpdatedAt(std::uint64_t time);

    /// Decides, and stores nothing. `remote` is left null.
    MergeOperation Merge(StateType type, bool isOffline);

private:
    void MergeMissingKeys(MergeOperation& operation);

    DataStore& _cache;
    std::shared_ptr<Core::FileManagement::IFileSystem> _fileSystem;
    std::shared_ptr<Core::FileManagement::IFileSystem> _encryptedFileSystem;
};

/// The cloud's copy as the cache holds it. Null for none.
const JsonValue& RemoteDataOf(const DataStore& cache);

}  // namespace Veskar::GameManager::PlayerState
