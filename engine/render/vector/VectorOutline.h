#pragma once

#include <string>
#include <vector>

#include "engine/base/Vector.h"

namespace Orvane {

struct VectorShape;

/// The outline of a shape as straight pieces, in units of its sheet.
struct VectorOutline {
    struct Contour {
        std::vector<Vector2> Points;
        bool IsClosed = true;
    };

    std::vector<Contour> Contours;
    std::string Fault;  ///< when set, there are no contours

    /// Curves get enough pieces to look round at `scale` pixels a unit.
    static VectorOutline Of(const VectorShape& shape, float scale);
};

}  // namespace Orvane
