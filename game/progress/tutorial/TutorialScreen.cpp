#include "game/progress/tutorial/TutorialScreen.h"

#include "framework/flow/mono/AppMono.h"
#include "game/progress/tutorial/TutorialService.h"
#include "player/animation/AnimationFSMMono.h"

namespace Veskar::Mirel::Game::Tutorial {

void TutorialScreen::OnWake() {
    if (auto* tutorials = AppService<TutorialService>()) tutorials->RegisterScreen(*this);
    if (auto* animator = GetComponent<Framework::Animation::AnimationFSMMono>())
        _enterDuration = animator->TryGetDurationOfState("Enter");
}

void TutorialScreen::OnEnabled() {
    OnScreenEnabled.Raise(*this);
    _enableRoutine.Stop();
    _enableRoutine = StartRoutine(AnnounceAtRest());
}

Routine TutorialScreen::AnnounceAtRest() {
    if (_enterDuration) co_yield Wait::Seconds(*_enterDuration);
    co_yield Wait::EndOfFrame();
    if (_hasActivationDelay) co_yield Wait::Seconds(_activationDelay);
    OnEnabledRunStep.Raise();
}

}  // namespace Veskar::Mirel::Game::Tutorial
