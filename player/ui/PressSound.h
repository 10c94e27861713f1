#pragma once

#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"

namespace Veskar::Framework::Audio {
class AudioData;
}

namespace Veskar::Framework::Flow {

/// Answers every button and switch of every screen with one sound, for as long as it lives.
class PressSound final : public Component {
public:
    void OnStart() override;

private:
    Audio::AudioData* _audioData = nullptr;

    ORVANE_MEMBERS(PressSound, (), _audioData)
};

}  // namespace Veskar::Framework::Flow
