#pragma once

// A registry: the live objects of one kind, in the order they came, each once. It is an asset, so that anybody finds it
// by path and it outlives scenes. Adding and removing take the same time among ten as among ten thousand.

#include <cstdint>
#include <span>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/base/Event.h"

namespace Veskar::Mirel::Game {

struct IContainer {
    virtual ~IContainer() = default;
    /// Raises nothing.
    virtual void Clear() = 0;
};

template <class T>
class ContainerData : public Asset, public IContainer {
public:
    /// Both raise their event even when the item was, or was not, there already.
    void Add(Ref<T> item) {
        item = Plain(item);
        if (item && !Contains(item)) {
            if (_container.size() == _container.capacity() && _gaps * 2 >= _container.size()) CloseGaps();
            const std::uint32_t slot = item.GetIdentity().Slot;
            if (slot >= _placeBySlot.size()) _placeBySlot.resize(2 * slot);
            _placeBySlot[slot] = static_cast<std::uint32_t>(_container.size());
            _container.push_back(item);
        }
        OnAdded.Raise(item.Get());
    }

    void Add(std::span<const Ref<T>> items) {
        for (const Ref<T>& item : items) Add(item);
    }

    virtual void Remove(Ref<T> item) {
        if (Contains(item)) {
            _container[_placeBySlot[Plain(item).GetIdentity().Slot]] = nullptr;
            ++_gaps;
        }
        OnRemoved.Raise(item.Get());
    }

    void Clear() override {
        _container.clear();
        _placeBySlot = std::vector<std::uint32_t>();  // as long as the fullest moment had things of any kind
        _gaps = 0;
    }

    bool Contains(Ref<T> item) const {
        item = Plain(item);
        const std::uint32_t slot = item.GetIdentity().Slot;
        return item && slot < _placeBySlot.size() && _placeBySlot[slot] < _container.size() &&
               _container[_placeBySlot[slot]] == item;
    }

    /// All that still exist, at the cost of a walk over them. Good until the next change: whoever may cause one while
    /// walking takes a copy.
    const std::vector<Ref<T>>& Find() {
        CloseGaps();
        return _container;
    }
    int Count() { return static_cast<int>(Find().size()); }

    /// With null for an item that is gone.
    Event<T*> OnAdded;
    Event<T*> OnRemoved;

private:
    /// A handle that ends with one life of a pooled thing stands for the thing itself.
    static Ref<T> Plain(const Ref<T>& item) {
        if constexpr (std::derived_from<T, Referable>) return item.Get();
        return item;
    }

    void CloseGaps() {
        _gaps = 0;
        if (std::erase(_container, nullptr) == 0) return;
        for (std::uint32_t place = 0; place < _container.size(); ++place)
            _placeBySlot[_container[place].GetIdentity().Slot] = place;
    }

    std::vector<Ref<T>> _container;  // none where an item has left
    std::vector<std::uint32_t> _placeBySlot;
    std::size_t _gaps = 0;
};

}  // namespace Veskar::Mirel::Game
