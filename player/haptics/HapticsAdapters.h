#pragma once

// The ways to a device's vibrator.

#include <functional>

#include "engine/base/Orvane.h"
#include "engine/reflect/Members.h"

namespace Veskar::Core::Haptics {

enum class HapticEffectType { Selection, ImpactLight, ImpactMedium, ImpactHard };
ORVANE_ENUM(HapticEffectType, Selection, ImpactLight, ImpactMedium, ImpactHard)

struct IHapticsPluginAdapter {
    virtual ~IHapticsPluginAdapter() = default;

    /// `onFinished` comes in a later frame, on the main thread.
    virtual void Play(HapticEffectType effect, std::function<void()> onFinished) = 0;
    virtual bool VibrationSupported() const = 0;
    virtual bool VibrationEnabledInSystemSettings() const = 0;
};

/// Every effect lasts a tenth of a second, whatever the time scale.
struct AndroidHapticsAdapter final : IHapticsPluginAdapter {
    void Play(HapticEffectType effect, std::function<void()> onFinished) override;
    bool VibrationSupported() const override;
    bool VibrationEnabledInSystemSettings() const override;
};

/// For a desk: it logs each effect.
struct EditorHapticsAdapter final : IHapticsPluginAdapter {
    void Play(HapticEffectType effect, std::function<void()> onFinished) override;
    bool VibrationSupported() const override { return true; }
    bool VibrationEnabledInSystemSettings() const override { return true; }
};

/// For a platform without vibration. It never reports an end.
struct DisabledHapticsAdapter final : IHapticsPluginAdapter {
    void Play(HapticEffectType, std::function<void()>) override {}
    bool VibrationSupported() const override { return false; }
    bool VibrationEnabledInSystemSettings() const override { return false; }
};

}  // namespace Veskar::Core::Haptics
