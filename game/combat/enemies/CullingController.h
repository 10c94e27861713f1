#pragma once

// Keeps the enemies in play to those that the camera can reach. Each phase of an arena has a controller, which is
// ticked once a step and deals with those of its enemies that have been left behind.

#include <memory>
#include <vector>

#include "engine/base/Random.h"
#include "game/combat/enemies/ICullable.h"
#include "game/common/view/IViewBoundsProvider.h"
#include "game/common/view/SpawnBounds.h"

namespace Veskar::Core::Template::Joystick {
class InputVariable;
}

namespace Veskar::Mirel::Game::Enemies {

/// Sends them back to their pools.
class CullingController : public IUpdateable, public ICullingRequester {
public:
    /// The provider outlives the controller.
    explicit CullingController(const ICullingProvider& cullingProvider) : _cullingProvider(cullingProvider) {}

    void Cull(ICullable& cullable) final { _watched.push_back({cullable.UntilReturned()}); }
    void OnUpdate(float deltaTime) override;

    /// Those that were in play at the last tick, and those that have come since.
    int WatchedCount() const { return static_cast<int>(_watched.size()); }

protected:
    virtual void OnLeftBehind(ICullable& cullable) { cullable.Cull(); }

private:
    struct Watched {
        Ref<ICullable> Enemy;
        bool HasArrived = false;  // it has been where the camera can reach
    };

    const ICullingProvider& _cullingProvider;
    std::vector<Watched> _watched;
};

/// Puts them just outside the view on the side that the hero is heading for, so that running away is no way out.
class TranslateCullingController : public CullingController {
public:
    static constexpr float ZoneDotOffsetFromDirection = 0.85f;

    /// Without an input it leaves them where they are.
    TranslateCullingController(const ICullingProvider& cullingProvider,
                               const Core::Template::Joystick::InputVariable* inputVariable,
                               std::unique_ptr<ISpawnBoundsProvider> spawnBoundsProvider);

    void OnUpdate(float deltaTime) final;

    /// `Top` for a stick at rest.
    static BoundsZone GetTranslateZone(Vector3 input);

protected:
    virtual BoundsZone Restrict(BoundsZone zone) { return zone; }

private:
    void OnLeftBehind(ICullable& cullable) final;

    const Core::Template::Joystick::InputVariable* _inputVariable;
    std::unique_ptr<ISpawnBoundsProvider> _spawnBoundsProvider;
};

/// The same in a corridor, where they can only come back at its two ends.
class AxisLockedTranslateCullingController final : public TranslateCullingController {
public:
    AxisLockedTranslateCullingController(const ICullingProvider& cullingProvider,
                                         const Core::Template::Joystick::InputVariable* inputVariable,
                                         std::unique_ptr<ISpawnBoundsProvider> spawnBoundsProvider, Axis cullingLock);

private:
    BoundsZone Restrict(BoundsZone zone) override;
    BoundsZone ToTopOrBottom(BoundsZone zone);
    BoundsZone ToLeftOrRight(BoundsZone zone);

    Axis _cullingLock;
    RandomGenerator _random;
};

}  // namespace Veskar::Mirel::Game::Enemies
