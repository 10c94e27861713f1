#pragma once

// Rotations. Euler angles are degrees, applied about z, then x, then y; a positive angle about y turns forward to the
// right. `a * b` is first `b`, then `a`.

#include "engine/base/Vector.h"

namespace Orvane {

struct Quaternion {
    float x = 0, y = 0, z = 0, w = 1;

    static constexpr Quaternion Identity() { return {}; }
    static Quaternion Euler(float aboutX, float aboutY, float aboutZ);
    static Quaternion Euler(Vector3 angles) { return Euler(angles.x, angles.y, angles.z); }
    /// The identity when the axis has no length.
    static Quaternion AxisAngle(Vector3 axis, float degrees);
    /// Turns the forward axis to `forward`, keeping its own up axis near `up`. The identity for no direction.
    static Quaternion LookRotation(Vector3 forward, Vector3 up = Vector3::Up());
    /// The shortest turn from one direction to another.
    static Quaternion FromTo(Vector3 from, Vector3 to);
    /// The rotation that takes the three axes to these, which have length 1 and stand at right angles.
    static Quaternion FromAxes(Vector3 right, Vector3 up, Vector3 forward);

    /// Each from 0 up to, not including, 360.
    Vector3 EulerAngles() const;
    constexpr Quaternion Inverse() const { return {-x, -y, -z, w}; }
    /// The identity when all four numbers are 0.
    Quaternion Normalised() const;

    constexpr Quaternion operator*(Quaternion first) const {
        return {w * first.x + x * first.w + y * first.z - z * first.y,
                w * first.y + y * first.w + z * first.x - x * first.z,
                w * first.z + z * first.w + x * first.y - y * first.x,
                w * first.w - x * first.x - y * first.y - z * first.z};
    }
    constexpr Quaternion& operator*=(Quaternion first) { return *this = *this * first; }

    constexpr Vector3 operator*(Vector3 vector) const {
        const Vector3 axis{x, y, z};
        const Vector3 twist = Cross(axis, vector) * 2;
        return vector + twist * w + Cross(axis, twist);
    }

    friend constexpr float Dot(Quaternion a, Quaternion b) { return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w; }

    /// The same rotation, to about a sixth of a degree.
    constexpr bool operator==(const Quaternion& other) const {
        const float agreement = Dot(*this, other);
        return agreement > 0.999999f || agreement < -0.999999f;
    }
};

/// Degrees in 0..180; 0 for equal rotations.
float Angle(Quaternion a, Quaternion b);
/// The shorter way round at an even pace; `share` is clamped to 0..1.
Quaternion Slerp(Quaternion from, Quaternion to, float share);
/// The same way as `Slerp`, cheaper, and a little faster in the middle.
Quaternion Lerp(Quaternion from, Quaternion to, float share);
/// Never overshoots.
Quaternion RotateTowards(Quaternion current, Quaternion target, float maxDegrees);

}  // namespace Orvane
