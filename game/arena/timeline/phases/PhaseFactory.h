#pragma once

// Turns the records of a timeline into what plays them. Nothing here is for every step.

#include <memory>

#include "game/arena/timeline/data/PhaseData.h"
#include "game/arena/timeline/phases/EnemyPhase.h"
#include "game/combat/enemies/CullingController.h"

namespace Veskar::Mirel::Game::GameplaySequencing {

struct PhaseFactory {
    /// Null for an objective that the arena lacks, which is logged, and for what is neither enemy nor objective.
    static std::unique_ptr<IArenaPhase> GetProvider(const IArenaPhaseData* data, const PhaseStart& start);
    /// Throws for none, and for a class that it does not know.
    static std::unique_ptr<EnemyPhase> GetEnemyPhase(const IEnemyPhaseData* data, const PhaseStart& start);

    /// The band around `origin` as the main camera sees it.
    static std::unique_ptr<ISpawnBoundsProvider> GetSpawnBoundsProvider(const IArenaTypeData* arenaType,
                                                                        Ref<Transform> origin,
                                                                        const RegularEnemyPhaseData& data);

    /// A stream's stragglers are brought round to the hero's front, all others go back to their pools. Null for a
    /// stream in an arena that has no type.
    static std::unique_ptr<Enemies::CullingController> GetCullingController(
        const IArenaPhaseData* data, const PhaseSetting& setting, const ICullingProvider& cullingProvider,
        const Core::Template::Joystick::InputVariable* input);
};

}  // namespace Veskar::Mirel::Game::GameplaySequencing
