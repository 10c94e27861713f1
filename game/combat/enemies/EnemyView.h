#pragma once

// How an enemy looks, on the root of its template: the flash and the effects of a hit and of its death, and a sprite
// that faces left or right. It takes no part in steps or frames; sprites are turned only when a picture is drawn.

#include "engine/base/Event.h"
#include "game/combat/damage/DamageReceiver.h"
#include "game/common/effects/Vfx.h"
#include "game/common/pooling/IPoolingService.h"
#include "game/common/timescale/TimeScaleService.h"

namespace Orvane {
class Animator;
class SpriteRenderer;
}  // namespace Orvane

namespace Veskar::Mirel::Game {
class FlashController;
}

namespace Veskar::Mirel::Game::Enemies {

class EnemyView final : public Component,
                        public IObserver<DamageObserverParams>,
                        public IObserver<DestroyObserverParams> {
public:
    /// Null for an enemy that needs none.
    Animator* GetAnimator() const { return _animator.Get(); }

    /// Its animator runs in unscaled time, and so has to be told when a screen pauses the game.
    bool RequiresTimeScaleService() const;
    void AttachTimeScaleService(Services::TimeScaleService* timeScaleService) { _timeScaleService = timeScaleService; }
    /// Either effect may be null.
    void AttachVfxData(VfxData* hit, VfxData* death, IPoolingService& poolingService);

    /// The start and the end of one life.
    void Acquire();
    void Reset();

    void OnNext(const DamageObserverParams&) override;
    void OnNext(const DestroyObserverParams&) override;

    void OnWake() override;

private:
    void UpdateRotationState();
    void SetPaused(Services::PauseReason reason, bool isPaused);
    VfxPoolItem* TakeEffect(VfxData* data) const;

    Ref<SpriteRenderer> _spriteRenderer;  // turned only if there is an animator too
    Ref<Animator> _animator;
    Ref<FlashController> _flashController;

    VfxData* _hitVfxData = nullptr;
    VfxData* _deathVfxData = nullptr;
    IPoolingService* _poolingService = nullptr;
    Ref<Services::TimeScaleService> _timeScaleService;
    Subscription _pauses = Subscription::None;
    Subscription _resumes = Subscription::None;
    float _currentYRotation = 0;

    ORVANE_MEMBERS(EnemyView, (), _spriteRenderer, _animator, _flashController)
};

}  // namespace Veskar::Mirel::Game::Enemies
