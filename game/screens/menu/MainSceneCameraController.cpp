#include "game/screens/menu/MainSceneCameraController.h"

#include "engine/animation/Animator.h"

namespace Veskar::Mirel::Game {
namespace {

const AnimatorId ZoomInHash("ZoomIn");
const AnimatorId ZoomOutHash("ZoomOut");
const AnimatorId EnterArena("EnterArena");

/// A trigger for the view that is shown would stay set, and undo the next move.
void MoveTo(Animator& animator, AnimatorId view) {
    if (!animator.IsInState(view)) animator.SetTrigger(view);
}

}  // namespace

void MainSceneCameraController::SetArenaView() {
    MoveTo(*_3dEnvironmentAnimator, ZoomOutHash);
}

void MainSceneCameraController::SetGearView() {
    MoveTo(*_3dEnvironmentAnimator, ZoomInHash);
}

void MainSceneCameraController::TriggerEnterArena() {
    for (const Ref<Animator>& animator : {_hatchAnimator, _characterAnimator, _lightsAnimator})
        animator->SetTrigger(EnterArena);
}

}  // namespace Veskar::Mirel::Game
