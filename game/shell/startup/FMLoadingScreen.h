#pragma once

// What the player sees of the start-up: a bar that creeps towards a hold and waits there. It stays on the screen under
// other states, and on the way into the first arena it outlives its scene, until the arena takes it away.

#include "framework/flow/views/SceneObjectViews.h"
#include "game/progress/run/GameTransitionData.h"

namespace Orvane {
class Label;
class Slider;
}  // namespace Orvane

namespace Veskar::Mirel::Game {

/// On a root object, as is its background.
class FMLoadingScreen final : public Framework::Flow::FlowViewMono, public IDestroyableTransition {
public:
    /// From 0 to 1.
    void Set(float progress);
    void SetDontDestroyElements();
    void DestroyView() override;

    std::shared_ptr<Framework::Flow::IFlowView> GetFlowView() override;

private:
    Ref<Label> _timerText;
    Ref<Slider> _slider;
    Ref<SceneObject> _sceneBackground;

    ORVANE_MEMBERS(FMLoadingScreen, (FlowViewMono), _timerText, _slider, _sceneBackground)
};

class FVLoadingScreen final : public Framework::Flow::FVMonoBase {
public:
    explicit FVLoadingScreen(FMLoadingScreen& loadingScreen);

    /// Empties the bar, which would fill in so many seconds.
    void Setup(float duration);
    /// The share of the bar at which it waits.
    void SetMaxLoadPercentage(float maxPercent) { _maxPercent = maxPercent; }
    /// Keeps the screen across the next load, for whoever is handed the result to destroy.
    [[nodiscard]] Ref<IDestroyableTransition> SetFtueRequirements();

protected:
    void StateUpdate_Interactive() override;

private:
    Ref<FMLoadingScreen> _loadingScreen;
    float _timer = 0;
    float _duration = 1;
    float _maxPercent = 0.7f;
};

}  // namespace Veskar::Mirel::Game
