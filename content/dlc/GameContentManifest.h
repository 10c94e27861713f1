#pragma once

// The files of one version of the game's content. It comes from the server, from the copy of the server's last answer
// in the install folder, or with the build. Its members' names are those of the file.

#include <optional>

#include "content/dlc/IDLCManifestInterface.h"
#include "engine/base/DateTime.h"

namespace Veskar::GameManager {
struct GameDLCManifestResponse;
}

namespace Veskar::Core::DLCService {

struct GameContentFileManifest final : IDLCFileManifestInterface {
    std::string GetAssetId() const override { return asset_id; }
    const std::string& GetSourceURL() const override { return source_url; }
    std::string GetChecksumKey() const override { return checksum; }
    std::int64_t GetDownloadSize() const override { return size; }
    DLCFile::Type GetDLCFileType() const override { return type; }
    bool IsValid() const override;

    std::string asset_id;
    std::string source_url;
    std::string checksum;
    std::int64_t size = 0;
    DLCFile::Type type = DLCFile::Type::None;
    ORVANE_MEMBERS(GameContentFileManifest, (), asset_id, source_url, checksum, size, type)
};

struct GameContentManifest final : IDLCManifestInterface {
    enum class Source { None, EmbeddedMock, Embedded, Remote, RemoteCached };
    ORVANE_NESTED_ENUM(Source, None, EmbeddedMock, Embedded, Remote, RemoteCached)

    /// A built-in manifest of this version is the only one that counts: neither cache nor server is asked.
    static constexpr const char* MockManifestVersion = "MOCK.MANIFEST.VERSION";

    GameContentManifest() = default;
    /// Leaves out the files that are not valid.
    explicit GameContentManifest(const GameManager::GameDLCManifestResponse& manifestResponse);

    /// The one that came with the build.
    static std::optional<GameContentManifest> TryLoadFromResources();
    /// The first there is of: a built-in mock, the cache, the built-in one, an empty one.
    static GameContentManifest TryLoadFromDisk(FileManagement::IFileSystem& fileSystem);
    /// Replaces the cache. A failure is only logged.
    void SaveInPermanentStorage(FileManagement::IFileSystem& fileSystem) const;

    ManifestType GetManifestType() const override { return ManifestType::GameContent; }
    std::vector<const IDLCFileManifestInterface*> GetAssetList() const override;
    bool ContainsDLCFileManifest(const std::string& sourceURL) const override;

    std::vector<GameContentFileManifest> dlc_manifest_list;
    std::string version_name;
    DateTime updated_at = DateTime::Min();
    Source source = Source::None;

    static void Describe(RulesOf<GameContentManifest>& rules);
    ORVANE_MEMBERS(GameContentManifest, (), dlc_manifest_list, version_name, updated_at)
};

}  // namespace Veskar::Core::DLCService
