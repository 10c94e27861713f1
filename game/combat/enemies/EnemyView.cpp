#include "game/combat/enemies/EnemyView.h"

#include "engine/animation/Animator.h"
#include "engine/render/Display.h"
#include "engine/render/SpriteRenderer.h"
#include "game/combat/feedback/FlashController.h"

namespace Veskar::Mirel::Game::Enemies {
namespace {

constexpr float k_rotationOffset = 2;  // degrees that it may waver without its sprite flickering
constexpr float k_deathEffectHeight = 0.1f;
const AnimatorId k_rotation("Rotation");

}  // namespace

bool EnemyView::RequiresTimeScaleService() const {
    return _animator && _animator->UsesUnscaledTime();
}

void EnemyView::AttachVfxData(VfxData* hit, VfxData* death, IPoolingService& poolingService) {
    _hitVfxData = hit;
    _deathVfxData = death;
    _poolingService = &poolingService;
}

void EnemyView::OnWake() {
    if (_spriteRenderer && _animator) Display::OnWillDraw().Subscribe(this, &EnemyView::UpdateRotationState);
}

void EnemyView::UpdateRotationState() {
    if (!IsInPlay() || !_spriteRenderer || !_animator) return;

    // A picture must not turn the enemy itself, which is what this would do to a sprite on the root.
    Transform& sprite = _spriteRenderer->GetTransform();
    if (&sprite != &GetTransform()) sprite.SetRotation(Quaternion::Euler(sprite.Rotation().EulerAngles().WithY(0)));

    const float yaw = GetTransform().Rotation().EulerAngles().y;
    if (std::abs(yaw - _currentYRotation) <= k_rotationOffset) return;

    _currentYRotation = yaw;
    _animator->SetFloat(k_rotation, yaw);
    _spriteRenderer->FlipX = yaw > 180;
}

void EnemyView::Acquire() {
    if (!_timeScaleService) return;

    _pauses =
        _timeScaleService->OnPause.Subscribe(this, [this](Services::PauseReason reason) { SetPaused(reason, true); });
    _resumes =
        _timeScaleService->OnResume.Subscribe(this, [this](Services::PauseReason reason) { SetPaused(reason, false); });
}

void EnemyView::Reset() {
    if (_flashController) _flashController->Reset();
    if (!_timeScaleService) return;

    _timeScaleService->OnPause.Unsubscribe(std::exchange(_pauses, Subscription::None));
    _timeScaleService->OnResume.Unsubscribe(std::exchange(_resumes, Subscription::None));
    // One that leaves during a pause will not hear of its end.
    SetPaused(Services::PauseReason::UI, false);
}

void EnemyView::SetPaused(Services::PauseReason reason, bool isPaused) {
    if (reason == Services::PauseReason::UI && _animator) _animator->SetEnabled(!isPaused);
}

void EnemyView::OnNext(const DamageObserverParams&) {
    if (_flashController) _flashController->Flash();

    VfxPoolItem* effect = TakeEffect(_hitVfxData);
    if (!effect) return;

    effect->GetTransform().SetPosition(GetTransform().Position());
    effect->Play();
}

void EnemyView::OnNext(const DestroyObserverParams&) {
    VfxPoolItem* effect = TakeEffect(_deathVfxData);
    if (!effect) return;

    effect->GetTransform().SetPosition(GetTransform().Position().WithY(k_deathEffectHeight));
    effect->GetTransform().SetRotation(GetTransform().Rotation());
    effect->Play();
}

VfxPoolItem* EnemyView::TakeEffect(VfxData* data) const {
    return data ? _poolingService->Get<VfxPoolItem>(data) : nullptr;
}

}  // namespace Veskar::Mirel::Game::Enemies
