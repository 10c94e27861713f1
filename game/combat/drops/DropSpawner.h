#pragma once

#include "game/combat/drops/DropData.h"
#include "game/combat/drops/DroppableController.h"
#include "game/common/pooling/IPoolingService.h"
#include "game/common/view/IViewBoundsProvider.h"

namespace Veskar::Mirel::Game {
struct CollectablesContainerData;
}

namespace Veskar::Mirel::Game::Drops::Builder {

struct IDropSpawner {
    /// Anywhere between these distances from `centre`, at the height at which drops lie.
    static Vector3 PlaceAround(Vector3 centre, float minDistance, float maxDistance);

    virtual ~IDropSpawner() = default;
    /// Puts a drop from its pool there. Null when none can be had.
    virtual DroppableController* Spawn(DropData* data, Vector3 position) = 0;
};

/// Cheap to copy. What it is made with must outlive it. Without indicators no drop gets one; without a view it knows no
/// walls, beside which drops would seem lost.
class DropSpawner final : public IDropSpawner {
public:
    static constexpr float WallMargin = 1;  // metres

    DropSpawner(IPoolingService& poolingService, IIndicatorService* indicatorService,
                const IViewBoundsProvider* view = nullptr);

    DroppableController* Spawn(DropData* data, Vector3 position) override;
    /// `position`, or the nearest place where a drop can be seen and reached.
    Vector3 PlaceFor(Vector3 position) const { return _view ? _view->GetWalls().Keep(position, WallMargin) : position; }

private:
    IPoolingService* _poolingService;
    IIndicatorService* _indicatorService;
    const IViewBoundsProvider* _view;
    CollectablesContainerData* _collectablesContainerData;
};

}  // namespace Veskar::Mirel::Game::Drops::Builder

namespace Veskar::Mirel::Game {
using Drops::Builder::DropSpawner;
using Drops::Builder::IDropSpawner;
}  // namespace Veskar::Mirel::Game
