#pragma once

#include "engine/scene/Transform.h"
#include "game/combat/drops/DropData.h"
#include "game/common/actors/ContainerData.h"

namespace Veskar::Mirel::Game {

/// A pick-up, as collectors see it.
struct ICollectable {
    virtual ~ICollectable() = default;
    virtual const CollectData* GetCollectData() const = 0;
    virtual Transform& GetTransform() const = 0;
    /// Takes it out of the arena, then has its effect.
    virtual void Collect() = 0;
    virtual void SetPosition(Vector3 position) = 0;
    virtual void SetColliderEnabled(bool isEnabled) = 0;
    /// It is flying to a collector, and no other may have it.
    virtual bool IsBeingCollected() const = 0;
    virtual void SetBeingCollected(bool isBeingCollected) = 0;
    /// Troopers that look for pick-ups pass over one that is found.
    virtual bool IsFound() const = 0;
    virtual void SetFound(bool isFound) = 0;
    /// Ends its own flight out of a crate.
    virtual void Stop() = 0;
    /// A handle that reads as none once it has left the arena, also when the same pooled object is out again.
    virtual Ref<ICollectable> UntilReturned() = 0;
};

/// The pick-ups that lie in the arena or fly to a collector.
struct CollectablesContainerData : ContainerData<ICollectable> {
    static constexpr const char* ResourcePath = "Variables/CollectablesContainer";

    /// Also for a handle from `UntilReturned`.
    bool Contains(Ref<ICollectable> item) const { return ContainerData::Contains(RefToInterface(item.Get())); }

    ORVANE_MEMBERS(CollectablesContainerData, (Asset))
};

}  // namespace Veskar::Mirel::Game
