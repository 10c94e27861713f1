#pragma once

#include <memory>

#include "engine/base/Global.h"

namespace Veskar::Framework::Singleton {

/// The one `T` of this world, made on first use. Main thread only.
template <class T>
class StandardSingleton {
public:
    static T& GetInstance() {
        if (T* instance = PeekInstance()) return *instance;
        // Made ahead of its holder, so that whatever its constructor asks for outlives it.
        auto instance = std::make_unique<T>();
        return *(Global<Holder>().Instance = std::move(instance));
    }

    /// Null when there is none yet.
    static T* PeekInstance() {
        const Holder* holder = GlobalIfMade<Holder>();
        return holder ? holder->Instance.get() : nullptr;
    }

    /// The next `GetInstance` makes a new one.
    static void DestroySingleton() {
        if (Holder* holder = GlobalIfMade<Holder>()) holder->Instance.reset();
    }

private:
    struct Holder {
        std::unique_ptr<T> Instance;
    };
};

}  // namespace Veskar::Framework::Singleton
