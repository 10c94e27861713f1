#include "game/screens/widgets/CurrencyParticleEmitter.h"

#include "player/audio/AudioTrigger.h"

namespace Veskar::Mirel::Game {

void CurrencyParticleEmitter::EmitParticles(int count) {
    OnArrived().Subscribe(_arrivalSound.Get(), &Framework::Audio::AudioTrigger::PlaySfx);
    OnFinished().Subscribe(this, &CurrencyParticleEmitter::Cleanup);
    Launch(count);
}

}  // namespace Veskar::Mirel::Game
