#pragma once

// An inventory counts how much the player holds of each member of the enum `T`. Every change carries a record of why
// it happened, with a reason of the type `R`. It is stored first and then told, within the call: to the listeners of
// all members, then to those of its own. Nothing but `TrySpendQuantity` keeps a quantity from going below zero.

#include <algorithm>
#include <climits>
#include <string>
#include <unordered_map>

#include "engine/base/Event.h"

namespace Veskar::Framework::Inventory {

/// Sums stop at the limits of 32 bits.
constexpr int ToQuantity(std::int64_t sum) {
    return static_cast<int>(std::clamp<std::int64_t>(sum, INT_MIN, INT_MAX));
}

/// Passed on to the listeners as it is, so a caller may derive a richer one.
template <class R>
struct TransactionInfo {
    TransactionInfo(R reason, std::string itemID = "", int quantity = 1)
        : CurrencyChangeReason(reason), PurchasedItem(std::move(itemID)), PurchasedItemQuantity(quantity) {}
    virtual ~TransactionInfo() = default;

    R CurrencyChangeReason;
    std::string PurchasedItem;
    int PurchasedItemQuantity;
};

template <class T, class R>
class IInventory {
public:
    /// The member, its new quantity, the change, and why.
    using InventoryTypeChangedEvent = Event<T, std::int64_t, std::int64_t, const TransactionInfo<R>&>;

    virtual ~IInventory() = default;

    /// Each takes what `Event::Subscribe` or `Unsubscribe` takes, after the member where only one is meant:
    /// `AddDelegate(Currency::Gold, this, &GoldCounter::OnChanged)`.
    Subscription AddDelegate(auto... listener) { return AllChanges().Subscribe(std::move(listener)...); }
    void RemoveDelegate(auto... listener) { AllChanges().Unsubscribe(listener...); }
    Subscription AddDelegate(T type, auto... listener) { return ChangesOf(type).Subscribe(std::move(listener)...); }
    void RemoveDelegate(T type, auto... listener) { ChangesOf(type).Unsubscribe(listener...); }

    virtual int GetQuantity(T type) const = 0;
    /// Both give the quantity after the call, and tell nobody when it is the one before.
    virtual int SetQuantity(T type, int quantity, const TransactionInfo<R>& info) = 0;
    virtual int ModifyQuantity(T type, int delta, const TransactionInfo<R>& info) = 0;

protected:
    virtual InventoryTypeChangedEvent& AllChanges() = 0;
    virtual InventoryTypeChangedEvent& ChangesOf(T type) = 0;
};

template <class T, class R>
class InventoryBase : public IInventory<T, R> {
public:
    /// False, and nothing changes, when less is held.
    [[nodiscard]] bool TrySpendQuantity(T type, int quantity, const TransactionInfo<R>& info) {
        if (this->GetQuantity(type) < quantity) return false;
        this->ModifyQuantity(type, ToQuantity(-std::int64_t{quantity}), info);
        return true;
    }

protected:
    void InvokeInventoryTypeChangedEvent(T type, std::int64_t quantity, std::int64_t delta,
                                         const TransactionInfo<R>& info) {
        _inventoryChangedEvent.Raise(type, quantity, delta, info);
        ChangesOf(type).Raise(type, quantity, delta, info);
    }

private:
    using ChangeEvent = typename IInventory<T, R>::InventoryTypeChangedEvent;

    ChangeEvent& AllChanges() final { return _inventoryChangedEvent; }
    ChangeEvent& ChangesOf(T type) final { return _inventoryTypeChangedEvents[type]; }

    ChangeEvent _inventoryChangedEvent;
    std::unordered_map<T, ChangeEvent> _inventoryTypeChangedEvents;
};

}  // namespace Veskar::Framework::Inventory
