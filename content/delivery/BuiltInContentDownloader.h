#pragma once

// Packs over the files of the DLC service. The first game content manifest fills the catalogue, with the packs that
// come over the air too, and later manifests add to it. Each file's address is its pack's request key. From then on a
// pack is mounted as its file becomes `Installed`, before anybody hears of it, and unmounted before its files are
// deleted. A file that holds no readable pack has failed to install. Of two files of one pack, the one that came over
// the air wins, from the start after its download.

#include <map>

#include "content/delivery/IContentDownloader.h"
#include "content/dlc/DLCFile.h"
#include "content/dlc/ManifestType.h"

namespace Veskar::Core::DLCService {
struct IDLCService;
}

namespace Veskar::Framework::Content {

class ContentCatalogManager;
class PackPriorityManager;

class BuiltInContentDownloader final : public IContentDownloader, public Referable {
public:
    using FileState = Core::DLCService::DLCFile::FSMState;
    using ManifestType = Core::DLCService::ManifestType;

    BuiltInContentDownloader(ContentCatalogManager& catalogManager, Core::DLCService::IDLCService& dlcService,
                             const PackPriorityManager& packPriorityManager, float downloadThresholdPriority);

    bool IsServiceInitialized() const override;
    std::vector<ContentCatalogPack> GetPacks() const override;

    bool TryDownloadPack(const std::string& pack) override;
    bool TrySetPackPriority(const std::string& pack, float priority) override;
    bool TryClearPackError(const std::string& pack) override;

    std::optional<ContentDownloadState> TryGetPackDownloadState(const std::string& pack) const override;
    std::optional<float> TryGetPackDownloadProgress(const std::string& pack) const override;
    std::optional<std::int64_t> TryGetPackSize(const std::string& pack) const override;
    std::optional<ContentDownloadErrorType> TryGetPackDownloadErrorType(const std::string& pack) const override;
    std::optional<std::string> TryGetPackDownloadErrorMessage(const std::string& pack) const override;
    std::optional<float> TryGetPackPriority(const std::string& pack) const override;

    bool IsCatalogReady() const override;
    bool IsCatalogRetrievalFailing() const override;
    std::string GetCatalogManifestKey() const override;

    std::optional<std::int64_t> TryGetRemainingDownloadSize(
        bool includePartial, const std::optional<std::vector<std::string>>& packNames) const override;

    float DownloadThresholdPriority() const override { return _downloadThresholdPriority; }
    ContentPriorityState GetContentPriorityStateForPriority(float priority) const override;

    std::map<FileState, std::vector<std::string>> GetDLCFileIdsByState() const;

private:
    /// The id of the pack's file. When there is none, the log tells which `attempt` has failed.
    std::optional<std::string> RequestKeyOf(const std::string& pack, const char* attempt) const;
    /// With a path, if the file is installed. None for a file that brings no pack; only game content has to.
    std::optional<ContentCatalogPack> PackOf(const std::string& key, ManifestType type) const;
    /// Whether it is not known yet what the device has of these files.
    bool IsChecking(ManifestType type) const;

    void OnDLCFileStateChanged(const std::string& key, FileState state, ManifestType type);
    /// Once, for the first game content.
    Task<> FillCatalog();
    /// From then on.
    void AddPacksToCatalog();

    ContentCatalogManager& _catalogManager;
    Core::DLCService::IDLCService& _dlcService;
    const PackPriorityManager& _packPriorityManager;
    float _downloadThresholdPriority;
    bool _manifestApplied = false;
};

}  // namespace Veskar::Framework::Content
