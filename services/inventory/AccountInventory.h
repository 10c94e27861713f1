#pragma once

#include "engine/reflect/Enums.h"
#include "framework/logging/LogUtils.h"
#include "services/account/IAccount.h"
#include "services/inventory/Inventory.h"

namespace Veskar::Framework::Inventory {

/// Keeps its counts among the account's whole numbers, under "Inv_" and the member's name. It has no copy of them, so
/// it follows when the account's record is replaced. A value that is no member is logged, and counts as 0.
template <class T, class R>
class AccountInventory : public InventoryBase<T, R> {
public:
    explicit AccountInventory(Account::IAccount& account) : _account(account) {
        for (const T type : EnumValues<T>()) _cachedTypeKeys.emplace(type, GetKeyForType(type));
    }

    static std::string GetKeyForType(T type) { return k_inventoryKeyPrefix + EnumName(type); }

    /// Null for a value that is no member.
    const std::string* GetCachedKeyForType(T type) const {
        const auto found = _cachedTypeKeys.find(type);
        return found == _cachedTypeKeys.end() ? nullptr : &found->second;
    }

    int GetQuantity(T type) const override {
        const std::string* key = KeyOrComplain(type);
        return key ? _account.Ints().GetValueOrDefault(*key) : 0;
    }

    int SetQuantity(T type, int quantity, const TransactionInfo<R>& info) override {
        const std::string* key = KeyOrComplain(type);
        return key ? Store(type, *key, quantity, info) : 0;
    }

    int ModifyQuantity(T type, int delta, const TransactionInfo<R>& info) override {
        const std::string* key = KeyOrComplain(type);
        if (!key) return 0;
        return Store(type, *key, ToQuantity(std::int64_t{delta} + _account.Ints().GetValueOrDefault(*key)), info);
    }

protected:
    Account::IAccount& _account;

private:
    static constexpr const char* k_inventoryKeyPrefix = "Inv_";

    const std::string* KeyOrComplain(T type) const {
        const std::string* key = GetCachedKeyForType(type);
        if (!key) Logging::LogUtils::ErrorLog("Couldn't find cached key for " + EnumName(type));
        return key;
    }

    int Store(T type, const std::string& key, int quantity, const TransactionInfo<R>& info) {
        const std::int64_t delta = std::int64_t{quantity} - _account.Ints().GetValueOrDefault(key);
        if (delta == 0) return quantity;

        _account.Ints().Set(key, quantity);
        this->InvokeInventoryTypeChangedEvent(type, quantity, delta, info);
        return quantity;
    }

    std::unordered_map<T, std::string> _cachedTypeKeys;
};

}  // namespace Veskar::Framework::Inventory
