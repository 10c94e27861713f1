#pragma once

// One pooled enemy. `EnemyBuilder` makes it once, `EnemySpawner` gives it each of its lives, and it goes back to its
// pool by itself when it is killed or culled. There are thousands: what a step reads of one lies together.

#include <memory>

#include "game/combat/enemies/ICullable.h"
#include "game/combat/enemies/Movers.h"
#include "game/combat/weapons/data/BonusDropData.h"
#include "game/common/actors/Observable.h"
#include "game/common/pooling/PoolItem.h"

namespace Orvane {
class Collider;
class Template;
}  // namespace Orvane

namespace Veskar::Mirel::Game {
class ContainerEntity;
class DamageDealer;
class DamageReceiver;
}  // namespace Veskar::Mirel::Game

namespace Veskar::Mirel::Game::Enemies {

struct EnemyData;
class EnemyDropController;
class EnemyView;

namespace FSM {
class EnemyStateMachine;
}

/// What an enemy is made of. The components are those of its own object, and go when it goes.
struct EnemyParts {
    Orvane::Body* Body = nullptr;
    EnemyData* Data = nullptr;
    EnemyView* View = nullptr;
    Orvane::Collider* Collider = nullptr;  // may be null
    Game::Target* Target = nullptr;
    ContainerEntity* Entity = nullptr;  // keeps it in the registries of units and targets
    DamageReceiver* Receiver = nullptr;
    FSM::EnemyStateMachine* StateMachine = nullptr;  // null unless it has a state sequence
    std::shared_ptr<DamageDealer> Dealer;
    std::shared_ptr<EnemyDropController> DropController;
};

class Enemy final : public PoolItem,
                    public IObserver<DestroyObserverParams>,
                    public Weapons::Data::IBonusDropSource,
                    public ICullable {
public:
    void Initialise(EnemyParts parts);

    EnemyData& Data() const { return *_parts.Data; }
    EnemyView& View() const { return *_parts.View; }
    Body& GetBody() const { return *_parts.Body; }
    DamageReceiver& GetDamageReceiver() const { return *_parts.Receiver; }
    /// Of its touch. That of an enemy who hurts with weapons deals nothing.
    DamageDealer& GetDamageDealer() const { return *_parts.Dealer; }
    EnemyDropController& DropController() const { return *_parts.DropController; }
    /// Null unless it has a state sequence.
    FSM::EnemyStateMachine* StateMachine() const { return _parts.StateMachine; }
    const MoverFactory& Movers() const { return _moverFactory; }

    void SetMover(const Mover& mover) { _mover = mover; }
    /// Brings it to a halt, and it stays there until it is given another mover.
    void Reset();

    void Acquire() override;
    /// For whoever is born before the hero's eyes: for half a second it climbs out of the ground, and does not fight.
    void Rise();
    /// Who does not fight is only seen: it cannot hurt, be hurt or be aimed at. In its next life it fights again.
    void SetFighting(bool isFighting);

    void Cull() override { Return(); }
    /// Where it stood at the start of the last step, or where it has been put since.
    Vector3 Position() const override { return _position; }
    void Translate(Vector3 position) override;
    Ref<ICullable> UntilReturned() override { return {this, ThisUse()}; }

    void OnNext(const DestroyObserverParams&) override { Return(); }
    const Asset* BonusDropKey() const override;

    void PrefetchForStep() const override { _parts.Body->Prefetch(); }
    void OnPhysicsStep() override;

private:
    void OnReturning() override;
    void Stop() { _parts.Body->SetVelocity({}); }
    void ClimbOn();
    void ShowRisen(float share);

    Vector3 _position;  // beside the `ICullable` part, which culling fetches ahead
    float _secondsToRise = 0;
    Mover _mover;
    EnemyParts _parts;
    MoverFactory _moverFactory;
    const Template* _riseEffect = nullptr;
    Vector3 _size;  // when it has risen
};

}  // namespace Veskar::Mirel::Game::Enemies

namespace Veskar::Mirel::Game {
using Enemies::Enemy;
}
