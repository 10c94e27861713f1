#pragma once

// Makes an objective of its template and its data, out of sight: every marked object becomes the unit that its record
// describes, parents are tied to their children, and the root gets the component of the objective's kind.
//
//     items.For<ObjectiveData>([&](ObjectiveData& data) { return objectiveBuilder.Build(data); });
//
// A mini-boss is taken from its enemy pool during the build, and waits hidden until its objective starts.

#include "game/arena/objectives/Objective.h"
#include "game/arena/objectives/data/ObjectiveData.h"
#include "game/common/view/IViewBoundsProvider.h"

namespace Veskar::Framework::Audio {
struct IAudioService;
}
namespace Veskar::Mirel::Game {
class TargetContainerData;
struct UnitsContainerData;
namespace Enemies {
class EnemySpawner;
}
}  // namespace Veskar::Mirel::Game

namespace Veskar::Mirel::Game::Objectives {

/// All of these outlive the objectives.
struct ObjectiveServices {
    UnitsContainerData& Units;
    TargetContainerData& Targets;
    const IViewBoundsProvider& ViewBounds;
    Enemies::EnemySpawner& EnemySpawner;
    Framework::Audio::IAudioService* Audio = nullptr;  // null for silence
};

class ObjectiveBuilder {
public:
    explicit ObjectiveBuilder(const ObjectiveServices& services) : _services(services) {}

    /// Throws for a template that is missing, a kind or entity type that it does not know, or a `Guid` used twice.
    /// A unit whose record does not fit its marker is logged and left out.
    Objective* Build(ObjectiveData& data) const;

private:
    ObjectiveServices _services;
};

}  // namespace Veskar::Mirel::Game::Objectives

namespace Veskar::Mirel::Game {
using Objectives::ObjectiveBuilder;
using Objectives::ObjectiveServices;
}  // namespace Veskar::Mirel::Game
