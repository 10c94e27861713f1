#pragma once

#include "engine/base/Colour.h"

namespace Orvane {

/// How a picture's own colours are changed.
struct Paint {
    Colour Tint{1, 1, 1, 1};   ///< multiplies them
    Colour Flash{1, 1, 1, 0};  ///< then covers them as far as its alpha says; the darkest, such as rims, stay
};

}  // namespace Orvane
