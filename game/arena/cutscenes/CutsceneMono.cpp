/*
 * Runs a cutscene by moving the start of its path to the arena's camera, starting the timeline and
 * waiting for as long as it lasts. The ceremony waits in scaled time and then hides its camera;
 * the objective also holds a pause and leaves the cleaning up to a scope guard.
 */
#include "game/arena/cutscenes/CutsceneMono.h"

#include "engine/animation/Timeline.h"
#include "engine/base/ScopeExit.h"
#include "engine/render/VirtualCamera.h"
#include "engine/scene/SceneObject.h"
#include "framework/flow/mono/AppMono.h"
#include "game/arena/sceneservices/CameraService.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr float k_Time_Offset = 1;  // seconds for which an objective's last picture is held

}

float CutsceneMono::TakeCameraAndPlay() {
    if (const auto* camera = AppService<CameraService>()) {
        // Waypoints are in the path's own frame, so the world position is converted first.
        _cameraPath->SetWaypoint(0, _cameraPath->GetTransform().PointToLocal(camera->GetCurrentPosition()));
        _virtualCamera->FieldOfView = camera->GetFov();
    }
    _playableDirector->ShowNow();
    _virtualCamera->GetObject().SetActive(true);
    _playableDirector->Play();
    return _playableDirector->Duration();
}

void CutsceneMono::ReleaseCamera() {
    if (_virtualCamera) _virtualCamera->GetObject().SetActive(false);
}

Routine CeremonyCutsceneMono::DoCutsceneCoroutine() {
    const Ref self(this);
    co_yield Wait::Seconds(TakeCameraAndPlay());
    if (self) ReleaseCamera();
}

Routine ObjectiveCutsceneMono::DoCutsceneCoroutine() {
    // The guard may run after this object is gone, so it tests a Ref instead of using `this`.
    const ScopeExit finish([self = Ref(this)] {
        if (self) self->Finish();
    });
    if (auto* timeScale = AppService<Services::TimeScaleService>())
        _pause = timeScale->Hold(Services::PauseReason::SceneTransition);
    // Unscaled, so that the hold taken above does not stretch the wait. A timeline of 4 s gives 5
    // s.
    co_yield Wait::UnscaledSeconds(TakeCameraAndPlay() + k_Time_Offset);
}

void ObjectiveCutsceneMono::Finish() {
    // The guard and OnDestroyed both come here, so each step must bear being repeated.
    ReleaseCamera();
    _pause.reset();
}

}  // namespace Veskar::Mirel::Game
