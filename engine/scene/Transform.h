#pragma once

// Where a scene object stands. Only the local pose is stored: moving an object touches nothing below it, and a world
// pose is worked out when asked for, passing over ancestors that stand unmoved at the origin, as pools do.

#include <algorithm>
#include <cstdint>

#include "engine/base/Matrix.h"
#include "engine/base/Ref.h"

namespace Orvane {

class SceneObject;

class Transform : public Referable {
public:
    Transform(const Transform&) = delete;
    Transform& operator=(const Transform&) = delete;

    SceneObject& GetObject() const { return _object; }
    /// The hierarchy itself is changed through the scene object.
    Transform* Parent() const { return _parent; }

    Vector3 LocalPosition() const { return _position; }
    Quaternion LocalRotation() const { return _rotation; }
    Vector3 LocalScale() const { return _scale; }
    void SetLocalPosition(Vector3 position) { Change(_position, position); }
    void SetLocalRotation(Quaternion rotation) { Change(_rotation, rotation); }
    void SetLocalScale(Vector3 scale) { Change(_scale, scale); }
    void SetLocalPose(Vector3 position, Quaternion rotation, Vector3 scale);

    Vector3 Position() const {
        const Transform* space = Space();
        return space ? space->PointToWorld(_position) : _position;
    }
    Quaternion Rotation() const {
        const Transform* space = Space();
        return space ? RotationWithin(*space) : _rotation;
    }
    /// Axis by axis, so only near the truth below an ancestor that is both stretched and turned against it.
    Vector3 Scale() const {
        const Transform* space = Space();
        return space ? ScaleWithin(*space) : _scale;
    }
    void SetPosition(Vector3 position) {
        const Transform* space = Space();
        SetLocalPosition(space ? space->PointToLocal(position) : position);
    }
    void SetRotation(Quaternion rotation) {
        const Transform* space = Space();
        SetLocalRotation(space ? space->Rotation().Inverse() * rotation : rotation);
    }
    void SetScale(Vector3 scale);

    /// By a vector of the world.
    void Move(Vector3 way) { SetPosition(Position() + way); }
    void LookAt(Vector3 point) { SetForward(point - Position()); }
    /// No direction leaves it as it is.
    void SetForward(Vector3 direction);

    Vector3 Forward() const { return Rotation() * Vector3::Forward(); }
    Vector3 Up() const { return Rotation() * Vector3::Up(); }
    Vector3 Right() const { return Rotation() * Vector3::Right(); }

    Vector3 PointToWorld(Vector3 local) const;
    /// An axis of scale 0 gives 0.
    Vector3 PointToLocal(Vector3 world) const;
    Vector3 DirectionToWorld(Vector3 local) const { return Rotation() * local; }
    Vector3 DirectionToLocal(Vector3 world) const { return Rotation().Inverse() * world; }
    Matrix4 LocalToWorld() const;
    Matrix4 WorldToLocal() const { return LocalToWorld().Inverse(); }

    /// Grows whenever the world pose may have changed. Whoever keeps what it derived from the pose keeps this too.
    std::uint64_t ChangeStamp() const {
        std::uint64_t stamp = _changedAt;
        for (const Transform* above = _parent; above; above = above->_parent)
            stamp = std::max(stamp, above->_changedAt);
        return stamp;
    }
    /// The stamp of the latest change to any transform.
    static std::uint64_t LatestChangeStamp() { return _changes; }

    /// Asks early for its memory, and with it for the layer and the flags of its object.
    void Prefetch() const { Orvane::Prefetch<2>(this); }

private:
    friend class SceneObject;
    explicit Transform(SceneObject& object) : _object(object) {}

    /// The nearest ancestor that makes a difference.
    const Transform* Space() const {
        const Transform* space = _parent;
        while (space && space->_isNeutral) space = space->_parent;
        return space;
    }

    // Out of line, so that the usual case, which needs no recursion, can be inlined.
    Quaternion RotationWithin(const Transform& space) const;
    Vector3 ScaleWithin(const Transform& space) const;

    template <class Part>
    void Change(Part& part, Part value) {
        part = value;
        _isNeutral = false;
        _changedAt = ++_changes;
    }

    void SetParent(Transform* parent) {
        _parent = parent;
        _changedAt = ++_changes;
    }

    static inline std::uint64_t _changes = 0;

    Transform* _parent = nullptr;
    std::uint64_t _changedAt = ++_changes;
    Vector3 _position;
    Quaternion _rotation;
    Vector3 _scale = Vector3::One();
    bool _isNeutral = true;
    SceneObject& _object;
};

}  // namespace Orvane
