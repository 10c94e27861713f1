#pragma once

#include "engine/base/Bounds.h"
#include "engine/base/Matrix.h"

namespace Orvane {

/// What a camera sees at one moment. Whoever asks about many points takes one view and asks that.
struct View {
    Vector3 Position;
    Vector3 Right = Vector3::Right();
    Vector3 Up = Vector3::Up();
    Vector3 Forward = Vector3::Forward();
    bool Orthographic = true;
    Vector2 HalfSize{1, 1};  ///< metres from the middle to the edges; in perspective, one metre from the eye
    float NearPlane = 0.3f;
    float FarPlane = 1000;
    Vector2 Pixels{1, 1};

    float DepthOf(Vector3 point) const { return Dot(point - Position, Forward); }
    /// x and y run from 0 to 1 across the picture, from its bottom left; z is the depth in metres.
    Vector3 ToViewport(Vector3 point) const;
    Vector3 FromViewport(Vector3 point) const;
    float PixelsPerMetre(Vector3 at) const;

    /// Whether the box lies inside or across all six planes that bound the view.
    bool Sees(const Bounds& box) const;

    Matrix4 ToClip() const;
};

}  // namespace Orvane
