/*
 * Holds effects in a priority-sorted buffer until their delay has run out and a playing slot is
 * free.
 */
#include "player/haptics/HapticFeedbackService.h"

#include <algorithm>

namespace Veskar::Core::Haptics {

void HapticFeedbackService::SetEnabled(bool enabled) {
    if (enabled == _enabled) return;

    _enabled = enabled;
    OnEnabledChanged.Raise(enabled);
}

void HapticFeedbackService::QueueHapticEffect(HapticEffectType effect, std::uint16_t priority, float delay) {
    if (!_enabled || !HasCapacity() || std::ssize(_frameBuffer) > _frameBufferLimit) return;

    // Goes in after its equals: 5 put into 1, 5, 9 lands at index 2.
    _frameBuffer.insert(std::ranges::upper_bound(_frameBuffer, priority, {}, &HapticPlayback::Priority),
                        {priority, effect, delay});
}

void HapticFeedbackService::HandleUpdate(float deltaTime) {
    if (!_enabled) return;

    // Runs from the back, so the highest priority comes first and erasing leaves the indices still
    // to visit unchanged.
    for (auto index = std::ssize(_frameBuffer) - 1; index >= 0; --index) {
        HapticPlayback& playback = _frameBuffer[index];
        playback.Delay -= deltaTime;
        if (playback.Delay > 0) continue;
        if (!HasCapacity()) return;

        // Counted before Play, in case the plugin calls back at once.
        ++_numCurrentlyPlaying;
        _plugin->Play(playback.EffectType, [self = Ref(this)] {
            if (self) --self->_numCurrentlyPlaying;
        });
        _frameBuffer.erase(_frameBuffer.begin() + index);
    }
}

}  // namespace Veskar::Core::Haptics
