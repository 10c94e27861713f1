#include "engine/device/Device.h"

#include <algorithm>
#include <ctime>
#include <fstream>
#include <memory>

#include <SDL.h>

#include "engine/base/Clock.h"
#include "engine/base/Global.h"
#include "engine/base/Log.h"

namespace Orvane {
namespace {

/// A headless device was switched on this long before the run began.
constexpr std::int64_t k_virtualUptimeAtStart = 3600;

struct OwnClipboard {
    std::string Text;
};

bool HasWindow() {
    return !Device::IsHeadless() && SDL_WasInit(SDL_INIT_VIDEO) != 0;
}

/// Links also come from servers, and the system's opener would as gladly start a local file.
bool IsSafeToOpen(const std::string& address) {
    return std::ranges::any_of(
        std::initializer_list<std::string_view>{"http://", "https://", "mailto:", "market://"},
        [&](std::string_view scheme) { return SDL_strncasecmp(address.c_str(), scheme.data(), scheme.size()) == 0; });
}

}  // namespace

DeviceSettings& Device::Settings() {
    return Global<DeviceSettings>();
}

bool Device::IsHeadless() {
    return Settings().IsHeadless;
}

std::string Device::AppVersion() {
    return Settings().Version;
}

std::string Device::AppIdentifier() {
    return Settings().Identifier;
}

std::string Device::EngineVersion() {
    return "1.0.0";
}

std::string Device::PlatformName() {
    return SDL_GetPlatform();
}

bool Device::IsDebugBuild() {
    return IsDevelopmentBuild;
}

const std::vector<std::string>& Device::Arguments() {
    return Settings().Arguments;
}

std::string Device::ClipboardText() {
    if (!HasWindow()) return Global<OwnClipboard>().Text;
    const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

void Device::SetClipboardText(const std::string& text) {
    if (!HasWindow()) {
        Global<OwnClipboard>().Text = text;
    } else if (SDL_SetClipboardText(text.c_str()) != 0) {
        Log::Warning(std::string("The clipboard took no text: ") + SDL_GetError());
    }
}

void Device::OpenLink(const std::string& address) {
    const std::string shown = address.substr(0, address.find_first_of("?#"));
    if (!IsSafeToOpen(address)) return Log::Warning("Not a link that may be opened: " + shown);
    if (Settings().OpenLink) return Settings().OpenLink(address);

    Log::Info("Opening " + shown);
    if (!IsHeadless() && SDL_OpenURL(address.c_str()) != 0) Log::Warning("The system could not open " + shown);
}

std::optional<std::int64_t> Device::UptimeSeconds() {
    if (Settings().UptimeSeconds) return Settings().UptimeSeconds();
    if (IsHeadless()) return k_virtualUptimeAtStart + static_cast<std::int64_t>(Clock::RunningTime());

    timespec sinceBoot{};
    if (clock_gettime(CLOCK_BOOTTIME, &sinceBoot) != 0) return std::nullopt;
    return sinceBoot.tv_sec;
}

std::string Device::BootId() {
    std::string id;
    if (!IsHeadless()) std::ifstream("/proc/sys/kernel/random/boot_id") >> id;
    return id;
}

std::string Device::StoreName() {
    return Settings().StoreName;
}

InstallMode Device::GetInstallMode() {
    return Settings().Install;
}

std::string_view Device::NameOf(InstallMode mode) {
    switch (mode) {
        case InstallMode::Store: return "Store";
        case InstallMode::DeveloperBuild: return "DeveloperBuild";
        case InstallMode::AdHoc: return "AdHoc";
        default: return "Unknown";
    }
}

int Device::SystemLevel() {
    return Settings().SystemLevel;
}

void Device::RequestReview() {
    if (Settings().RequestReview) return Settings().RequestReview();
    Log::Info("The store would now ask for a review.");
}

void Device::OpenStorePage() {
    if (!Settings().StorePage.empty()) return OpenLink(Settings().StorePage);
    Log::Info("The store would now show the game's page.");
}

bool Device::IsVibrationSupported() {
    return Settings().VibrationSupported;
}

bool Device::IsVibrationEnabled() {
    return Settings().VibrationEnabled;
}

void Device::Vibrate(const std::string& effect, int milliseconds) {
    if (!IsVibrationSupported() || !IsVibrationEnabled()) return;
    if (Settings().Vibrate) return Settings().Vibrate(effect, milliseconds);
    Log::Info("Vibration: " + effect + ", " + std::to_string(milliseconds) + " ms");
}

std::optional<std::string> Device::AdvertisingId() {
    return Settings().AdvertisingId;
}

TrackingPermission Device::GetTrackingPermission() {
    return Settings().Tracking;
}

}  // namespace Orvane
