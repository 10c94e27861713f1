#pragma once

#include "game/combat/enemies/Enemy.h"
#include "game/common/actors/ContainerData.h"

namespace Veskar::Mirel::Game {

/// The enemies that phases have spawned. Each removal is a kill, so one that was culled stays in it while it lies in
/// its pool: whoever walks it wants `FindInPlay`.
struct EnemiesContainerData : ContainerData<Enemy> {
    static constexpr const char* ResourcePath = "Variables/EnemiesContainer";

    /// A list of its own, whose handles end with the present life of each enemy.
    std::vector<Ref<Enemy>> FindInPlay() {
        std::vector<Ref<Enemy>> inPlay;
        for (const Ref<Enemy>& enemy : Find())
            if (!enemy->IsFree()) inPlay.emplace_back(enemy.Get(), enemy->ThisUse());
        return inPlay;
    }

    ORVANE_MEMBERS(EnemiesContainerData, (Asset))
};

}  // namespace Veskar::Mirel::Game
