#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Orvane.h"

namespace Orvane {

enum class InstallMode { Unknown, Store, DeveloperBuild, AdHoc };
enum class TrackingPermission { NotAvailable, NotDetermined, Denied, Granted };

/// What a phone would tell or do, and a desktop cannot. A run sets these from its options, a test directly through
/// `Device::Settings()`. The defaults touch nothing outside the process but a temporary folder.
struct DeviceSettings {
    /// Headless, the clipboard is the process's own, links are only logged, and neither uptime nor languages come
    /// from the system.
    bool IsHeadless = true;
    /// Holds saves, cache and preferences. Empty: a temporary folder that goes with the world.
    std::string DataFolder;
    /// Empty: "assets" beside the program.
    std::string ShippedFolder;
    std::vector<std::string> Arguments;

    std::string Version = "1.0.0";
    std::string Identifier = "game";

    /// Tags such as "pt-BR", most preferred first. Empty: the system's, headless "en-US".
    std::vector<std::string> Languages;

    std::string StoreName;  // of the store that installed the game; empty when none did
    InstallMode Install = InstallMode::DeveloperBuild;
    int SystemLevel = 33;   // API level of the phone's system
    std::string StorePage;  // address of the game's page; empty: asking for it is only logged

    bool VibrationSupported = true;
    bool VibrationEnabled = true;

    std::optional<std::string> AdvertisingId;
    TrackingPermission Tracking = TrackingPermission::NotAvailable;

    // Each of these, when set, takes the place of the `Device` function of its name.
    std::function<std::optional<std::int64_t>()> UptimeSeconds;
    std::function<void(const std::string& effect, int milliseconds)> Vibrate;
    std::function<void(const std::string& address)> OpenLink;
    std::function<void()> RequestReview;
};

}  // namespace Orvane
