#pragma once

#include "engine/base/Bounds.h"
#include "engine/base/Quaternion.h"
#include "engine/render/Image.h"

namespace Orvane {

struct Lighting;
struct Mesh;

/// A mesh in parallel view from one side, drawn without the graphics driver. Sprites of figures are made this way.
class Portrait {
public:
    /// The mesh is turned by `heading` about the up axis, and seen looking north and `pitch` degrees down.
    /// `roll` then turns it anticlockwise before the eye.
    Portrait(const Mesh& mesh, float heading, float pitch, float roll = 0);

    /// What it covers with its rim, in metres from its origin.
    Rect Frame() const;

    /// The frame with smooth edges, on a clear ground.
    Image Draw(Vector2Int pixels, const Lighting& lighting) const;

private:
    const Mesh& _mesh;
    Quaternion _toEye;
    Quaternion _toWorld;
};

}  // namespace Orvane
