/*
 * Listens to the global message event of the flow inputs and plays the sound for a button press or
 * a toggle change; other messages pass unheard.
 */
#include "player/ui/PressSound.h"

#include "engine/base/Casts.h"
#include "framework/flow/views/FIButton.h"
#include "framework/flow/views/FIToggle.h"
#include "player/audio/AudioData.h"

namespace Veskar::Framework::Flow {

void PressSound::OnStart() {
    FlowInput::GlobalMessageEvent().Subscribe(this, [this](const InputFlowMessage& message) {
        if (As<FIButton::ButtonPressedMessage>(&message) || As<FIToggle::ToggleChangedMessage>(&message))
            _audioData->PlaySfx();
    });
}

}  // namespace Veskar::Framework::Flow
