#pragma once

// Components that play sounds for clips, buttons and toasts. Without a sound each operation logs an error.

#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"

namespace Veskar::Framework::Audio {

class AudioData;

class AudioTrigger : public Component {
public:
    void PlaySfx();
    void StopSfx();
    void PlaySfxWithData(AudioData* data);
    void StopSfxWithData(AudioData* data);
    void FadeOutSfxWithData(AudioData* data);

    void OnEnabled() override;

private:
    AudioData* _audioData = nullptr;
    bool _playOnEnable = false;

    ORVANE_MEMBERS(AudioTrigger, (Component), _audioData, _playOnEnable)
};

class ToastAudioPlayer : public Component {
public:
    void PlayWithData(AudioData* data);

    ORVANE_MEMBERS(ToastAudioPlayer, (Component))
};

}  // namespace Veskar::Framework::Audio
