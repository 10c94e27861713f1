#pragma once

// Downloads by the name of the pack. Asking about a pack that the catalogue does not hold logs an error, and gives none
// or false. Sizes are bytes, as the manifest says; progress runs from 0 to 1.

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/reflect/Members.h"

namespace Veskar::Framework::Content {

struct ContentCatalogPack;

enum class ContentDownloadState {
    None = -1,
    Initialise,
    ReadyToDownload,
    Queued,  // ready, and wanted urgently enough
    Downloading,
    ReadyToInstall,
    Installing,
    Installed,
    CriticalError,
};
ORVANE_ENUM(ContentDownloadState, None, Initialise, ReadyToDownload, Queued, Downloading, ReadyToInstall, Installing,
            Installed, CriticalError)

enum class ContentDownloadErrorType {
    None = -1,
    MissingFiles,
    VerificationFailure,
    DownloadFailure,
    InstallationFailure
};
ORVANE_ENUM(ContentDownloadErrorType, None, MissingFiles, VerificationFailure, DownloadFailure, InstallationFailure)

/// Of what came and could not be used or kept: another try would cost all its bytes again.
constexpr bool IsCostly(ContentDownloadErrorType error) {
    using enum ContentDownloadErrorType;
    return error == VerificationFailure || error == InstallationFailure;
}

enum class ContentDownloadResult { None, Success, Retry, Failure };
enum class ContentPriorityState { Unprioritized, BelowDownloadThreshold, AboveDownloadThreshold };

struct IContentDownloader {
    virtual ~IContentDownloader() = default;

    /// The downloads are initialised, and the catalogue has been given a manifest.
    virtual bool IsServiceInitialized() const = 0;
    /// One for each file whose name tells its pack. Those that are installed have a path.
    virtual std::vector<ContentCatalogPack> GetPacks() const = 0;

    /// At the highest priority.
    virtual bool TryDownloadPack(const std::string& pack) = 0;
    virtual bool TrySetPackPriority(const std::string& pack, float priority) = 0;
    /// A pack that has failed begins again.
    virtual bool TryClearPackError(const std::string& pack) = 0;

    virtual std::optional<ContentDownloadState> TryGetPackDownloadState(const std::string& pack) const = 0;
    virtual std::optional<float> TryGetPackDownloadProgress(const std::string& pack) const = 0;
    virtual std::optional<std::int64_t> TryGetPackSize(const std::string& pack) const = 0;
    virtual std::optional<ContentDownloadErrorType> TryGetPackDownloadErrorType(const std::string& pack) const = 0;
    /// Empty without an error.
    virtual std::optional<std::string> TryGetPackDownloadErrorMessage(const std::string& pack) const = 0;
    /// That of its file, which has none until the pack gets a slot.
    virtual std::optional<float> TryGetPackPriority(const std::string& pack) const = 0;

    /// The catalogue is ready, and every file knows what the device has of it.
    virtual bool IsCatalogReady() const = 0;
    virtual bool IsCatalogRetrievalFailing() const = 0;
    virtual std::string GetCatalogManifestKey() const = 0;

    /// What is still to be fetched of these packs, or of all; of running downloads only with `includePartial`. None
    /// before the catalogue is ready, and while one of them is in `Initialise`.
    virtual std::optional<std::int64_t> TryGetRemainingDownloadSize(
        bool includePartial, const std::optional<std::vector<std::string>>& packNames = {}) const = 0;

    virtual float DownloadThresholdPriority() const = 0;
    virtual ContentPriorityState GetContentPriorityStateForPriority(float priority) const = 0;

    // Also for files whose pack the catalogue does not hold.
    Event<const ContentCatalogPack&> OnPackDownloaded;
    Event<const std::string&> OnPackStateChanged;
};

}  // namespace Veskar::Framework::Content
