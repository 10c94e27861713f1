/*
 * Turns the content engine's catalogue into a manifest of downloadable files, and moves that
 * manifest to and from its cache file. The template holds the shared steps, while the entry type
 * supplies what differs: `AllIn` picks the entries, `IsValid` judges them and `CachePath` names
 * the file. Loading and saving use the same path, so what one session stores the next can find.
 */
#include "content/dlc/LiveContentManifests.h"

#include "content/dlc/ManifestFiles.h"
#include "services/files/FileSystem.h"

namespace Veskar::Core::DLCService::ManifestSources {

using ContentEngineService::ContentCatalogModel;
using FileManagement::FileSystem;

template <class Entry>
LiveContentManifest<Entry> LiveContentManifest<Entry>::LoadFromRemoteContent(const ContentCatalogModel& contentData) {
    LiveContentManifest manifest;
    manifest.assets = Entry::AllIn(contentData);
    // Stored with the assets so that the provider can later tell whether the cache belongs to the
    // current player.
    manifest.userId = contentData.UserId;
    // Filtering comes after collecting, so `AllIn` may return incomplete entries: of three with
    // one lacking its link, two remain, in their order.
    std::erase_if(manifest.assets, std::not_fn(&Entry::IsValid));
    return manifest;
}

template <class Entry>
std::optional<LiveContentManifest<Entry>> LiveContentManifest<Entry>::TryLoadFromDisk(
    FileManagement::IFileSystem& fileSystem) {
    return TryLoadManifestCache<LiveContentManifest>(fileSystem, Entry::CachePath());
}

template <class Entry>
void LiveContentManifest<Entry>::SaveInPermanentStorage(FileManagement::IFileSystem& fileSystem) const {
    SaveManifestCache(fileSystem, Entry::CachePath(), ToJson(*this), Entry::KindForLog);
}

template <class Entry>
void LiveContentManifest<Entry>::Describe(RulesOf<LiveContentManifest>& rules) {
    rules.Computed("ManifestType", &LiveContentManifest::GetManifestType);
}

template struct LiveContentManifest<OTAContentFileManifest>;
template struct LiveContentManifest<EventContentFileManifest>;

std::string OTAContentFileManifest::CachePath() {
    return FileSystem::CombinePath(OTAContentInstallDirectory, OTAContentManifestPaths::AssetManifestFileName);
}

std::vector<OTAContentFileManifest> OTAContentFileManifest::AllIn(const ContentCatalogModel& contentData) {
    std::vector<OTAContentFileManifest> entries;
    for (const auto& [id, item] : contentData.OtaCatalog.Catalog) {
        // Entries of another type are skipped, and the catalogue's key is not kept: a file is
        // known by its payload's name.
        if (item.Type == GameManager::OTAContentResponse::ZipTypeKey) entries.emplace_back().otaPayload = item.ZipData;
    }
    return entries;
}

bool OTAContentFileManifest::IsValid() const {
    // A size of 0 or less also rules an archive out, whereas an event asset, which reports no
    // size, is not judged by it.
    return !otaPayload.name.empty() && !otaPayload.link.empty() && !otaPayload.md5.empty() && otaPayload.size > 0;
}

std::string EventContentFileManifest::CachePath() {
    return FileSystem::CombinePath(EventContentInstallDirectory, EventContentManifestPaths::AssetManifestFileName);
}

std::vector<EventContentFileManifest> EventContentFileManifest::AllIn(const ContentCatalogModel& contentData) {
    std::vector<EventContentFileManifest> entries;
    for (const auto& [id, event] : contentData.EventCatalog.Catalog) {
        // Assets of all events go into one flat list, so two events with 2 and 3 assets give 5
        // entries. An asset named by both appears twice.
        for (const GameManager::AssetsModel& asset : event.Assets) entries.emplace_back().assetModel = asset;
    }
    return entries;
}

}  // namespace Veskar::Core::DLCService::ManifestSources
