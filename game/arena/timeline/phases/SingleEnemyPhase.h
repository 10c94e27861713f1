#pragma once

#include "game/arena/timeline/data/PhaseData.h"
#include "game/arena/timeline/phases/EnemyPhase.h"

namespace Veskar::Mirel::Game::GameplaySequencing {

/// Spawns in its first update, and is done.
class SingleEnemyPhase final : public EnemyPhase {
public:
    /// Metres from the middle of the world along both axes, for an enemy whose slot is missing.
    static constexpr int MinRandomOffset = 5;
    static constexpr int MaxRandomOffset = 15;

    SingleEnemyPhase(const SingleEnemyPhaseData& data, const PhaseSetting& setting, Ref<Transform> origin)
        : EnemyPhase(data, {.Setting = setting, .Origin = origin}), _data(data) {}

    void OnUpdate(float deltaTime) override;

private:
    Vector3 Position() const;
    Vector3 SlotPosition() const;

    const SingleEnemyPhaseData& _data;
};

}  // namespace Veskar::Mirel::Game::GameplaySequencing
