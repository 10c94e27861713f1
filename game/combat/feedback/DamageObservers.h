#pragma once

// What a hit shows. Without data or without pools an observer shows nothing; the pooling service must outlive it.

#include "game/combat/damage/DamageReceiver.h"
#include "game/combat/feedback/DamageIndicatorData.h"
#include "game/common/effects/Vfx.h"
#include "game/common/pooling/IPoolingService.h"

namespace Veskar::Mirel::Game {

/// Puts a floating number somewhere above the one who was hit.
class DamageTextObserver final : public IObserver<DamageObserverParams> {
public:
    DamageTextObserver(Ref<Transform> transform, DamageIndicatorData* damageIndicatorData,
                       IPoolingService* poolingService)
        : _transform(transform), _damageIndicatorData(damageIndicatorData), _poolingService(poolingService) {}

    void OnNext(const DamageObserverParams& hit) override;

private:
    TextIndicatorData& IndicatorFor(const DamageObserverParams& hit) const;

    Ref<Transform> _transform;
    DamageIndicatorData* _damageIndicatorData;
    IPoolingService* _poolingService;
};

class TrooperVfxDamageObserver final : public IObserver<DamageObserverParams> {
public:
    TrooperVfxDamageObserver(VfxData* vfxData, Ref<Transform> transform, IPoolingService* poolingService)
        : _vfxData(vfxData), _transform(transform), _poolingService(poolingService) {}

    void OnNext(const DamageObserverParams& hit) override;

private:
    VfxData* _vfxData;
    Ref<Transform> _transform;
    IPoolingService* _poolingService;
};

}  // namespace Veskar::Mirel::Game
