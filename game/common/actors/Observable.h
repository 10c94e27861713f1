#pragma once

// How actors announce damage, death, spawning and collection. Observers hear in the order of their subscription, and
// each once, however often it subscribed. An exception ends the round and reaches the caller.

#include <algorithm>
#include <memory>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/ScopeExit.h"

namespace Veskar::Mirel::Game {

template <class T>
struct IObserver {
    virtual ~IObserver() = default;
    virtual void OnNext(const T& value) = 0;
};

/// News of which only the arrival matters.
struct DestroyObserverParams {};
struct SpawnObserverParams {};
struct CollectObserverParams {};

/// Names the observers that a piece of news is meant to pass over.
template <class T>
struct IIgnoreObserverProvider {
    virtual ~IIgnoreObserverProvider() = default;
    virtual const std::vector<const IObserver<T>*>& ObserversToIgnore() const = 0;
};

template <class T>
class Observable;

/// Dropping it changes nothing; disposing twice, or after the observable has gone, is harmless.
template <class T>
class ObserverUnSubscriber {
public:
    ObserverUnSubscriber() = default;
    ObserverUnSubscriber(Observable<T>& observable, const IObserver<T>* observer)
        : _observable(observable), _observer(observer) {}

    void Dispose() {
        if (const Ref observable = std::exchange(_observable, nullptr)) observable->Unsubscribe(_observer);
    }

private:
    Ref<Observable<T>> _observable;
    const IObserver<T>* _observer = nullptr;
};

template <class T>
class Observable : public Referable {
public:
    /// An observer that lives elsewhere, such as a component. The subscription ends with it.
    ObserverUnSubscriber<T> Subscribe(Ref<IObserver<T>> observer) { return Add({observer}); }

    /// An observer that the observable keeps alive. Several observables may share it.
    ObserverUnSubscriber<T> Subscribe(std::shared_ptr<IObserver<T>> observer) {
        return Add({{observer.get(), observer ? Identity::Everlasting() : Identity{}}, observer});
    }

    void Unsubscribe(const IObserver<T>* observer) {
        for (Entry& entry : _observers)
            if (entry.Observer == observer) entry.Observer = nullptr;
    }

    /// One that subscribes meanwhile hears from the next round on; one that leaves is not called any more.
    void Notify(const T& value = {}) {
        ++_rounds;
        const ScopeExit over([this] { --_rounds; });
        for (std::size_t index = 0, count = _observers.size(); index < count; ++index)
            if (IObserver<T>* observer = _observers[index].Observer.Get()) observer->OnNext(value);
    }

private:
    struct Entry {
        Ref<IObserver<T>> Observer;
        std::shared_ptr<IObserver<T>> Owned;
    };

    ObserverUnSubscriber<T> Add(Entry entry) {
        const IObserver<T>* observer = entry.Observer.Get();
        if (_rounds == 0) std::erase_if(_observers, [](const Entry& it) { return !it.Observer; });
        if (std::ranges::none_of(_observers, [&](const Entry& it) { return it.Observer == observer; }))
            _observers.push_back(std::move(entry));
        return {*this, observer};
    }

    std::vector<Entry> _observers;
    int _rounds = 0;
};

}  // namespace Veskar::Mirel::Game
