#pragma once

#include "qa/debugmenu/DebugMenuPage.h"

namespace Veskar::Core::Haptics {

/// Plays each effect, unless the player has switched vibration off.
class HapticsDebugPage : public DebugMenuFramework::Implementation::DebugMenuPage {
public:
    static void PlayHapticEffect(int effect);

    void OnWake() override;

private:
    std::vector<Ref<Button>> _effectButtons;  // in the order of `HapticEffectType`

    ORVANE_MEMBERS(HapticsDebugPage, (DebugMenuFramework::Implementation::DebugMenuPage), _effectButtons)
};

}  // namespace Veskar::Core::Haptics
