#pragma once

// A view of another inventory that lets a counter catch up with a reward. The real inventory, which is the saved one,
// has the whole amount at once; the view holds it back, and shows it portion by portion:
//
//     const auto reward = shown.CreateDeferredTransaction("Chest", Currency::Gold, 100, info);
//     reward->Deduct(10);  // as each coin lands

#include <cstdlib>
#include <memory>
#include <vector>

#include "engine/base/Errors.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/ScopeExit.h"
#include "services/inventory/Inventory.h"

namespace Veskar::Framework::Inventory {

template <class T, class R>
class DeferredInventory : public InventoryBase<T, R>, public Referable {
public:
    /// An amount that is held back. It may outlive its inventory.
    class DeferredTransaction : public std::enable_shared_from_this<DeferredTransaction> {
    public:
        DeferredTransaction(std::string name, T type, int value, DeferredInventory& inventory,
                            std::shared_ptr<const TransactionInfo<R>> info, bool autoRemove = true)
            : Name(std::move(name)),
              Type(type),
              AutoRemove(autoRemove),
              _value(value),
              _info(std::move(info)),
              _deferredInventory(&inventory) {}

        std::string Name;
        const T Type;
        const bool AutoRemove;  // once nothing is left

        /// What is still held back; negative for a decrease.
        int Value() const { return _value; }
        const TransactionInfo<R>& Info() const { return *_info; }

        /// Releases that much, whatever its sign, or what is left. True when nothing is left.
        bool Deduct(int amount) {
            const auto keptAlive = this->weak_from_this().lock();  // the inventory may be its last owner
            if (amount != 0) {
                const std::int64_t most = std::abs(std::int64_t{amount});
                const int released = ToQuantity(std::clamp<std::int64_t>(_value, -most, most));
                _value -= released;
                if (_deferredInventory) _deferredInventory->OnDeferredTransactionChanged(*this, released);
            }
            if (_value == 0 && AutoRemove && _deferredInventory) _deferredInventory->RemoveDeferredTransaction(*this);
            return _value == 0;
        }

        bool DeductAll() { return Deduct(_value); }
        void MergeIn(const DeferredTransaction& other) { _value = ToQuantity(std::int64_t{_value} + other._value); }

    private:
        int _value;
        std::shared_ptr<const TransactionInfo<R>> _info;
        Ref<DeferredInventory> _deferredInventory;
    };

    using Transaction = std::shared_ptr<DeferredTransaction>;

    explicit DeferredInventory(IInventory<T, R>& realInventory) : _realInventory(realInventory) {
        realInventory.AddDelegate(this, &DeferredInventory::OnRealInventoryChanged);
    }

    int GetQuantity(T type) const override {
        std::int64_t quantity = _realInventory.GetQuantity(type);
        for (const Transaction& transaction : TransactionsOf(type)) quantity -= transaction->Value();
        return ToQuantity(quantity);
    }

    /// Neither is possible in a view.
    int SetQuantity(T, int, const TransactionInfo<R>&) override { throw NotImplementedError(); }
    int ModifyQuantity(T, int, const TransactionInfo<R>&) override { throw NotImplementedError(); }

    /// The view tells nothing of it. Without `addToReal` the amount has been credited already; with `merge` it joins
    /// the member's first transaction of that name, which is then the one that comes back.
    template <std::derived_from<TransactionInfo<R>> Info = TransactionInfo<R>>
    Transaction CreateDeferredTransaction(const std::string& name, T type, int amount, const Info& info,
                                          bool addToReal = true, bool merge = true) {
        if (addToReal) {
            const ScopeExit resume([this, before = std::exchange(_suspendEvents, true)] { _suspendEvents = before; });
            _realInventory.ModifyQuantity(type, amount, info);
        }

        const auto made =
            std::make_shared<DeferredTransaction>(name, type, amount, *this, std::make_shared<Info>(info));
        if (const Transaction earlier = merge ? TryGetDeferredTransaction(name, type) : nullptr) {
            earlier->MergeIn(*made);
            return earlier;
        }
        _deferredTransactions[type].push_back(made);
        return made;
    }

    /// The member's first of that name, or null.
    Transaction TryGetDeferredTransaction(std::string_view name, T type) const {
        for (const Transaction& transaction : TransactionsOf(type)) {
            if (transaction->Name == name) return transaction;
        }
        return nullptr;
    }

    std::vector<Transaction> GetDeferredTransactionsWithName(std::string_view name) const {
        std::vector<Transaction> named;
        for (const auto& [type, transactions] : _deferredTransactions) {
            for (const Transaction& transaction : transactions) {
                if (transaction->Name == name) named.push_back(transaction);
            }
        }
        return named;
    }

    bool HasDeferredTransaction(const DeferredTransaction& transaction) const {
        return std::ranges::count(TransactionsOf(transaction.Type), &transaction, &Transaction::get) != 0;
    }

    /// Releases in one step what it still holds back.
    void RemoveDeferredTransaction(const DeferredTransaction& transaction) {
        if (!HasDeferredTransaction(transaction)) return;

        const auto removed = transaction.shared_from_this();
        const std::int64_t before = GetQuantity(removed->Type);
        std::vector<Transaction>& transactions = _deferredTransactions[removed->Type];
        std::erase(transactions, removed);
        if (transactions.empty()) _deferredTransactions.erase(removed->Type);

        const int after = GetQuantity(removed->Type);
        if (after != before)
            this->InvokeInventoryTypeChangedEvent(removed->Type, after, after - before, removed->Info());
    }

    void RemoveAllDeferredTransactionsWithName(std::string_view name) {
        for (const Transaction& named : GetDeferredTransactionsWithName(name)) RemoveDeferredTransaction(*named);
    }

private:
    const std::vector<Transaction>& TransactionsOf(T type) const {
        static const std::vector<Transaction> none;
        const std::vector<Transaction>* transactions = _deferredTransactions.Find(type);
        return transactions ? *transactions : none;
    }

    void OnRealInventoryChanged(T type, std::int64_t, std::int64_t delta, const TransactionInfo<R>& info) {
        if (!_suspendEvents) this->InvokeInventoryTypeChangedEvent(type, GetQuantity(type), delta, info);
    }

    void OnDeferredTransactionChanged(const DeferredTransaction& transaction, int delta) {
        if (!HasDeferredTransaction(transaction)) return;
        this->InvokeInventoryTypeChangedEvent(transaction.Type, GetQuantity(transaction.Type), delta,
                                              transaction.Info());
    }

    IInventory<T, R>& _realInventory;
    OrderedMap<T, std::vector<Transaction>> _deferredTransactions;
    bool _suspendEvents = false;
};

}  // namespace Veskar::Framework::Inventory
