#pragma once

// The dictionary between packs and the files that bring them.

#include "content/delivery/IContentDownloader.h"
#include "content/dlc/DLCFile.h"
#include "content/dlc/DLCFileFlags.h"

namespace Veskar::Core::DLCService {
struct GameContentManifestSettingsModel;
}

namespace Veskar::Framework::Content {

struct PostBuildInfo;

namespace DownloadUtils {

using Core::DLCService::DLCFile;

struct DLCFileNameParts {
    std::string PackName;
    std::string Hash;
};

/// "V1_ANDROID_HI_EN_UI_9f3b.zip" is split at its last "_". A whole address will do; its query plays no part.
std::optional<DLCFileNameParts> GetPartsFromDLCFileName(std::string_view fileName, bool logErrors);

// `None` for a permutation that the server has no flag for.
Core::DLCService::DLCLanguage LanguagePermutationsToDLCLanguageFlags(std::string_view permutation);
Core::DLCService::DLCPlatform PlatformPermutationsToDLCPlatformFlags(std::string_view permutation);
Core::DLCService::DLCQualityLevel QualityPermutationsToDLCQualityFlags(std::string_view permutation);

ContentDownloadState GetContentDownloadStateForDLCFileFSMState(DLCFile::FSMState state);
ContentDownloadErrorType GetContentDownloadErrorTypeForDLCFileErrorType(DLCFile::ErrorType error);
ContentDownloadResult GetContentDownloadResultForDLCFileDownloadResult(DLCFile::DownloadResult result);

/// The build's manifest name wins over the setting, unless it is marked as a fallback. With neither, it warns and is
/// empty.
std::string GetGameContentManifestVersion(
    const PostBuildInfo& postBuildInfo,
    const Core::DLCService::GameContentManifestSettingsModel& gameContentManifestSettings);

}  // namespace DownloadUtils
}  // namespace Veskar::Framework::Content
