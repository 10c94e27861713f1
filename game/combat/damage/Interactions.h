#pragma once

// Shots, enemies and areas do not handle contacts themselves. Each carries one interaction controller, which hears of
// them and hands them on to the plain objects registered with it, in their order: dealers, knock-back and the like.

#include <memory>
#include <vector>

#include "engine/physics/Collider.h"
#include "engine/physics/ContactListener.h"

namespace Veskar::Mirel::Game::Interactions {

struct ITriggerEnter {
    virtual ~ITriggerEnter() = default;
    virtual void OnEnter(Collider& other) = 0;
};

struct ITriggerExit {
    virtual ~ITriggerExit() = default;
    virtual void OnExit(Collider& other) = 0;
};

struct IFixedUpdateable {
    virtual ~IFixedUpdateable() = default;
    virtual void OnFixedUpdate() = 0;
    /// It can do without steps until something next enters.
    virtual bool CanSleep() const { return false; }
};

struct IInteractionIgnorer {
    virtual ~IInteractionIgnorer() = default;
    /// From now on the collider's whole object is passed over.
    virtual void RegisterIgnore(const Collider* collider) = 0;
    /// Forgets what is ignored, and nothing else.
    virtual void Clear() = 0;
};

/// Keeps its handlers alive, and each of them once.
struct IInteractionController : IInteractionIgnorer {
    virtual void RegisterEnter(std::shared_ptr<ITriggerEnter> handler) = 0;
    virtual void RegisterExit(std::shared_ptr<ITriggerExit> handler) = 0;
    virtual void RegisterFixedUpdate(std::shared_ptr<IFixedUpdateable> handler) = 0;
};

/// The few objects that a shot or its search must pass over, such as the enemy it has sprung from.
class InteractionIgnorer {
public:
    /// With room for the one whom a released shot has come out of.
    InteractionIgnorer() { _ignoredReceivers.reserve(1); }

    void RegisterIgnore(const SceneObject& object);
    bool IsIgnored(const SceneObject& object) const;
    bool IsEmpty() const { return _ignoredReceivers.empty(); }
    void Clear() { _ignoredReceivers.clear(); }

private:
    std::vector<Identity> _ignoredReceivers;
};

/// All of a controller but the source of its contacts.
class InteractionController : public Component, public IInteractionController {
public:
    void RegisterEnter(std::shared_ptr<ITriggerEnter> handler) override;
    void RegisterExit(std::shared_ptr<ITriggerExit> handler) override;
    void RegisterFixedUpdate(std::shared_ptr<IFixedUpdateable> handler) override;
    void RegisterIgnore(const Collider* collider) override;
    void Clear() override { _interactionIgnorer.Clear(); }

    void OnWake() override { SetEnabled(!_fixedUpdates.empty()); }
    void OnPhysicsStep() override;

protected:
    void HandleEnter(Collider& other);
    void HandleExit(Collider& other);

private:
    std::vector<std::shared_ptr<IFixedUpdateable>> _fixedUpdates;  // while there are none, it takes no part in steps
    std::vector<std::shared_ptr<ITriggerEnter>> _enterTriggers;
    std::vector<std::shared_ptr<ITriggerExit>> _exitTriggers;
    InteractionIgnorer _interactionIgnorer;
    bool _isAsleep = false;  // disabled because all its handlers could sleep
};

/// Gets its contacts from the colliders of its object.
class InteractionDefaultController final : public InteractionController, public IContactListener {
public:
    void OnContactEntered(Collider& other) override { HandleEnter(other); }
    void OnContactLeft(Collider& other) override { HandleExit(other); }

    ORVANE_MEMBERS(InteractionDefaultController, ())
};

/// The base of handlers that concern some layers only.
class Maskable {
public:
    explicit Maskable(LayerMask layerMask) : _layerMask(layerMask) {}
    bool IsMatching(const Collider& collider) const { return _layerMask.Contains(collider.Layer()); }

protected:
    LayerMask _layerMask;
};

}  // namespace Veskar::Mirel::Game::Interactions

namespace Veskar::Mirel::Game {
using Interactions::IInteractionController;
}
