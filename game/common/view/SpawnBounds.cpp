#include "game/common/view/SpawnBounds.h"

#include "engine/base/Errors.h"
#include "engine/base/Maths.h"
#include "engine/base/Random.h"
#include "engine/render/Camera.h"
#include "game/common/view/CameraExtensions.h"

namespace Veskar::Systems::GameplaySequencing {

using Mirel::Game::Axis;
using Mirel::Utils::CameraExtensions;

namespace {

Vector3 PointBetween(float oneX, float otherX, float oneZ, float otherZ) {
    return {Lerp(oneX, otherX, Random::Value()), 0, Lerp(oneZ, otherZ, Random::Value())};
}

/// In either arm of the band's corner that lies towards `side`.
Vector3 PointInCorner(Vector3 side, const Bounds& inner, const Bounds& outer) {
    const Vector3 innerCorner = inner.Centre + Scaled(inner.Extents, side);
    const Vector3 outerCorner = outer.Centre + Scaled(outer.Extents, side);
    if (Random::Chance(0.5f)) return PointBetween(outer.Centre.x, outerCorner.x, innerCorner.z, outerCorner.z);
    return PointBetween(innerCorner.x, outerCorner.x, outer.Centre.z, outerCorner.z);
}

}  // namespace

Vector3 SpawnBoundsUtils::GetPositionFromZone(BoundsZone zone, const Bounds& innerBounds, const Bounds& outerBounds) {
    const Vector3 innerMin = innerBounds.Min(), innerMax = innerBounds.Max();
    const Vector3 outerMin = outerBounds.Min(), outerMax = outerBounds.Max();
    switch (zone) {
        case BoundsZone::Top: return PointBetween(innerMin.x, innerMax.x, innerMax.z, outerMax.z);
        case BoundsZone::Bottom: return PointBetween(innerMin.x, innerMax.x, outerMin.z, innerMin.z);
        case BoundsZone::Left: return PointBetween(outerMin.x, innerMin.x, innerMin.z, outerMax.z);
        case BoundsZone::Right: return PointBetween(innerMax.x, outerMax.x, innerMin.z, outerMax.z);
        case BoundsZone::TopRight: return PointInCorner({1, 0, 1}, innerBounds, outerBounds);
        case BoundsZone::TopLeft: return PointInCorner({-1, 0, 1}, innerBounds, outerBounds);
        case BoundsZone::BottomRight: return PointInCorner({1, 0, -1}, innerBounds, outerBounds);
        case BoundsZone::BottomLeft: return PointInCorner({-1, 0, -1}, innerBounds, outerBounds);
        default: throw ArgumentOutOfRangeError("zone");
    }
}

Bounds SpawnBoundsUtils::ClampMax(const Bounds& bounds, const Bounds& maxBounds) {
    return Bounds::FromCorners(Max(bounds.Min(), maxBounds.Min()), Min(bounds.Max(), maxBounds.Max()));
}

void TransformSpawnBoundsProvider::OnUpdate(float) {
    if (!_transform || !_camera) return;

    const Vector3 centre = CentreFor(_transform->Position());
    _innerBounds = CameraExtensions::GetBounds(*_camera, centre, _innerOffset);
    _outerBounds = CameraExtensions::GetBounds(*_camera, centre, _outerOffset);
    _keptFree = SpawnBoundsUtils::ClampMax(CameraExtensions::GetBounds(*_camera, centre), _innerBounds);
    _keptFree.Extents -= Vector3::One() * 0.001f;  // a band without depth lies on its edge
    Confine(_innerBounds, _outerBounds);
}

Vector3 TransformSpawnBoundsProvider::DrawPosition(BoundsZone zone) const {
    constexpr int drawsInZone = 4, draws = 64;  // in a corner of an arena, five sides of eight lie in view
    constexpr int sides = static_cast<int>(BoundsZone::Center);

    const Vector3 centre = _keptFree.Centre.Flat();
    Vector3 farthest = centre;
    for (int draw = 0; draw < draws; ++draw) {
        if (draw >= drawsInZone) zone = static_cast<BoundsZone>(ToInt(Random::Value() * sides) % sides);
        const Vector3 point = ISpawnBoundsProvider::DrawPosition(zone);
        if (!_keptFree.Contains(point)) return point;
        if (Distance(point, centre) > Distance(farthest, centre)) farthest = point;
    }
    return farthest;
}

ClampedBoundsProvider::ClampedBoundsProvider(const Bounds& maxBound, Ref<Transform> transform, Ref<Camera> camera,
                                             Vector2 innerOffset, Vector2 outerOffset)
    : TransformSpawnBoundsProvider(transform, camera, innerOffset, outerOffset),
      _maxOuterBounds(maxBound),
      _minOuterBounds(SpawnBoundsUtils::Reduce(maxBound, Vector3::FromXZ(innerOffset))) {}

void ClampedBoundsProvider::Confine(Bounds& inner, Bounds& outer) const {
    inner = SpawnBoundsUtils::ClampMax(inner, _minOuterBounds);
    outer = SpawnBoundsUtils::ClampMax(outer, _maxOuterBounds);
}

Vector3 FollowerOriginSpawnBoundsProvider::CentreFor(Vector3 position) const {
    const Vector3 middle = _corridor.Centre;
    switch (_axis) {
        case Axis::None: return position;
        case Axis::X: return {middle.x, middle.y, position.z};
        case Axis::Y: return {position.x, middle.y, middle.z};
    }
    return middle;
}

void FollowerOriginSpawnBoundsProvider::Confine(Bounds& inner, Bounds& outer) const {
    inner.Extents = Min(inner.Extents, _corridor.Extents);
    outer.Extents = Min(outer.Extents, _corridor.Extents);
    outer.Extents.x = inner.Extents.x;
}

}  // namespace Veskar::Systems::GameplaySequencing
