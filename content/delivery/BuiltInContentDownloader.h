#pragma once

// Packs over the files of the DLC service. The first game content manifest fills the catalogue, each file's address
// being its pack's request key. From then on a pack is mounted as its file becomes `Installed`, before anybody hears of
// it, and unmounted before its files are deleted.

#include <map>

#include "content/delivery/IContentDownloader.h"
#include "content/dlc/DLCFile.h"

namespace Veskar::Core::DLCService {
struct IDLCService;
}

namespace Veskar::Framework::Content {

class ContentCatalogManager;
class PackPriorityManager;

class BuiltInContentDownloader final : public IContentDownloader, public Referable {
public:
    using FileState = Core::DLCService::DLCFile::FSMState;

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
    /// With a path, if the file is installed.
    ContentCatalogPack PackOf(const std::string& name, const std::string& key) const;
    /// Unmounts a pack whose files go.
    void Withdraw(const ContentCatalogPack& pack);

    void OnDLCFileStateChanged(const std::string& key, FileState state);
    Task<> OnManifestUpdated();

    ContentCatalogManager& _catalogManager;
    Core::DLCService::IDLCService& _dlcService;
    const PackPriorityManager& _packPriorityManager;
    float _downloadThresholdPriority;
    bool _manifestApplied = false;
};

}  // namespace Veskar::Framework::Content
