#pragma once

// What the timeline asks of those above it: the arena's screen, the squad and the record of the run.

#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/base/Ref.h"

namespace Orvane {
class SceneObject;
}
namespace Veskar::Mirel::Game {
class DroppableController;
}
namespace Veskar::Mirel::Game::Objectives {
struct ObjectiveMessageData;
}

namespace Veskar::Mirel::Game::GameplaySequencing {

class GameplaySequencer;

struct IToastParentProvider {
    virtual ~IToastParentProvider() = default;
    /// Where an objective shows its message. Null while there is no screen: then it shows none.
    virtual SceneObject* GetToastParent() = 0;
};

/// A component on the root of the template that an objective's message names.
struct IObjectiveMessageDisplay {
    virtual ~IObjectiveMessageDisplay() = default;
    virtual void Initialise(const Objectives::ObjectiveMessageData& message) = 0;
};

/// The beacons that lie in the arena.
struct ISquadBeaconsProvider {
    virtual ~ISquadBeaconsProvider() = default;
    virtual const std::vector<Ref<DroppableController>>& Beacons() const = 0;
    /// Both only forget: the beacons stay where they are.
    virtual void Clear() = 0;
    virtual void Remove(const DroppableController& beacon) = 0;
};

struct IArenaSquad {
    virtual ~IArenaSquad() = default;
    virtual void BindGameplaySequencer(GameplaySequencer& sequencer) = 0;
    /// The provider lives as long as the gameplay sequencer.
    virtual void BindDropSequencer(ISquadBeaconsProvider& beacons) = 0;
    virtual bool IsThereSpace() const = 0;
    /// Troopers and beacons together fill the squad.
    virtual bool IsMaxAmountOfSquadBeaconsSpawned() const = 0;
};

struct ISequenceTelemetry {
    virtual ~ISequenceTelemetry() = default;
    /// About once a minute. The listener adds the gold that has been won so far.
    virtual void LogProgress(int seconds, int experience, std::uint32_t level) = 0;
    virtual void TrackElitePhase() = 0;
    virtual void TrackObjectiveSpawned() = 0;
    virtual void TrackObjectiveAttempted() = 0;
    virtual void TrackObjectiveCompleted(std::string_view name, float seconds) = 0;
};

}  // namespace Veskar::Mirel::Game::GameplaySequencing

namespace Veskar::Mirel::Game {
using GameplaySequencing::IObjectiveMessageDisplay;
using GameplaySequencing::IToastParentProvider;
}  // namespace Veskar::Mirel::Game
