#pragma once

// The machine the game runs on: its folders, what it says of itself, and the services of a phone, for which a
// desktop has stand-ins (see `DeviceSettings`). Main thread only.

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/device/DeviceSettings.h"

namespace Orvane {

/// "zh-Hant-TW" taken apart. What the tag does not say is empty.
struct Locale {
    std::string Language;  // "zh"
    std::string Script;    // "Hant"
    std::string Country;   // "TW", or a region such as "419"

    /// Takes "pt-BR" as well as the system's "pt_BR.UTF-8". None when there is no language in it.
    static std::optional<Locale> Parse(std::string_view tag);
    bool operator==(const Locale&) const = default;
};

namespace Device {

DeviceSettings& Settings();
bool IsHeadless();

// Absolute paths without a closing slash. The first two are the game's own and exist once they were asked for.
std::string SaveFolder();
std::string CacheFolder();
std::string ShippedFolder();
/// Where this user's system keeps the data of a game of that name: a value for `DeviceSettings::DataFolder`.
std::string UsersDataFolder(const std::string& gameName);

std::string AppVersion();
std::string AppIdentifier();
std::string EngineVersion();
/// "Linux".
std::string PlatformName();
bool IsDebugBuild();
/// The words of the command line that were no options of the run.
const std::vector<std::string>& Arguments();

std::string ClipboardText();
void SetClipboardText(const std::string& text);
/// Hands an http, https, mailto or market address to the system; any other is refused with a warning.
void OpenLink(const std::string& address);

/// Whole seconds since the device was switched on, whatever was done to its date. None when it cannot be read.
std::optional<std::int64_t> UptimeSeconds();
/// Another one after every restart of the device. Empty headless, and where the system tells none.
std::string BootId();

/// Most preferred first, never empty.
std::vector<Locale> PreferredLocales();

std::string StoreName();
InstallMode GetInstallMode();
/// "Store", "DeveloperBuild" and so on.
std::string_view NameOf(InstallMode mode);
int SystemLevel();
void RequestReview();
void OpenStorePage();

bool IsVibrationSupported();
bool IsVibrationEnabled();
void Vibrate(const std::string& effect, int milliseconds);

/// None: not available.
std::optional<std::string> AdvertisingId();
TrackingPermission GetTrackingPermission();

}  // namespace Device

}  // namespace Orvane
