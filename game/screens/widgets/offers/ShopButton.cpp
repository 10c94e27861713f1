/*
 * A tap gets through to the base button only when a gate above exists and is open; with no gate it
 * is dropped without a sound.
 */
#include "game/screens/widgets/offers/ShopButton.h"

#include "player/audio/AudioTrigger.h"
#include "player/haptics/HapticTrigger.h"

namespace Veskar::Mirel::Game::Shop {

bool ShopPressGate::TryPass() {
    if (!_isOpen) return false;
    _sound->PlaySfx();
    _vibration->TriggerHaptic();
    return true;
}

void ShopButton::OnTapped() {
    auto* gate = GetObject().GetComponentInParents<ShopPressGate>();
    if (gate && gate->TryPass()) Button::OnTapped();
}

}  // namespace Veskar::Mirel::Game::Shop
