#pragma once

// A cutscene is a timeline that flies a virtual camera along a path. The flight always sets off from where the arena's
// camera stands, with its field of view. The virtual camera's object is authored hidden and shown only meanwhile.

#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"
#include "game/common/timescale/TimeScaleService.h"

namespace Orvane {
class CameraPath;
class Timeline;
class VirtualCamera;
}  // namespace Orvane

namespace Veskar::Mirel::Game {

class CutsceneMono : public Component {
protected:
    /// Gives the seconds that the timeline will take.
    float TakeCameraAndPlay();
    void ReleaseCamera();

private:
    Ref<VirtualCamera> _virtualCamera;
    Ref<CameraPath> _cameraPath;
    Ref<Timeline> _playableDirector;

    ORVANE_MEMBERS(CutsceneMono, (), _virtualCamera, _cameraPath, _playableDirector)
};

/// Opens an arena. Its signals (see CeremonySignals.h) bring in the hero and the HUD.
class CeremonyCutsceneMono final : public CutsceneMono {
public:
    /// For the caller to run. It lasts as long as the timeline, in scaled time.
    Routine DoCutsceneCoroutine();

    ORVANE_MEMBERS(CeremonyCutsceneMono, (CutsceneMono))
};

/// Shows an objective while the game stands still, so its timeline is authored with unscaled time.
class ObjectiveCutsceneMono final : public CutsceneMono {
public:
    /// For the caller to run. It lasts a second longer than the timeline. Game and camera are let go however it ends:
    /// also when the routine is stopped, or this object destroyed.
    Routine DoCutsceneCoroutine();

    void OnDestroyed() override { Finish(); }

private:
    void Finish();

    Services::PauseHold _pause;

    ORVANE_MEMBERS(ObjectiveCutsceneMono, (CutsceneMono))
};

}  // namespace Veskar::Mirel::Game
