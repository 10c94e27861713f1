#pragma once

#include "game/common/indicators/IndicatorDisplay.h"

namespace Orvane {
class RingRenderer;
}

namespace Veskar::Framework::Animation {
class AnimationFSMMono;
}

namespace Veskar::Mirel::Game::Interactables {

/// A ring about an action that is being worked.
class ActionDisplay final : public Component {
public:
    /// The share of the ring that is filled.
    void DoUpdate(float progress);

private:
    Ref<RingRenderer> _progressRenderer;

    ORVANE_MEMBERS(ActionDisplay, (), _progressRenderer)
};

/// The face of the trooper that an action needs, under a lock while he is not in the squad.
class ActionItemIndicator final : public Indicator::IndicatorDisplay {
public:
    void SetLocked(bool isLocked);

    /// Hiding has stopped its clip, so the state is played again.
    void OnEnabled() override { PlayState(); }

private:
    void PlayState();

    Ref<SceneObject> _lockedActionItem;
    Ref<Framework::Animation::AnimationFSMMono> _animationFsmMono;
    std::string _state;

    ORVANE_MEMBERS(ActionItemIndicator, (IndicatorDisplay), _lockedActionItem, _animationFsmMono)
};

}  // namespace Veskar::Mirel::Game::Interactables
