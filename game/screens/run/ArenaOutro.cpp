/*
 * Plays the outro and reports its end once. The state gives the callback and the outcome to the
 * view, enabling the component starts the clip, and OutroComplete switches the main camera off and
 * runs the callback. Disabling the component gives the camera back its role.
 */
#include "game/screens/run/ArenaOutro.h"

#include <utility>

#include "engine/animation/ClipPlayer.h"
#include "engine/render/Camera.h"
#include "framework/flow/views/ViewProviders.h"

namespace Veskar::Mirel::Game {

void FMArenaOutro::Setup(std::function<void()> onOutroComplete, RunOutcome outcome) {
    _onOutroComplete = std::move(onOutroComplete);
    _commanderNotification->SetActive(outcome == RunOutcome::Won);
}

void FMArenaOutro::OnEnabled() {
    _animation->Play();
}

void FMArenaOutro::OnDisabled() {
    // The exchange empties the field, so a second disable changes nothing. It is null when
    // OutroComplete has switched off no camera.
    if (const Ref<Camera> camera = std::exchange(_drownedCamera, nullptr)) camera->IsMain = true;
}

void FMArenaOutro::OutroComplete() {
    // The sea now hides the whole arena, which need not be drawn beneath it and the end screen.
    if (Camera* camera = Camera::Main()) {
        camera->IsMain = false;
        _drownedCamera = camera;
    }
    // Taken out of the field before it runs, so a repeated call cannot run it twice.
    if (const auto action = std::exchange(_onOutroComplete, nullptr)) action();
}

std::shared_ptr<Framework::Flow::IFlowView> FMArenaOutro::GetFlowView() {
    return GetOrMakeView<FVArenaOutro>(*this);
}

FSArenaOutro::FSArenaOutro(std::function<void()> onOutroComplete, RunOutcome outcome)
    : _onOutroComplete(std::move(onOutroComplete)), _outcome(outcome) {
    _viewProvider = std::make_shared<Framework::Flow::FindMonoInSceneViewProvider<FMArenaOutro>>();
}

void FSArenaOutro::OnViewProvided() {
    // The view gets a copy of the callback, and the state keeps its own.
    ViewAs<FVArenaOutro>()->Outro->Setup(_onOutroComplete, _outcome);
    FSBase::OnViewProvided();
}

}  // namespace Veskar::Mirel::Game
