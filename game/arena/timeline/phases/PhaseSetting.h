#pragma once

#include "game/arena/timeline/ArenaRun.h"
#include "game/combat/drops/DropSpawner.h"
#include "game/common/view/IViewBoundsProvider.h"

namespace Veskar::Mirel::Game::Components::Objectives {
class ObjectiveProgressView;
}

namespace Veskar::Mirel::Game::GameplaySequencing {

/// The run together with its scene: all that phases work with. It outlives them.
struct PhaseSetting : ArenaRun {
    Ref<Transform> Player;
    const IViewBoundsProvider& ViewBounds;
    Ref<Components::Objectives::ObjectiveProgressView> ProgressView;  // may be none
    IDropSpawner& Drops;
};

}  // namespace Veskar::Mirel::Game::GameplaySequencing
