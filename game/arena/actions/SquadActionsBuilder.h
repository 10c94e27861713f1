#pragma once

#include "game/arena/actions/ActionItem.h"
#include "game/arena/actions/ActionUIController.h"
#include "game/combat/drops/DropSpawner.h"
#include "game/common/view/IViewBoundsProvider.h"

namespace Veskar::Mirel::Game::Interactables::Builder {

/// All of it outlives the actions.
struct ActionServices {
    const IViewBoundsProvider& ViewBounds;
    IDropSpawner& DropSpawner;
    IIndicatorService* Indicators = nullptr;
    const ISquadRoster* Squad = nullptr;
};

/// Makes the items of the actions' pools. A turret finds pools and sound in `ServicesData`, as every weapon does.
///
///     items.For<ActionData>([builder](ActionData& data) { return builder.Build(data); });
class SquadActionsBuilder {
public:
    explicit SquadActionsBuilder(const ActionServices& services) : _services(services) {}

    /// Null, and an error in the log, when its template or weapon is missing. Throws for data of an unknown class.
    ActionItem* Build(const ActionData& data) const;

private:
    ActionItem* BuildTurret(const TurretData& data) const;
    template <class Kind>
    ActionItem* BuildProgressable(const ProgressableData& data) const;
    ActionUIController& AddController(ActionItem& action, const ActionData& data) const;

    ActionServices _services;
};

}  // namespace Veskar::Mirel::Game::Interactables::Builder

namespace Veskar::Mirel::Game {
using Interactables::Builder::SquadActionsBuilder;
}
