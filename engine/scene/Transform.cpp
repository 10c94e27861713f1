#include "engine/scene/Transform.h"

namespace Orvane {
namespace {

Vector3 Unscaled(Vector3 vector, Vector3 scale) {
    for (int axis = 0; axis < 3; ++axis) vector[axis] = scale[axis] != 0 ? vector[axis] / scale[axis] : 0;
    return vector;
}

}  // namespace

void Transform::SetLocalPose(Vector3 position, Quaternion rotation, Vector3 scale) {
    SetLocalPosition(position);
    _rotation = rotation;
    _scale = scale;
    _isNeutral = position.SquaredLength() == 0 && (scale - Vector3::One()).SquaredLength() == 0 &&
                 Vector3{rotation.x, rotation.y, rotation.z}.SquaredLength() == 0;
}

void Transform::SetScale(Vector3 scale) {
    const Transform* space = Space();
    SetLocalScale(space ? Unscaled(scale, space->Scale()) : scale);
}

void Transform::SetForward(Vector3 direction) {
    if (!direction.IsZero()) SetRotation(Quaternion::LookRotation(direction));
}

Quaternion Transform::RotationWithin(const Transform& space) const {
    return space.Rotation() * _rotation;
}

Vector3 Transform::ScaleWithin(const Transform& space) const {
    return Scaled(space.Scale(), _scale);
}

Vector3 Transform::PointToWorld(Vector3 local) const {
    for (const Transform* space = this; space; space = space->Space())
        local = space->_position + space->_rotation * Scaled(space->_scale, local);
    return local;
}

Vector3 Transform::PointToLocal(Vector3 world) const {
    const Transform* space = Space();
    const Vector3 inParent = space ? space->PointToLocal(world) : world;
    return Unscaled(_rotation.Inverse() * (inParent - _position), _scale);
}

Matrix4 Transform::LocalToWorld() const {
    const Matrix4 toParent = Matrix4::Compose(_position, _rotation, _scale);
    const Transform* space = Space();
    return space ? space->LocalToWorld() * toParent : toParent;
}

}  // namespace Orvane
