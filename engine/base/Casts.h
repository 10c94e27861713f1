#pragma once

#include <memory>
#include <typeinfo>

#include "engine/base/Orvane.h"

namespace Orvane {

/// The thing as a `T` when it is one or derives from it, else null. Not for the hot path: decide once, on building.
template <class T, class From>
auto* As(From* thing) {
    return dynamic_cast<std::conditional_t<std::is_const_v<From>, const T, T>*>(thing);
}
template <class T, class From>
auto* As(const std::unique_ptr<From>& thing) {
    return As<T>(thing.get());
}
template <class T, class From>
auto* As(const std::shared_ptr<From>& thing) {
    return As<T>(thing.get());
}

/// Whether the pointer leads to a `T` itself, not to something derived from it.
template <class T, class Pointer>
bool IsExactly(const Pointer& pointer) {
    if (!pointer) return false;
    const auto& thing = *pointer;
    return typeid(thing) == typeid(T);
}

}  // namespace Orvane
