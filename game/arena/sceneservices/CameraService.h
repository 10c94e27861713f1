#pragma once

// The arena's camera. It looks down on the hero from a fixed angle and goes where he goes, without smoothing of its
// own. It moves once a frame, after the steps, when the hero stands where he will be drawn: so he is still on screen.

#include <memory>

#include "engine/base/Ref.h"
#include "engine/base/Vector.h"
#include "framework/service/IService.h"
#include "game/common/view/Axis.h"
#include "game/common/view/Fov.h"

namespace Orvane {
class Camera;
class Transform;
}  // namespace Orvane

namespace Veskar::Mirel::Services {

class CameraService final : public Framework::Service::IService, public Framework::Service::IUpdateSubscriber {
public:
    /// `player` is the hero's root. Along `axisLock` the camera stays where `Initialise` put it.
    CameraService(Ref<Transform> player, Ref<Camera> camera, Game::Axis axisLock, const Game::IFovData* fovData);

    void Initialise();
    void Update() override;

    Vector3 GetCurrentPosition() const;
    /// After `Initialise`: the orthographic size that suits the screen as it is now.
    float GetFov() const;
    /// Gives the camera that size. It happens by itself when the screen changes.
    void ResetFov();

private:
    Ref<Transform> _player;
    Ref<Camera> _camera;
    Game::Axis _axisLock;
    const Game::IFovData* _fovData;
    std::unique_ptr<Game::IFovProvider> _fovProvider;
    Vector2Int _fittedScreen;
};

}  // namespace Veskar::Mirel::Services

namespace Veskar::Mirel::Game {
using Mirel::Services::CameraService;
}
