#include "game/combat/feedback/TextFadeViewTween.h"

#include "engine/base/Clock.h"
#include "engine/scene/Copy.h"
#include "engine/ui/WorldLabel.h"

namespace Veskar::Mirel::Game {

TextFadeViewTween* TextFadeViewTween::Build(const TextIndicatorData& data) {
    return data.TextTemplate ? &Instantiate(*data.TextTemplate, {.Active = false}) : nullptr;
}

void TextFadeViewTween::Initialise(std::string_view text, float duration, Vector3 step, float speed,
                                   float visibleDuration) {
    if (!_text) return Return();

    _text->SetText(text);
    _startScale = GetTransform().LocalScale();
    _defaultColor = _text->GetColour();
    _duration = duration;
    _velocity = step * speed;
    _visibleDuration = visibleDuration;
    _fadeDelayTimer = _fadeTimer = 0;
    _shouldFade = true;
}

void TextFadeViewTween::OnFrame() {
    if (!_shouldFade) return;

    const float seconds = Clock::FrameTime();
    _fadeDelayTimer += seconds;
    if (_fadeDelayTimer < _visibleDuration) return;

    _fadeTimer += seconds;
    if (_fadeTimer >= _duration || !_text) return Return();
    const float faded = _fadeTimer / _duration;
    _text->SetAlpha(1 - faded);
    GetTransform().SetLocalScale(_startScale * Lerp(1.f, _endScale, faded));
    GetTransform().Move(_velocity * seconds);
}

void TextFadeViewTween::OnReturning() {
    if (std::exchange(_shouldFade, false) && _text) _text->SetColour(_defaultColor);
}

}  // namespace Veskar::Mirel::Game
