#pragma once

#include <memory>
#include <vector>

#include "engine/base/Log.h"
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
    /// An update has thrown, and there will be no other.
    virtual void OnDropped() {}
};

enum class PhasesDue { All, Holding };

/// A phase that throws would do so in every step: it is logged, and leaves its list.
template <class Phase>
void UpdatePhases(std::vector<std::unique_ptr<Phase>>& phases, float deltaTime, PhasesDue due = PhasesDue::All) {
    for (std::unique_ptr<Phase>& phase : phases) {
        if (due == PhasesDue::Holding && !phase->PauseRequested()) continue;
        if (Guarded([&] { phase->OnUpdate(deltaTime); })) continue;
        Guarded([&] { phase->OnDropped(); });
        phase.reset();
    }
    std::erase(phases, nullptr);
}

}  // namespace Veskar::Mirel::Game::GameplaySequencing
