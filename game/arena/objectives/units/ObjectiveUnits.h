#pragma once

// The pieces of an objective. The builder adds these components to the marked objects of its template; one object may
// have health, children and weapons at once. None of them takes part in the fight before the objective starts it.

#include <string>
#include <vector>

#include "game/arena/objectives/data/UnitData.h"
#include "game/combat/damage/DamageReceiver.h"
#include "game/common/actors/TargetContainerData.h"
#include "game/common/actors/Unit.h"
#include "game/common/view/IViewBoundsProvider.h"

namespace Orvane {
class Template;
}
namespace Veskar::Mirel::Game {
class ActorWeaponsController;
}

namespace Veskar::Mirel::Game::Components::Objectives {

namespace Configuration = Game::Objectives::Configuration;

/// Scenery: it tells the animator of its object how the objective fares.
class ObjectiveUnitWithAnimator : public Component {
public:
    void DoStart() const;
    void DoFail() const;
    void DoComplete() const;
    /// It stays where it is when the objective goes.
    void Detach() { GetObject().SetParent(nullptr); }
};

class ObjectiveUnitWithAnimatorWithUpdate final : public ObjectiveUnitWithAnimator {
public:
    /// From 0 to 1.
    void DoUpdate(float progress) const;
};

/// Can be shot while it is exposed, and destroys its object when its health runs out.
class ObjectiveUnitWithHealth final : public Unit,
                                      public IObserver<DamageObserverParams>,
                                      public IObserver<DestroyObserverParams> {
public:
    /// Gives its object a target and a damage receiver at full health. The record lies in an asset.
    void Initialise(const Configuration::UnitWithHealthData& record, UnitsContainerData& units,
                    TargetContainerData& targets);

    const std::string& Guid() const { return _record->Guid; }
    bool ShouldIncludeInProgress() const { return _record->ShouldIncludeInProgress; }
    DamageReceiver& GetDamageReceiver() const { return *_damageReceiver; }

    /// To what its stat says now, with the modifiers that have come since it was built.
    void FillHealth();

    /// An exposed unit is in both registries, and its collider is on.
    void SetExposed(bool isExposed);

    void OnNext(const DamageObserverParams& hit) override;
    void OnNext(const DestroyObserverParams&) override;
    void OnDestroyed() override;

private:
    const Template* LoadEffect(const std::string& path, const char* occasion) const;
    static void PlayEffect(const Template* effect, Vector3 position);

    const Configuration::UnitWithHealthData* _record = nullptr;
    UnitsContainerData* _unitsContainerData = nullptr;
    TargetContainerData* _targetContainerData = nullptr;
    Ref<Target> _unitTarget;
    Ref<DamageReceiver> _damageReceiver;
    const Template* _hitVfx = nullptr;
    const Template* _destroyVfx = nullptr;
    bool _isExposed = false;
};

/// The visible link between a parent and one set of its children.
class ObjectiveUnitConnector final : public Component {
public:
    static constexpr const char* DespawnState = "Despawn";

    /// Plays that state, and hides its object when the state has a length.
    void Despawn();

private:
    Routine DespawnRoutine();
};

/// Keeps the unit with health of its object out of the fight while any of its children lives.
class ObjectiveUnitWithChildren final : public Component {
public:
    static constexpr const char* VulnerateState = "Vulnerate";
    static constexpr const char* IdleState = "Idling";

    struct ChildSet {
        std::vector<Ref<DamageReceiver>> Children;
        Ref<ObjectiveUnitConnector> Connector;  // may be none
    };

    void AddChildSet(ChildSet set) { _childSets.push_back(std::move(set)); }
    /// Begins to watch its children.
    void DoStart();
    bool IsProtected() const;

private:
    void OnChildKilled(const ChildSet& set);
    Routine VulnerableRoutine();

    std::vector<ChildSet> _childSets;
};

class ObjectiveUnitWithWeapon final : public Component {
public:
    /// They hold their fire until `DoStart`.
    void Initialise(const IViewBoundsProvider& viewBounds, const std::vector<Weapon::WeaponData*>& weapons);
    void DoStart() const;
    /// Takes the weapons away, and their shots with them.
    void DoFail();

private:
    Ref<ActorWeaponsController> _actorWeaponsController;
};

}  // namespace Veskar::Mirel::Game::Components::Objectives
