#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/base/Bounds.h"
#include "engine/base/Colour.h"

namespace Orvane {

struct Solid;

/// The triangles of a figure. Seen from outside they run clockwise.
struct Mesh {
    struct Vertex {
        Vector3 Position;
        Vector3 Normal;
        Colour Light;  ///< its alpha says how much of the light's colour it takes on
        Colour Own;
        Colour Shade;  ///< its alpha says how much of the ambient colour it takes on
    };

    /// A corner of the closed hull that, blown up and drawn behind the figure, makes the rim.
    struct HullVertex {
        Vector3 Position;
        Vector3 Outward;  ///< moved by this, the faces that meet here move out by about 1
    };

    std::vector<Vertex> Vertices;
    std::vector<std::uint32_t> Indices;
    std::vector<HullVertex> HullVertices;
    std::vector<std::uint32_t> HullIndices;
    Bounds Box;  ///< without the rim

    static constexpr float PixelsPerMetreInArena = 64;

    /// Round solids look round at that many pixels a metre. Faulty ones are left out.
    static Mesh Of(std::span<const Solid> solids, float scale = 1, float pixelsPerMetre = PixelsPerMetreInArena);
};

}  // namespace Orvane
