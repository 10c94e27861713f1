/*
 * Three groups of settings with their defaults, each under its own key. The defaults hold for
 * fields that nothing has set. Each struct names its fields a second time in `ORVANE_MEMBERS`, so
 * a new field belongs in both places.
 */
#pragma once

// What remote settings can change about downloads. `IDLCService` tells the bounds of each value.

#include <cstdint>

#include "gmsdk/remotesettings/GameSettingsDataModel.h"

namespace Veskar::Core::DLCService {

// The counts and the timeout match the setters of the service, from `SetDownloadSlots` to
// `SetInstallSlots`.
struct DLCServiceSettingsModel : RemoteSettingsService::SettingsModel<DLCServiceSettingsModel> {
    static constexpr const char* Key = "tolvex.dlcservice-settings-model.v1";

    bool VerboseOutput = false;
    // By default three files may download side by side while one is installed.
    std::uint32_t DownloadSlotsCount = 3;
    std::uint32_t InstallSlotsCount = 1;
    std::uint32_t MaxDownloadAttempts = 3;
    std::uint32_t DownloadRequestTimeoutInSeconds = 5;
    ORVANE_MEMBERS(DLCServiceSettingsModel, (RemoteSettingsService::GameSettingsDataModel), VerboseOutput,
                   DownloadSlotsCount, InstallSlotsCount, MaxDownloadAttempts, DownloadRequestTimeoutInSeconds)
};

// The range is in seconds, so the defaults span 2 to 8 minutes.
struct GameContentManifestSettingsModel : RemoteSettingsService::SettingsModel<GameContentManifestSettingsModel> {
    static constexpr const char* Key = "tolvex.game-content-manifest-settings-model.v1";

    std::int64_t MinSecondsRefresh = 120;
    std::int64_t MaxSecondsRefresh = 480;
    std::string ManifestVersion;
    ORVANE_MEMBERS(GameContentManifestSettingsModel, (RemoteSettingsService::GameSettingsDataModel), MinSecondsRefresh,
                   MaxSecondsRefresh, ManifestVersion)
};

// Has the same default range as game content but a key of its own, so the two can be tuned apart.
struct OTAContentManifestSettingsModel : RemoteSettingsService::SettingsModel<OTAContentManifestSettingsModel> {
    static constexpr const char* Key = "tolvex.ota-content-manifest-settings-model.v1";

    std::int64_t MinSecondsRefresh = 120;
    std::int64_t MaxSecondsRefresh = 480;
    ORVANE_MEMBERS(OTAContentManifestSettingsModel, (RemoteSettingsService::GameSettingsDataModel), MinSecondsRefresh,
                   MaxSecondsRefresh)
};

}  // namespace Veskar::Core::DLCService
