#pragma once

// Enemies appear in a band just outside the picture, between an inner and an outer view box. A provider works both out
// in each update; they are zero before the first, and stay as they are once its transform or camera is gone.

#include "engine/base/Bounds.h"
#include "engine/base/Ref.h"
#include "engine/scene/Transform.h"
#include "game/common/actors/Updateable.h"
#include "game/common/view/Axis.h"

namespace Orvane {
class Camera;
}

namespace Veskar::Systems::GameplaySequencing {

/// Top is +z, right is +x.
enum class BoundsZone { Top, TopRight, TopLeft, Left, Right, Bottom, BottomLeft, BottomRight, Center };
ORVANE_ENUM(BoundsZone, Top, TopRight, TopLeft, Left, Right, Bottom, BottomLeft, BottomRight, Center)

struct SpawnBoundsUtils {
    /// A random point on the ground in that part of the band. `Center` is none: it throws.
    static Vector3 GetPositionFromZone(BoundsZone zone, const Bounds& innerBounds, const Bounds& outerBounds);
    /// The overlap of the two; its extents are negative on an axis where they lie apart.
    static Bounds ClampMax(const Bounds& bounds, const Bounds& maxBounds);
    /// Makes the size smaller by `amount`.
    static Bounds Reduce(const Bounds& bounds, Vector3 amount) { return {bounds.Centre, bounds.Extents - amount / 2}; }
};

struct ISpawnBoundsProvider : Mirel::Game::IUpdateable {
    virtual const Bounds& InnerBounds() const = 0;
    virtual const Bounds& OuterBounds() const = 0;
    /// Where the next enemy from that side appears.
    virtual Vector3 DrawPosition(BoundsZone zone) const {
        return SpawnBoundsUtils::GetPositionFromZone(zone, InnerBounds(), OuterBounds());
    }
};

/// The band lies around the transform, wherever that goes.
class TransformSpawnBoundsProvider : public ISpawnBoundsProvider {
public:
    TransformSpawnBoundsProvider(Ref<Transform> transform, Ref<Camera> camera, Vector2 innerOffset, Vector2 outerOffset)
        : _transform(transform), _camera(camera), _innerOffset(innerOffset), _outerOffset(outerOffset) {}

    const Bounds& InnerBounds() const final { return _innerBounds; }
    const Bounds& OuterBounds() const final { return _outerBounds; }
    /// Near a wall and beside a corridor the band runs through the picture. A point there is drawn again, in the end
    /// from any side; if all lie in view, the farthest is taken. A band whose offsets put it in view stays there.
    Vector3 DrawPosition(BoundsZone zone) const final;
    void OnUpdate(float deltaTime) final;

protected:
    virtual Vector3 CentreFor(Vector3 position) const { return position; }
    virtual void Confine(Bounds& /*inner*/, Bounds& /*outer*/) const {}

private:
    Ref<Transform> _transform;
    Ref<Camera> _camera;
    Vector2 _innerOffset;
    Vector2 _outerOffset;
    Bounds _keptFree;  // what is in view, as far as the offsets leave it free
    Bounds _innerBounds;
    Bounds _outerBounds;
};

/// The band never leaves `maxBound`, and a strip of it remains along the walls.
class ClampedBoundsProvider final : public TransformSpawnBoundsProvider {
public:
    ClampedBoundsProvider(const Bounds& maxBound, Ref<Transform> transform, Ref<Camera> camera, Vector2 innerOffset,
                          Vector2 outerOffset);

private:
    void Confine(Bounds& inner, Bounds& outer) const override;

    Bounds _maxOuterBounds;
    Bounds _minOuterBounds;
};

/// For a corridor. The band stays in its middle on the locked axis, and slides with the transform along the other. Both
/// boxes are equally wide and no wider than the corridor, however the screen is turned, so that enemies come from ahead
/// and behind.
class FollowerOriginSpawnBoundsProvider final : public TransformSpawnBoundsProvider {
public:
    FollowerOriginSpawnBoundsProvider(const Bounds& corridor, Ref<Transform> transform, Ref<Camera> camera,
                                      Mirel::Game::Axis axis, Vector2 innerOffset, Vector2 outerOffset)
        : TransformSpawnBoundsProvider(transform, camera, innerOffset, outerOffset), _corridor(corridor), _axis(axis) {}

private:
    Vector3 CentreFor(Vector3 position) const override;
    void Confine(Bounds& inner, Bounds& outer) const override;

    Bounds _corridor;
    Mirel::Game::Axis _axis;
};

}  // namespace Veskar::Systems::GameplaySequencing

namespace Veskar::Mirel::Game {
using Veskar::Systems::GameplaySequencing::BoundsZone;
using Veskar::Systems::GameplaySequencing::ClampedBoundsProvider;
using Veskar::Systems::GameplaySequencing::FollowerOriginSpawnBoundsProvider;
using Veskar::Systems::GameplaySequencing::ISpawnBoundsProvider;
using Veskar::Systems::GameplaySequencing::SpawnBoundsUtils;
using Veskar::Systems::GameplaySequencing::TransformSpawnBoundsProvider;
}  // namespace Veskar::Mirel::Game
