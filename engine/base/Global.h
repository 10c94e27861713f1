#pragma once

// The one place for state of the whole process. `Global<T>()` is made on first use and dropped with the world, the
// youngest first, so that each test starts afresh. Main thread only.

#include <utility>

#include "engine/base/Orvane.h"

namespace Orvane {

namespace Detail {

template <class T>
inline T* g_global = nullptr;

void DropWithTheWorld(void (*drop)());

template <class T>
[[gnu::noinline]] void MakeGlobal() {
    g_global<T> = new T();
    DropWithTheWorld([] { delete std::exchange(g_global<T>, nullptr); });
}

}  // namespace Detail

template <class T>
T& Global() {
    if (!Detail::g_global<T>) [[unlikely]]
        Detail::MakeGlobal<T>();
    return *Detail::g_global<T>;
}

/// Null when nobody has asked for it yet, or it has been dropped: for destructors, and for work that may be skipped.
template <class T>
T* GlobalIfMade() {
    return Detail::g_global<T>;
}

void DropGlobals();

}  // namespace Orvane
