#include "game/combat/feedback/FlashController.h"

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"

namespace Veskar::Mirel::Game {

void FlashController::OnWake() {
    if (_initOnAwake) Initialise();
}

void FlashController::OnStart() {
    if (!_flashRoutine.IsRunning()) Reset();
}

void FlashController::OnDisabled() {
    Reset();  // hiding ends the routine, which would leave the body white when it is shown again
}

void FlashController::Initialise() {
    if (!_flashRendererRoot) Log::Error("[FX] Missing Renderer on " + Name());
    HideUnusedRenderer();
}

void FlashController::Flash() {
    if (!Clock::HasReached(Clock::GameTime(), _nextFlashAt) || !GetObject().IsActive()) return;

    // A step's moment lies before that of its frame, so that without an interval no moment may be kept.
    if (_minInterval > 0) _nextFlashAt = Clock::GameTime() + _minInterval;
    _flashRoutine.Stop();
    _flashRoutine = StartRoutine(FlashRoutine());
}

void FlashController::Reset() {
    _flashRoutine.Stop();
    _nextFlashAt = 0;
    Clear();
}

SceneObject* FlashController::FlashRendererObject() const {
    return _flashRendererRoot ? &_flashRendererRoot->GetObject() : nullptr;
}

Routine FlashController::FlashRoutine() {
    const auto ticksInThisFrame = [this] { return _timeToFlash > 0 ? Clock::FrameTime() / (_timeToFlash / 2) : 1; };

    if (SceneObject* renderer = FlashRendererObject()) renderer->SetActive(true);
    if (_delayAtStart > 0) co_yield Wait::Seconds(_delayAtStart);

    _isFlashing = true;
    float tick = _skipsRise ? 1 : 0;
    ShowTick(tick);
    while (tick < 1) {
        co_yield Wait::NextFrame();
        ShowTick(tick += ticksInThisFrame());
    }
    if (_delayAtMidPoint > 0) co_yield Wait::Seconds(_delayAtMidPoint);
    while (tick > 0) {
        co_yield Wait::NextFrame();
        ShowTick(tick -= ticksInThisFrame());
    }

    HideUnusedRenderer();
    if (_delayAtEnd > 0) co_yield Wait::Seconds(_delayAtEnd);
    Clear();
}

void FlashController::ShowTick(float tick) {
    UpdateFlashState(Lerp(GetOriginalColour(), _colourToFlash, _curve.Evaluate(tick)));
}

void FlashController::HideUnusedRenderer() {
    if (_disableFlashRendererWhenNotUsed && _flashRendererRoot) FlashRendererObject()->SetActive(false);
}

void FlashController::Clear() {
    _isFlashing = false;
    UpdateFlashState(GetOriginalColour());
    HideUnusedRenderer();
}

void Flash3DController::Initialise() {
    _renderers.clear();
    const auto collect = [this](Renderer& renderer) { _renderers.push_back(renderer); };
    if (const SceneObject* root = FlashRendererObject()) {
        if (_recursiveFlashAllChildRenderers)
            root->ForEachComponentInChildren<Renderer>(Include::Inactive, collect);
        else if (Renderer* renderer = root->GetComponent<Renderer>())
            collect(*renderer);
    }
    FlashController::Initialise();
}

void Flash3DController::UpdateFlashState(Colour colour) {
    // A renderer weighs its flash by the alpha: left multiplied, white would fade through grey.
    const Colour flash = colour.a > 0 ? (colour * (1 / colour.a)).WithAlpha(colour.a) : colour;
    for (const Ref<Renderer>& renderer : _renderers)
        if (renderer) renderer->Flash = flash;
}

void FlashSpriteController::Initialise() {
    const SceneObject* root = FlashRendererObject();
    _spriteRenderer = root ? root->GetComponent<SpriteRenderer>() : nullptr;
    if (root && !_spriteRenderer)
        Log::Error("_flashRendererRoot must be a SpriteRenderer for FlashSpriteController script attached to " +
                   Name());
    FlashController::Initialise();
}

void FlashSpriteController::OnLateFrame() {
    if (!IsFlashing() || !_spriteRenderer || !_spriteRendererToCopy) return;
    _spriteRenderer->Sprite = _spriteRendererToCopy->ShownSprite();
    _spriteRenderer->FlipX = _spriteRendererToCopy->FlipX;
}

void FlashSpriteController::UpdateFlashState(Colour colour) {
    if (_spriteRenderer) _spriteRenderer->Tint = colour;
}

void SetSingleSharedMaterialRecursive::OnWake() {
    GetObject().ForEachComponentInChildren<Renderer>(
        Include::Inactive, [this](Renderer& renderer) { renderer.SetSharedMaterial(_material); });
}

}  // namespace Veskar::Mirel::Game
