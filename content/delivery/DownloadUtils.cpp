/*
 * Translates what the file side of a download says into the terms of packs: a file name into pack
 * and hash, permutation codes into flags, and a file's states, errors and results into those of
 * the content layer. The functions keep no state and can be called in any order. Input without a
 * counterpart is no failure here: it comes out as `None` or an empty optional, and the caller has
 * to check for that. The choice of a manifest version stands apart, and weighs the build's own
 * name against the setting.
 */
#include "content/delivery/DownloadUtils.h"

#include "content/catalogue/BuildInfoProvider.h"
#include "content/dlc/DLCSettingsModels.h"
#include "framework/logging/LogUtils.h"
#include "services/files/FileSystem.h"

namespace Veskar::Framework::Content::DownloadUtils {
namespace {

using Core::DLCService::DLCLanguage;
using Core::DLCService::DLCPlatform;
using Core::DLCService::DLCQualityLevel;
using Logging::LogUtils;

// The match is exact and minds the case: "PTBR" finds its entry, "ptbr" and "PT" give `None`.
// Callers must name `Flags` themselves, since it can't be deduced from a braced table.
template <class Flags>
Flags FlagsOf(std::string_view permutation, std::initializer_list<std::pair<std::string_view, Flags>> table) {
    for (const auto& [name, flags] : table) {
        if (name == permutation) return flags;
    }
    return Flags::None;
}

}  // namespace

std::optional<DLCFileNameParts> GetPartsFromDLCFileName(std::string_view fileName, bool logErrors) {
    // The query goes first, because a "/", "." or "_" in it would shift where the name begins,
    // ends or is split. Without one, `find_first_of` gives `npos` and the whole text is kept.
    const std::string_view withoutQuery = fileName.substr(0, fileName.find_first_of("?#"));
    const std::string name = Core::FileManagement::FileSystem::GetFileNameWithoutExtension(withoutQuery);

    const std::size_t separator = name.rfind('_');
    // Both parts must have at least one character, so "_9f3b" and "UI_" are refused. The test for
    // `npos` can't be dropped: `npos + 1` wraps round to 0, and a name without "_" would pass the
    // other two.
    if (separator != name.npos && separator > 0 && separator + 1 < name.size())
        return DLCFileNameParts{name.substr(0, separator), name.substr(separator + 1)};

    if (logErrors) LogUtils::WarningLog("can't break filename " + name + " into pack and hash");
    return std::nullopt;
}

// Every table has its own word for everything: "UNI" here, "ALL" for platforms, "ANY" for
// qualities. In another's table such a word gives `None`.
DLCLanguage LanguagePermutationsToDLCLanguageFlags(std::string_view permutation) {
    using enum DLCLanguage;
    return FlagsOf<DLCLanguage>(permutation, {{"EN", English},
                                              {"FR", French},
                                              {"IT", Italian},
                                              {"DE", German},
                                              {"ES", Spanish},
                                              {"ES419", SpanishLatinAmerican},
                                              {"PTBR", PortugueseBrazilian},
                                              {"RU", Russian},
                                              {"KO", Korean},
                                              {"JA", Japanese},
                                              {"ZHHANS", ChineseSimplified},
                                              {"ZHHANT", ChineseTraditional},
                                              {"UNI", All}});
}

DLCPlatform PlatformPermutationsToDLCPlatformFlags(std::string_view permutation) {
    using enum DLCPlatform;
    return FlagsOf<DLCPlatform>(
        permutation,
        {{"IOS", IOS}, {"ANDROID", Android}, {"WINDOWS", Windows}, {"OSX", MacOSX}, {"WEBGL", WebGL}, {"ALL", All}});
}

DLCQualityLevel QualityPermutationsToDLCQualityFlags(std::string_view permutation) {
    using enum DLCQualityLevel;
    return FlagsOf<DLCQualityLevel>(permutation, {{"LO", Low}, {"ME", Medium}, {"HI", High}, {"ANY", All}});
}

// `Queued` never comes from here, as a file has no such state. `Uninstalling` and `ReadyToPurge`
// fall to `None`.
ContentDownloadState GetContentDownloadStateForDLCFileFSMState(DLCFile::FSMState state) {
    using enum DLCFile::FSMState;
    switch (state) {
        case Initialise: return ContentDownloadState::Initialise;
        case ReadyToDownload: return ContentDownloadState::ReadyToDownload;
        case Downloading: return ContentDownloadState::Downloading;
        case ReadyToInstall: return ContentDownloadState::ReadyToInstall;
        case Installing: return ContentDownloadState::Installing;
        case Installed: return ContentDownloadState::Installed;
        case CriticalError: return ContentDownloadState::CriticalError;
        default: return ContentDownloadState::None;
    }
}

ContentDownloadErrorType GetContentDownloadErrorTypeForDLCFileErrorType(DLCFile::ErrorType error) {
    using enum DLCFile::ErrorType;
    switch (error) {
        case MissingFiles: return ContentDownloadErrorType::MissingFiles;
        case VerificationFailure: return ContentDownloadErrorType::VerificationFailure;
        case DownloadFailure: return ContentDownloadErrorType::DownloadFailure;
        case InstallationFailure: return ContentDownloadErrorType::InstallationFailure;
        default: return ContentDownloadErrorType::None;
    }
}

ContentDownloadResult GetContentDownloadResultForDLCFileDownloadResult(DLCFile::DownloadResult result) {
    using enum DLCFile::DownloadResult;
    switch (result) {
        case Success: return ContentDownloadResult::Success;
        case FailureToRetry: return ContentDownloadResult::Retry;
        // Neither of these is tried again by itself, so both count as final. `Cancelled` becomes
        // `None`, being neither a success nor a failure.
        case CriticalFailure:
        case StorageFailure: return ContentDownloadResult::Failure;
        default: return ContentDownloadResult::None;
    }
}

std::string GetGameContentManifestVersion(
    const PostBuildInfo& postBuildInfo,
    const Core::DLCService::GameContentManifestSettingsModel& gameContentManifestSettings) {
    std::string first = postBuildInfo.ManifestName;
    std::string second = gameContentManifestSettings.ManifestVersion;
    // These are copies, so the swap leaves the settings alone. With "A" from the build and "B"
    // from the setting the result is "A", or "B" if the build's is a fallback.
    if (postBuildInfo.UseAsFallbackSetting) std::swap(first, second);

    if (!first.empty()) return first;
    if (second.empty()) LogUtils::WarningLog("Cannot determine a viable Game Content Manifest version to use...");
    return second;
}

}  // namespace Veskar::Framework::Content::DownloadUtils
