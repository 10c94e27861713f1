#pragma once

#include <memory>

#include "game/combat/drops/DroppableController.h"
#include "game/combat/drops/ICollectable.h"

namespace Orvane {
class Collider;
}

namespace Veskar::Mirel::Game {

class DropRevealAnimationController;

/// The effect of a pick-up.
struct ICollectableProvider {
    virtual ~ICollectableProvider() = default;
    virtual const CollectData& GetCollectData() const = 0;
    virtual void Collect() = 0;
};

/// On the root of a pick-up's template, beside its collider.
class CollectableController final : public DroppableController, public ICollectable {
public:
    void Initialise(std::shared_ptr<ICollectableProvider> provider, DropRevealAnimationController& reveal);
    void Acquire() override;
    /// It stays there until it leaves the arena, in whatever way.
    void Enter(CollectablesContainerData& registry);

    /// Its collect observers still see it shown; the effect finds it back in its pool.
    void Collect() override;

    const CollectData* GetCollectData() const override;
    Transform& GetTransform() const override { return Component::GetTransform(); }
    void SetPosition(Vector3 position) override { GetTransform().SetPosition(position); }
    void SetColliderEnabled(bool isEnabled) override;
    bool IsBeingCollected() const override { return _isBeingCollected; }
    void SetBeingCollected(bool isBeingCollected) override { _isBeingCollected = isBeingCollected; }
    bool IsFound() const override { return _isFound; }
    void SetFound(bool isFound) override { _isFound = isFound; }
    void Stop() override;
    Ref<ICollectable> UntilReturned() override { return {this, ThisUse()}; }

    Observable<CollectObserverParams>& CollectObservers() { return _collectObservable; }

private:
    void OnReturning() override;

    bool _isBeingCollected = false;
    bool _isFound = false;
    std::shared_ptr<ICollectableProvider> _collectableProvider;
    Ref<Collider> _collider;
    Ref<DropRevealAnimationController> _reveal;
    CollectablesContainerData* _registry = nullptr;
    Observable<CollectObserverParams> _collectObservable;

    ORVANE_MEMBERS(CollectableController, (DroppableController))
};

/// Tells what a drop of experience is worth.
class Experience final : public Component {
public:
    void Initialise(float points) { Points = points; }

    float Points = 0;

    ORVANE_MEMBERS(Experience, (), Points)
};

}  // namespace Veskar::Mirel::Game
