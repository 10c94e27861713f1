#pragma once

// Handles to things that may die. A `Ref` reads as none once its thing is gone, and for good, even when the memory is
// used again; testing one costs a load and a comparison. Refs belong to the main thread.

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <functional>

#include "engine/base/Prefetch.h"

namespace Orvane {

namespace Detail {
/// The present generation of every slot. Slot 0 is nobody's and stays at generation 1.
extern std::uint32_t* g_generations;
}  // namespace Detail

/// One life of one thing.
struct Identity {
    std::uint32_t Slot = 0;
    std::uint32_t Generation = 0;

    static constexpr Identity Everlasting() { return {0, 1}; }
    bool IsAlive() const { return Detail::g_generations[Slot] == Generation; }
    bool operator==(const Identity&) const = default;
};

/// The base of whatever is held by `Ref` or owns subscriptions. A copy is another thing, with a life of its own.
class Referable {
public:
    Referable() = default;
    Referable(const Referable&) {}
    Referable& operator=(const Referable&) { return *this; }
    ~Referable() {
        if (_identity.Slot != 0) EndLife();
    }

    Identity GetIdentity() const {
        if (_identity.Slot == 0) BeginLife();
        return _identity;
    }

    /// Ends every Ref and subscription made so far. Those made later belong to a new life.
    void EndLife();

private:
    void BeginLife() const;

    mutable Identity _identity;
};

template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}

    /// `T` may be an interface of the thing.
    template <std::derived_from<Referable> Thing>
        requires std::convertible_to<Thing*, T*>
    Ref(Thing* thing) : _thing(thing), _identity(thing ? thing->GetIdentity() : Identity{}) {}

    template <std::derived_from<Referable> Thing>
        requires std::convertible_to<Thing*, T*>
    Ref(Thing& thing) : Ref(&thing) {}

    template <class Derived>
        requires std::convertible_to<Derived*, T*>
    Ref(const Ref<Derived>& other) : _thing(other.Get()), _identity(other.GetIdentity()) {}

    /// For a part of something, or an interface of it, that lives as long as `identity`.
    Ref(T* thing, Identity identity) : _thing(thing), _identity(identity) {}

    T* Get() const { return _identity.IsAlive() ? _thing : nullptr; }
    explicit operator bool() const { return _identity.IsAlive(); }

    /// Throws when the thing is gone, which ends the running callback and nothing else.
    T& operator*() const;
    T* operator->() const { return &**this; }

    Identity GetIdentity() const { return _identity; }

    /// Asks early for what `Get` will read, and for the first lines of the thing, be it still there or not.
    template <std::size_t Lines = 1>
    void Prefetch() const {
        Orvane::Prefetch(&Detail::g_generations[_identity.Slot]);
        Orvane::Prefetch<Lines>(_thing);
    }

    /// Equal when they mean the same thing, also after its end.
    bool operator==(const Ref& other) const { return _identity == other._identity; }
    bool operator==(const T* thing) const { return Get() == thing; }
    bool operator==(std::nullptr_t) const { return !*this; }

private:
    T* _thing = nullptr;
    Identity _identity;
};

template <class T>
Ref(T*) -> Ref<T>;
template <std::derived_from<Referable> T>
Ref(T&) -> Ref<T>;

[[noreturn]] void ThrowMissingReference();

template <class T>
T& Ref<T>::operator*() const {
    if (!*this) [[unlikely]]
        ThrowMissingReference();
    return *_thing;
}

/// A Ref from a bare interface. None when the thing behind it is not `Referable`.
template <class Interface>
Ref<Interface> RefToInterface(Interface* thing) {
    const auto* referable = dynamic_cast<const Referable*>(thing);
    return referable ? Ref<Interface>(thing, referable->GetIdentity()) : Ref<Interface>();
}

}  // namespace Orvane

template <class T>
struct std::hash<Orvane::Ref<T>> {
    std::size_t operator()(const Orvane::Ref<T>& ref) const noexcept {
        const Orvane::Identity identity = ref.GetIdentity();
        return std::size_t{identity.Generation} << 32 | identity.Slot;
    }
};
