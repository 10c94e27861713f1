/*
 * Queues a haptic effect when its button is pressed, taking the button's position as the enum
 * value; empty slots are skipped but still counted, so the buttons after them keep their effects.
 */
#include "qa/pages/HapticsDebugPage.h"

#include "player/haptics/HapticFeedbackService.h"

namespace Veskar::Core::Haptics {

void HapticsDebugPage::PlayHapticEffect(int effect) {
    constexpr std::uint16_t priority = 255;
    if (auto* service = Services::ServiceManager::Get<HapticFeedbackService>())
        service->QueueHapticEffect(static_cast<HapticEffectType>(effect), priority, /*delay=*/0);
}

void HapticsDebugPage::OnWake() {
    for (int effect = 0; effect < std::ssize(_effectButtons); ++effect) {
        if (Button* button = _effectButtons[effect].Get())
            button->OnClick().Subscribe(this, [effect] { PlayHapticEffect(effect); });
    }
}

}  // namespace Veskar::Core::Haptics
