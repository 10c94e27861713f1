#pragma once

#include <string_view>

#include "engine/base/Colour.h"
#include "game/combat/feedback/DamageIndicatorData.h"

namespace Orvane {
class WorldLabel;
}

namespace Veskar::Mirel::Game {

/// A floating number. It stands for a moment, then drifts and fades in scaled time, and returns to its pool by itself.
class TextFadeViewTween final : public PoolItem {
public:
    /// The row of the pools' item builder: `items.ForExactly<TextIndicatorData>(TextFadeViewTween::Build)`.
    static TextFadeViewTween* Build(const TextIndicatorData& data);

    /// It fades for `duration` seconds after `visibleDuration`, moving by `step` times `speed` a second.
    void Initialise(std::string_view text, float duration, Vector3 step, float speed, float visibleDuration);

    void OnFrame() override;

private:
    void OnReturning() override;

    Ref<WorldLabel> _text;
    float _endScale = 1;  // what the fade leaves of its size: a number that shrinks away is never seen large and grey

    bool _shouldFade = false;
    float _fadeDelayTimer = 0;
    float _fadeTimer = 0;
    float _visibleDuration = 0;
    float _duration = 0;
    Vector3 _velocity;
    Vector3 _startScale;
    Colour _defaultColor;

    ORVANE_MEMBERS(TextFadeViewTween, (), _text, _endScale)
};

}  // namespace Veskar::Mirel::Game
