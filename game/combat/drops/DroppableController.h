#pragma once

// The pooled objects of drops. One that rests takes no part in steps or frames. Observers stay subscribed while the
// object is used again.

#include "engine/reflect/Members.h"
#include "game/common/actors/Observable.h"
#include "game/common/indicators/IIndicatorService.h"
#include "game/common/pooling/PoolItem.h"

namespace Veskar::Mirel::Game {

class DamageReceiver;

/// On the root of a crate's or a beacon's template.
class DroppableController : public PoolItem, public Indicator::PooledIndicatorTarget<DroppableController> {
public:
    using PoolItem::IsFree;

    void Acquire() override;

    void InitialiseDamageReceiver(DamageReceiver& receiver);
    /// Null for all but crates.
    DamageReceiver* GetDamageReceiver() const { return _damageReceiver.Get(); }

    Observable<SpawnObserverParams>& SpawnObservers() { return _spawnObservable; }
    /// They hear whenever it leaves the arena: collected, broken or taken back.
    Observable<DestroyObserverParams>& DestroyObservers() { return _destroyObservable; }

    Indicator::IndicatorType GetIndicatorType() const override { return Indicator::IndicatorType::Arena; }
    /// The first sprite that it shows.
    Sprite* GetIcon() override;
    Transform& GetTransform() const override { return Component::GetTransform(); }

protected:
    void OnReturning() override;

private:
    Ref<DamageReceiver> _damageReceiver;
    Sprite* _icon = nullptr;
    Observable<SpawnObserverParams> _spawnObservable;
    Observable<DestroyObserverParams> _destroyObservable;

    ORVANE_MEMBERS(DroppableController, ())
};

}  // namespace Veskar::Mirel::Game
