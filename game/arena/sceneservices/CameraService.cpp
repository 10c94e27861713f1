#include "game/arena/sceneservices/CameraService.h"

#include <algorithm>

#include "engine/base/Curves.h"
#include "engine/base/Errors.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"

namespace Veskar::Mirel::Services {
namespace {

constexpr float k_pitch = 50;  // degrees
constexpr Vector3 k_playerOffset{0, 22, -18};
constexpr float k_headroom = 10;  // metres above the ground that are in view all over the screen

/// The lower edge of a tall picture begins close to the ground, or even below it. A parallel view may begin behind
/// its camera, so the near plane draws back as far as that edge needs.
float FarthestNearPlane(float orthographicSize) {
    const float lowerEdgeHeight = k_playerOffset.y - orthographicSize * Cos(ToRadians(k_pitch));
    return (lowerEdgeHeight - k_headroom) / Sin(ToRadians(k_pitch));
}

}  // namespace

CameraService::CameraService(Ref<Transform> player, Ref<Camera> camera, Game::Axis axisLock,
                             const Game::IFovData* fovData)
    : _player(player), _camera(camera), _axisLock(axisLock), _fovData(fovData) {}

void CameraService::Initialise() {
    if (_camera && _player) {
        _camera->GetTransform().SetPosition(_player->Position() + k_playerOffset);
        _camera->GetTransform().SetRotation(Quaternion::Euler(k_pitch, 0, 0));
    }
    _fovProvider = Game::FovFactory::GetProvider(_fovData);
    ResetFov();
}

void CameraService::Update() {
    if (!_camera || !_player) return;
    if (_fovProvider && Screen::Size() != _fittedScreen) ResetFov();

    Transform& eye = _camera->GetTransform();
    const Vector3 current = eye.Position();
    const Vector3 target = _player->Position() + k_playerOffset;
    switch (_axisLock) {
        case Game::Axis::None: return eye.SetPosition(target);
        case Game::Axis::X: return eye.SetPosition({current.x, target.y, target.z});
        case Game::Axis::Y: return eye.SetPosition({target.x, target.y, current.z});
    }
}

Vector3 CameraService::GetCurrentPosition() const {
    return _camera->GetTransform().Position();
}

float CameraService::GetFov() const {
    ORVANE_ASSERT(_fovProvider, "The camera service has no field of view before it is initialised");
    return _fovProvider->GetFov();
}

void CameraService::ResetFov() {
    if (!_camera) return;
    _fittedScreen = Screen::Size();
    _camera->OrthographicSize = GetFov();
    _camera->NearPlane = std::min(_camera->NearPlane, FarthestNearPlane(_camera->OrthographicSize));
}

}  // namespace Veskar::Mirel::Services
