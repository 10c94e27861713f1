#pragma once

#include <string>

#include "engine/assets/Assets.h"
#include "engine/base/Errors.h"

namespace Orvane::Assets {

/// For an asset that the caller cannot do without: throws `FileNotFoundError` where `Load` gives null.
template <class T>
T& Require(std::string_view path) {
    T* asset = Load<T>(path);
    if (!asset) throw FileNotFoundError(std::string(path));
    return *asset;
}

/// The one asset of a class that names its own place.
template <class T>
T& Require() {
    return Require<T>(T::ResourcePath);
}

}  // namespace Orvane::Assets
