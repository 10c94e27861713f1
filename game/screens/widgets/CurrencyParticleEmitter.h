#pragma once

// One burst of icons on its way to a `ParticleTarget`. It removes its object after the last arrival.

#include "engine/ui/FlyingIcons.h"

namespace Veskar::Framework::Audio {
class AudioTrigger;
}

namespace Veskar::Mirel::Game {

class CurrencyParticleEmitter final : public FlyingIcons {
public:
    void EmitParticles(int count);
    /// What is still in the air never arrives.
    void Cleanup() { GetObject().Destroy(); }

private:
    Ref<Framework::Audio::AudioTrigger> _arrivalSound;

    ORVANE_MEMBERS(CurrencyParticleEmitter, (FlyingIcons), _arrivalSound)
};

}  // namespace Veskar::Mirel::Game
