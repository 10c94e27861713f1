#pragma once

// Small components that settle how an effect is drawn.

#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"

namespace Orvane {
class Animator;
class Renderer;
}  // namespace Orvane

namespace Veskar::Mirel::Game {

/// Lays the points of its object's line on a circle, leaving none in the gaps between the dashes.
class AreaOfEffectLineBasic final : public Component {
public:
    void OnStart() override;

private:
    int _segments = 100;  // of the whole circle
    float _radius = 1;
    float _dashLength = 1;
    float _gapLength = 0;
    float _lineWidth = 0.3f;

    ORVANE_MEMBERS(AreaOfEffectLineBasic, (), _segments, _radius, _dashLength, _gapLength, _lineWidth)
};

/// Tells two animators which of them plays the trail backwards.
class animator_trail final : public Component {
public:
    void OnStart() override;

private:
    Ref<Animator> _normalAnimator;
    Ref<Animator> _reversedAnimator;

    ORVANE_MEMBERS(animator_trail, (), _normalAnimator, _reversedAnimator)
};

/// The white core of a blast. Of all that appear on screen only three a second are seen, since faster flashing can
/// make players ill.
class RationedFlash final : public Component {
public:
    static constexpr int PerSecond = 3;

    void OnEnabled() override { _isDecided = false; }
    void OnLateFrame() override;

private:
    Ref<Renderer> _renderer;
    bool _isDecided = false;  // not on being shown: a pooled effect is placed after that

    ORVANE_MEMBERS(RationedFlash, (), _renderer)
};

}  // namespace Veskar::Mirel::Game
