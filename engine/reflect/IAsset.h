#pragma once

#include "engine/base/Orvane.h"

namespace Orvane {

/// An asset of any kind, for the packages below `assets`. `As<T>` tells which kind it is.
struct IAsset {
    virtual ~IAsset() = default;
};

}  // namespace Orvane
