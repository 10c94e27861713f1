#pragma once

// The queue in front of the vibrator: only so many effects at once, the highest priority first, each after its delay.
// What comes beyond a limit is dropped without a word. It begins disabled; while it is, what waits stands still.

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/base/Event.h"
#include "framework/locator/ServiceManager.h"
#include "player/haptics/HapticsAdapters.h"

namespace Veskar::Core::Haptics {

class HapticFeedbackService final : public Services::IService, public Referable {
public:
    /// One request more than `bufferLimit` can wait.
    HapticFeedbackService(int maxNumberConcurrentEffects, int bufferLimit,
                          std::unique_ptr<IHapticsPluginAdapter> plugin = std::make_unique<AndroidHapticsAdapter>())
        : _plugin(std::move(plugin)),
          _maxNumberConcurrentEffects(maxNumberConcurrentEffects),
          _frameBufferLimit(bufferLimit) {}

    Event<bool> OnEnabledChanged;

    bool Enabled() const { return _enabled; }
    void SetEnabled(bool enabled);
    bool Supported() const { return _plugin->VibrationSupported(); }
    bool HasCapacity() const { return _numCurrentlyPlaying < _maxNumberConcurrentEffects; }

    /// The delay is in game seconds.
    void QueueHapticEffect(HapticEffectType effect, std::uint16_t priority, float delay);
    void HandleUpdate(float deltaTime) override;

private:
    struct HapticPlayback {
        std::uint16_t Priority;
        HapticEffectType EffectType;
        float Delay;  // still to wait
    };

    std::unique_ptr<IHapticsPluginAdapter> _plugin;
    std::vector<HapticPlayback> _frameBuffer;  // by rising priority, equal ones as they came
    int _numCurrentlyPlaying = 0;
    bool _enabled = false;
    int _maxNumberConcurrentEffects;
    int _frameBufferLimit;
};

}  // namespace Veskar::Core::Haptics
