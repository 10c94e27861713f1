#pragma once

// Rectangles are placed from the root down, each by its parent. Nothing is remembered of why one has its size: to be
// sure of a rectangle, the way down to it is walked again.

#include <functional>

#include "engine/base/Orvane.h"

namespace Orvane {

class Rectangle;

class Layout {
public:
    using Visit = std::function<void(Rectangle&)>;

    /// Places this rectangle and all that lie on the way to it, shown or not.
    static void Settle(Rectangle& rectangle);
    /// Places all that is shown below a settled rectangle, and visits each, that one included.
    static void SettleBelow(Rectangle& rectangle, const Visit& visit = {});

    /// Whether it has another size than at the last call.
    static bool TakeSizeChange(Rectangle& rectangle);

private:
    static void PlaceRoot(Rectangle& root);
    static void PlaceChildren(Rectangle& parent);
};

}  // namespace Orvane
