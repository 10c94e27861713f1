#pragma once

// Handlers run inside `Raise`, in the order of subscription, over the list as it stood: one added meanwhile waits for
// the next raise, one removed meanwhile is still called, unless its owner is gone. A handler may unsubscribe, clear
// the event, or destroy its own owner or the event's. An exception ends the raise and reaches the raiser.
//
// A subscription ends with its owner. Raising never allocates; nor does subscribing, once the list has had its size,
// with a member function or a lambda that captures up to three pointers or numbers.

#include <cstring>
#include <functional>
#include <new>
#include <type_traits>
#include <utility>

#include "engine/base/HandlerList.h"

namespace Orvane {

/// A copy of an event is its present handlers, taken as a value. Handlers may leave out all of the arguments.
template <class... Args>
class Event {
public:
    template <std::derived_from<Referable> Owner, class Method, class Class>
    Subscription Subscribe(Owner* owner, Method Class::*method) {
        return _handlers.Add(owner->GetIdentity(), CallOf(owner, method), nullptr);
    }

    template <class Handler>
        requires(!std::is_member_pointer_v<Handler>)
    Subscription Subscribe(const Referable* owner, Handler handler) {
        return Add(owner->GetIdentity(), std::move(handler));
    }

    /// Without an owner: for a handler that needs nothing which could die before the event.
    template <class Handler>
    Subscription Subscribe(Handler handler) {
        return Add(Identity::Everlasting(), std::move(handler));
    }

    /// Takes on the present handlers of `other`, each with its owner.
    void SubscribeAll(const Event& other) { _handlers.AddAll(other._handlers); }

    /// Removes the first subscription of this member function, if there is one.
    template <std::derived_from<Referable> Owner, class Method, class Class>
    void Unsubscribe(Owner* owner, Method Class::*method) {
        Unsubscribe(_handlers.Find(owner->GetIdentity(), CallOf(owner, method)));
    }

    /// The quick way where handlers are counted in thousands. Harmless when the subscription is over.
    void Unsubscribe(Subscription subscription) { _handlers.Remove(subscription); }
    void UnsubscribeAll(const Referable* owner) { _handlers.RemoveAll(owner->GetIdentity()); }
    void Clear() { _handlers.Clear(); }

    template <std::derived_from<Referable> Owner, class Method, class Class>
    bool IsSubscribed(Owner* owner, Method Class::*method) const {
        return _handlers.Find(owner->GetIdentity(), CallOf(owner, method)) != Subscription::None;
    }
    bool IsEmpty() const { return _handlers.IsEmpty(); }
    int Count() const { return _handlers.Count(); }

    void Raise(Args... args) const {
        _handlers.ForEach([&](const Call& call) { reinterpret_cast<Invoker>(call.Invoke)(call, args...); });
    }

private:
    using Call = Detail::HandlerCall;
    using Invoker = void (*)(const Call&, const Args&...);

    template <class Handler>
    static constexpr bool k_fitsInCall =
        sizeof(Handler) <= sizeof(Call::Data) && alignof(Handler) <= alignof(void*) &&
        std::is_trivially_copyable_v<Handler> &&
        (std::is_invocable_v<const Handler&, const Args&...> || std::is_invocable_v<const Handler&>);

    template <class Handler, class... Leading>
    static void CallWithWhatItTakes(const Args&... args, Handler&& handler, Leading... leading) {
        if constexpr (std::is_invocable_v<Handler, Leading..., const Args&...>)
            std::invoke(handler, leading..., args...);
        else
            std::invoke(handler, leading...);
    }

    template <class Handler>
    static Call CallHolding(const Handler& handler) {
        const Invoker invoke = [](const Call& call, const Args&... args) {
            CallWithWhatItTakes(args..., *std::launder(reinterpret_cast<const Handler*>(call.Data)));
        };
        Call call{reinterpret_cast<void (*)()>(invoke)};
        std::memcpy(call.Data, &handler, sizeof handler);
        return call;
    }

    template <class Method, class Class>
    static Call CallOf(std::type_identity_t<Class>* object, Method Class::*method) {
        return CallHolding([object, method](const Args&... args) { CallWithWhatItTakes(args..., method, object); });
    }

    template <class Handler>
    Subscription Add(Identity owner, Handler handler) {
        if constexpr (k_fitsInCall<Handler>) {
            return _handlers.Add(owner, CallHolding(handler), nullptr);
        } else {
            auto box = std::make_shared<Handler>(std::move(handler));
            const Call call =
                CallHolding([boxed = box.get()](const Args&... args) { CallWithWhatItTakes(args..., *boxed); });
            return _handlers.Add(owner, call, std::move(box));
        }
    }

    Detail::HandlerList _handlers;
};

}  // namespace Orvane
