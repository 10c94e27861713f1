#pragma once

// The files that the content engine announces: the archives among its over-the-air entries, and the assets of its
// events. The two manifests differ only in their entries. Each is cached for one player; its members' names are those
// of the file.

#include <optional>

#include "content/dlc/IDLCManifestInterface.h"
#include "gmsdk/contentengine/ContentCatalogModel.h"

namespace Veskar::Core::DLCService::ManifestSources {

template <class Entry>
struct LiveContentManifest final : IDLCManifestInterface {
    /// Leaves out the entries that are not valid.
    static LiveContentManifest LoadFromRemoteContent(const ContentEngineService::ContentCatalogModel& contentData);
    /// A cache that cannot be used is deleted.
    static std::optional<LiveContentManifest> TryLoadFromDisk(FileManagement::IFileSystem& fileSystem);
    /// A failure is only logged.
    void SaveInPermanentStorage(FileManagement::IFileSystem& fileSystem) const;

    ManifestType GetManifestType() const override { return Entry::Type; }
    std::vector<const IDLCFileManifestInterface*> GetAssetList() const override { return AssetListOf(assets); }
    bool ContainsDLCFileManifest(const std::string& sourceURL) const override {
        return ContainsSourceURL(assets, sourceURL);
    }

    std::vector<Entry> assets;
    std::string userId;

    static void Describe(RulesOf<LiveContentManifest>& rules);
    ORVANE_MEMBERS(LiveContentManifest, (), assets, userId)
};

struct OTAContentFileManifest final : IDLCFileManifestInterface {
    static constexpr ManifestType Type = ManifestType::OTAContent;
    static constexpr const char* KindForLog = "OTA";

    static std::string CachePath();
    static std::vector<OTAContentFileManifest> AllIn(const ContentEngineService::ContentCatalogModel& contentData);

    std::string GetAssetId() const override { return otaPayload.name; }
    const std::string& GetSourceURL() const override { return otaPayload.link; }
    std::string GetChecksumKey() const override { return otaPayload.md5; }
    std::int64_t GetDownloadSize() const override { return otaPayload.size; }
    DLCFile::Type GetDLCFileType() const override { return DLCFile::Type::Zip; }
    bool IsValid() const override;

    GameManager::ZipPayloadContentModel otaPayload;
    ORVANE_MEMBERS(OTAContentFileManifest, (), otaPayload)
};

/// It has no checksum, and no known size.
struct EventContentFileManifest final : IDLCFileManifestInterface {
    static constexpr ManifestType Type = ManifestType::EventContent;
    static constexpr const char* KindForLog = "event";

    static std::string CachePath();
    static std::vector<EventContentFileManifest> AllIn(const ContentEngineService::ContentCatalogModel& contentData);

    std::string GetAssetId() const override { return assetModel.rel; }
    const std::string& GetSourceURL() const override { return assetModel.href; }
    std::string GetChecksumKey() const override { return ""; }
    std::int64_t GetDownloadSize() const override { return 0; }
    DLCFile::Type GetDLCFileType() const override {
        return assetModel.type == "zip" ? DLCFile::Type::Zip : DLCFile::Type::Asset;
    }
    bool IsValid() const override { return !assetModel.rel.empty() && !assetModel.href.empty(); }

    GameManager::AssetsModel assetModel;
    ORVANE_MEMBERS(EventContentFileManifest, (), assetModel)
};

using OTAContentManifest = LiveContentManifest<OTAContentFileManifest>;
using EventContentManifest = LiveContentManifest<EventContentFileManifest>;

}  // namespace Veskar::Core::DLCService::ManifestSources
