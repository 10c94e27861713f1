#include "game/common/view/ViewBoundsController.h"

#include "engine/render/Camera.h"
#include "game/common/view/CameraExtensions.h"
#include "game/common/view/SpawnBounds.h"
#include "player/joystick/InputVariable.h"

namespace Veskar::Mirel::Game::View {

using Mirel::Utils::CameraExtensions;

void ViewBoundsController::Connect(InputVariable* inputVariable, Ref<Transform> player, Ref<Camera> camera) {
    OnDisabled();
    _inputVariable = inputVariable;
    _player = player;
    _camera = camera;
    if (IsInPlay()) OnEnabled();
}

void ViewBoundsController::Initialise(Vector2 enemyPersistenceOffset) {
    _enemyPersistenceOffset = enemyPersistenceOffset;
    if (_player && _camera) _cameraBounds = CameraExtensions::GetBounds(*_camera, _player->Position());
}

void ViewBoundsController::SetEnvironmentBounds(const Bounds& bounds, Vector2 minOffset) {
    _environmentBounds = {.Max = bounds, .Min = SpawnBoundsUtils::Reduce(bounds, {minOffset.x, minOffset.y, 0})};
}

Bounds ViewBoundsController::GetViewBounds() const {
    Bounds view = _cameraBounds;
    if (!_corridorBounds) return view;

    for (const auto axis : {&Vector3::x, &Vector3::z}) {
        if (_corridorBounds->Extents.*axis <= 0) continue;
        view.Centre.*axis = _corridorBounds->Centre.*axis;
        view.Extents.*axis = _corridorBounds->Extents.*axis;
    }
    return view;
}

Vector3 ViewBoundsController::CameraSize() const {
    return _camera ? CameraExtensions::GetBounds(*_camera, {}).Size() : _cameraBounds.Size();
}

void ViewBoundsController::OnEnabled() {
    if (_inputVariable) _inputVariable->OnChanged().Subscribe(this, &ViewBoundsController::OnInputChanged);
}

void ViewBoundsController::OnDisabled() {
    if (_inputVariable) _inputVariable->OnChanged().Unsubscribe(this, &ViewBoundsController::OnInputChanged);
}

void ViewBoundsController::OnInputChanged() {
    if (!_player || !_camera) return;

    const Vector3 position = _player->Position();
    const Vector3 input = _inputVariable->Value();
    const Vector3 behind = Vector3{-input.x, 0, -input.y}.Normalised();
    _enemiesPersistenceBounds = CameraExtensions::GetBounds(*_camera, position + behind, _enemyPersistenceOffset);
    _cameraBounds = CameraExtensions::GetBounds(*_camera, position);
    if (!_environmentBounds) return;

    _enemiesPersistenceBounds = SpawnBoundsUtils::ClampMax(_enemiesPersistenceBounds, _environmentBounds->Max);
    _cameraBounds = SpawnBoundsUtils::ClampMax(_cameraBounds, _environmentBounds->Min);
}

}  // namespace Veskar::Mirel::Game::View
