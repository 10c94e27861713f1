#pragma once

#include "game/common/actors/Updateable.h"

namespace Veskar::Mirel::Game::GameplaySequencing {

/// One running rule of a timeline. It is updated once a physics step.
struct IArenaPhase : IUpdateable {
    virtual bool IsCompleted() const = 0;
    /// While it is true the timeline stands still, and only such phases are updated.
    virtual bool PauseRequested() const { return false; }
    /// All enemies are to die when its hold begins.
    virtual bool ClearEnemiesRequested() const { return false; }
    /// When a hold ends, with the time stamp of the next item.
    virtual void SetDuration(float /*timestamp*/) {}
};

}  // namespace Veskar::Mirel::Game::GameplaySequencing
