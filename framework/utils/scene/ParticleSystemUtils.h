#pragma once

#include "engine/render/ParticleSystem.h"

namespace Veskar::Framework::Utils {

struct ParticleSystemUtils {
    /// Stops it, and gives each of its own live particles `remainingLife` seconds more.
    static void Stop(ParticleSystem& system, WithChildren children, float remainingLife,
                     StopBehaviour behaviour = StopBehaviour::StopEmitting) {
        system.Stop(children, behaviour);
        for (Particle& particle : system.Particles()) particle.RemainingLifetime = remainingLife;
    }
};

}  // namespace Veskar::Framework::Utils
