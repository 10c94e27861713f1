#pragma once

#include "engine/base/Event.h"
#include "engine/reflect/Members.h"
#include "engine/scene/SceneObject.h"

namespace Veskar::Mirel::Game::Weapon {

/// The kind of an actor, as weapons prefer them.
enum class TargetTag {
    Undefined,
    Player,
    RegularEnemy,
    EliteEnemy,
    FastEnemy,
    HeavyEnemy,
    MiniBoss,
    ShootingEnemy,
    FlockEnemy
};
ORVANE_ENUM(TargetTag, Undefined, Player, RegularEnemy, EliteEnemy, FastEnemy, HeavyEnemy, MiniBoss, ShootingEnemy,
            FlockEnemy)

}  // namespace Veskar::Mirel::Game::Weapon

namespace Veskar::Mirel::Game {

using Weapon::TargetTag;

/// What weapons aim at and enemies chase, while it is in the registry of targets.
class Target final : public Component {
public:
    void OnEnabled() override { RefreshPosition(); }
    void OnFrame() override { RefreshPosition(); }

    /// Where it stood in the last frame.
    Vector3 GetPosition() const { return _cachedPosition; }
    /// For whoever puts it somewhere else at a stroke.
    void RefreshPosition() { _cachedPosition = GetTransform().Position(); }

    bool IsValid() const { return !IsDestroyed(); }
    int Layer() const { return GetObject().Layer(); }
    bool ActiveInHierarchy() const { return GetObject().IsActive(); }

    /// A handle that reads as none from the moment the target leaves the registry, even if the same pooled enemy is
    /// back a moment later. Whoever holds one needs no callback. It is not equal to a plain Ref: compare `Get()`.
    Ref<Target> UntilRemoved() { return {this, _stay.GetIdentity()}; }

    /// Called once, when it next leaves the registry.
    template <class Callback>
    void AddRemoveCallback(const Referable* owner, Callback callback) {
        _onRemovedCallbacks.Subscribe(owner, std::move(callback));
    }
    void OnRemove() {
        _stay.EndLife();
        std::exchange(_onRemovedCallbacks, {}).Raise();
    }

    TargetTag Tag = TargetTag::Undefined;

private:
    Vector3 _cachedPosition;
    Referable _stay;
    Event<> _onRemovedCallbacks;

    ORVANE_MEMBERS(Target, (), Tag)
};

}  // namespace Veskar::Mirel::Game
