#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Vector.h"

namespace Orvane {

struct Solid;

/// The skin of one solid, standing upright at the origin, as triangles that run clockwise seen from outside.
struct Surface {
    struct Point {
        Vector3 Position;
        Vector3 Normal;
    };

    std::vector<Point> Points;
    std::vector<std::uint32_t> Indices;

    /// Round things get as many faces as they need to look round when a metre of the solid takes that many pixels.
    static Surface Of(const Solid& solid, float pixelsPerMetre);
};

}  // namespace Orvane
