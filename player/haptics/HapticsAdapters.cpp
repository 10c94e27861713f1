#include "player/haptics/HapticsAdapters.h"

#include <array>

#include "engine/base/Tasks.h"
#include "engine/device/Device.h"

namespace Veskar::Core::Haptics {
namespace {

constexpr int k_oneShotMilliseconds = 100;
constexpr std::array k_vibrateMethods{"vibrateAsSelection", "vibrateAsImpactLight", "vibrateAsImpactMedium",
                                      "vibrateAsImpactHard"};

Task<> ReportEnd(std::function<void()> onFinished) {
    co_await Delay(k_oneShotMilliseconds / 1000.0);
    onFinished();
}

}  // namespace

void AndroidHapticsAdapter::Play(HapticEffectType effect, std::function<void()> onFinished) {
    const auto index = static_cast<std::size_t>(effect);
    if (index < k_vibrateMethods.size()) Device::Vibrate(k_vibrateMethods[index], k_oneShotMilliseconds);
    ReportEnd(std::move(onFinished));
}

bool AndroidHapticsAdapter::VibrationSupported() const {
    return Device::IsVibrationSupported();
}

bool AndroidHapticsAdapter::VibrationEnabledInSystemSettings() const {
    return Device::IsVibrationEnabled();
}

}  // namespace Veskar::Core::Haptics
