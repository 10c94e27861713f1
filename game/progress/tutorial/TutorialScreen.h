#pragma once

// Marks a screen on which steps of a tutorial can take place, and tells the application's `TutorialService` as it comes
// and goes. It stands on the screen's root: { "$type": "TutorialScreen", "Type": "GearScreen" }.

#include <optional>

#include "engine/base/Event.h"
#include "engine/scene/SceneObject.h"
#include "game/progress/tutorial/TutorialData.h"

namespace Veskar::Mirel::Game::Tutorial {

class TutorialScreen final : public Component {
public:
    ScreenType Type = ScreenType::MainScreen;

    Event<TutorialScreen&> OnScreenEnabled;
    /// When the screen has come to rest: after its "Enter", the frame's layout and its own delay.
    Event<> OnEnabledRunStep;
    Event<> OnScreenDisabled;

    void OnWake() override;
    void OnEnabled() override;
    void OnDisabled() override { OnScreenDisabled.Raise(); }

private:
    Routine AnnounceAtRest();

    bool _hasActivationDelay = false;
    float _activationDelay = 0;  // game seconds
    RoutineHandle _enableRoutine;
    std::optional<float> _enterDuration;

    ORVANE_MEMBERS(TutorialScreen, (Component), Type, _hasActivationDelay, _activationDelay)
};

}  // namespace Veskar::Mirel::Game::Tutorial
