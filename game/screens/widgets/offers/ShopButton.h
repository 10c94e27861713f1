#pragma once

// The shop's buttons act at once instead of sending a message, so no flow state shields them. A gate above them does:
// without it, a second press in the same frame would buy again behind the popup that the first has asked for.

#include "engine/ui/controls/Button.h"

namespace Veskar::Framework::Audio {
class AudioTrigger;
}
namespace Veskar::Framework::Haptics {
class HapticTrigger;
}

namespace Veskar::Mirel::Game::Shop {

class ShopPressGate final : public Component {
public:
    void SetOpen(bool isOpen) { _isOpen = isOpen; }
    /// Whether a press counts now. One that does is heard and felt.
    bool TryPass();

private:
    Ref<Framework::Audio::AudioTrigger> _sound;
    Ref<Framework::Haptics::HapticTrigger> _vibration;
    bool _isOpen = false;

    ORVANE_MEMBERS(ShopPressGate, (), _sound, _vibration)
};

class ShopButton final : public Button {
    void OnTapped() override;

    ORVANE_MEMBERS(ShopButton, (Button))
};

}  // namespace Veskar::Mirel::Game::Shop
