#pragma once

#include "game/combat/drops/DropData.h"
#include "game/combat/drops/DroppableController.h"
#include "game/common/pooling/IPoolingService.h"

namespace Veskar::Mirel::Game {
struct CollectablesContainerData;
}

namespace Veskar::Mirel::Game::Drops::Builder {

struct IDropSpawner {
    virtual ~IDropSpawner() = default;
    /// Puts a drop from its pool exactly there. Null when none can be had.
    virtual DroppableController* Spawn(DropData* data, Vector3 position) = 0;
};

/// Cheap to copy. Both services must outlive it; without the second, no drop gets an indicator.
class DropSpawner final : public IDropSpawner {
public:
    DropSpawner(IPoolingService& poolingService, IIndicatorService* indicatorService);

    DroppableController* Spawn(DropData* data, Vector3 position) override;

private:
    IPoolingService* _poolingService;
    IIndicatorService* _indicatorService;
    CollectablesContainerData* _collectablesContainerData;
};

}  // namespace Veskar::Mirel::Game::Drops::Builder

namespace Veskar::Mirel::Game {
using Drops::Builder::DropSpawner;
using Drops::Builder::IDropSpawner;
}  // namespace Veskar::Mirel::Game
