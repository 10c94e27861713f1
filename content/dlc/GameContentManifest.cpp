#include "content/dlc/GameContentManifest.h"

#include "content/dlc/DLCLog.h"
#include "content/dlc/ManifestFiles.h"
#include "engine/assets/Assets.h"
#include "gmsdk/endpoints/GMGameDLCService.h"
#include "services/files/FileSystem.h"

namespace Veskar::Core::DLCService {

using FileManagement::FileSystem;

namespace {

std::string GameContentCachePath() {
    return FileSystem::CombinePath(GameContentInstallDirectory, GameContentManifestPaths::CacheFileName);
}

GameContentFileManifest EntryOf(const GameManager::GameDLCManifestResponse::ManifestDataModel::AssetDataModel& file) {
    GameContentFileManifest entry;
    entry.asset_id = file.fileName;
    entry.source_url = file.link;
    entry.checksum = file.md5;
    entry.size = file.size;
    entry.type = FileSystem::GetFileExtension(file.fileName) == ".zip" ? DLCFile::Type::Zip : DLCFile::Type::Asset;
    return entry;
}

}  // namespace

bool GameContentFileManifest::IsValid() const {
    return !asset_id.empty() && !source_url.empty() && !checksum.empty() && size > 0 && type != DLCFile::Type::None &&
           type != DLCFile::Type::Count;
}

GameContentManifest::GameContentManifest(const GameManager::GameDLCManifestResponse& manifestResponse)
    : version_name(manifestResponse.versionedManifest.versionName),
      updated_at(manifestResponse.versionedManifest.updatedAt),
      source(Source::Remote) {
    for (const auto& file : manifestResponse.versionedManifest.dlcList) {
        if (const GameContentFileManifest entry = EntryOf(file); entry.IsValid()) dlc_manifest_list.push_back(entry);
    }
}

std::optional<GameContentManifest> GameContentManifest::TryLoadFromResources() {
    const char* const folder = GameContentManifestPaths::ResourcesAssetManifestFolder;
    const auto* resource =
        Assets::Load<TextAsset>(FileSystem::CombinePath(folder, GameContentManifestPaths::AssetManifestFileName));
    auto manifest = ParseOrLog<GameContentManifest>(resource ? resource->Text() : "");
    if (manifest)
        manifest->source = manifest->version_name == MockManifestVersion ? Source::EmbeddedMock : Source::Embedded;
    else
        DLCLog().WarnFormat("[DLCService] Impossible to find a fallback game content asset manifest in 'Resources/{0}",
                            folder);
    return manifest;
}

GameContentManifest GameContentManifest::TryLoadFromDisk(FileManagement::IFileSystem& fileSystem) {
    GameContentManifest builtIn = TryLoadFromResources().value_or(GameContentManifest());
    if (builtIn.source == Source::EmbeddedMock) return builtIn;

    auto cached = TryLoadManifestCache<GameContentManifest>(fileSystem, GameContentCachePath());
    if (!cached) return builtIn;
    cached->source = Source::RemoteCached;
    return *cached;
}

void GameContentManifest::SaveInPermanentStorage(FileManagement::IFileSystem& fileSystem) const {
    SaveManifestCache(fileSystem, GameContentCachePath(), ToJson(*this), "game content");
}

std::vector<const IDLCFileManifestInterface*> GameContentManifest::GetAssetList() const {
    return AssetListOf(dlc_manifest_list);
}

bool GameContentManifest::ContainsDLCFileManifest(const std::string& sourceURL) const {
    return ContainsSourceURL(dlc_manifest_list, sourceURL);
}

void GameContentManifest::Describe(RulesOf<GameContentManifest>& rules) {
    rules.Computed("ManifestType", &GameContentManifest::GetManifestType);
}

}  // namespace Veskar::Core::DLCService
