#pragma once

#include "framework/datacontainers/StoredPairs.h"

namespace Veskar {

/// The base of a record that stands around each value in the stored list.
template <class TValue>
struct SerializableDictionaryStorage {
    TValue data{};
    ORVANE_MEMBERS(SerializableDictionaryStorage, (), data)
};

/// The dictionary of authored tables. It forgives lists that do not fit, as `SerialisableDictionary` does not.
template <class TKey, class TValue, class TValueStorage = TValue>
class SerializableDictionary : public OrderedMap<TKey, TValue> {
public:
    using Stored = Framework::DataContainers::StoredPairs<TKey, TValueStorage>;

    using OrderedMap<TKey, TValue>::OrderedMap;
    explicit SerializableDictionary(OrderedMap<TKey, TValue> source) : OrderedMap<TKey, TValue>(std::move(source)) {}

    /// Takes the pairs of any map in place of its own.
    void CopyFrom(const auto& dict) {
        SerializableDictionary copy;
        for (const auto& [key, value] : dict) copy.insert_or_assign(key, value);
        *this = std::move(copy);
    }

    Stored Store() const {
        Stored stored{this->Keys(), std::vector<TValueStorage>()};
        for (const auto& [key, value] : *this) stored.m_values->push_back(Wrap(value));
        return stored;
    }

    /// Changes nothing unless both lists are there and of one length. A repeated key keeps its last value.
    void Load(Stored stored) {
        auto& [keys, values] = stored;
        if (!keys || !values || keys->size() != values->size()) return;

        this->clear();
        for (std::size_t index = 0; index != keys->size(); ++index)
            this->insert_or_assign((*keys)[index], Unwrap(std::move((*values)[index])));
    }

    template <class Self>
    static void Describe(RulesOf<Self>& rules) {
        rules.Form(Framework::DataContainers::ReadDictionary<Self>);
    }

private:
    static constexpr bool k_storesBareValues = std::is_same_v<TValue, TValueStorage>;

    static TValueStorage Wrap(const TValue& value) {
        if constexpr (k_storesBareValues) {
            return value;
        } else {
            TValueStorage storage;
            storage.data = value;
            return storage;
        }
    }

    static TValue Unwrap(TValueStorage storage) {
        if constexpr (k_storesBareValues) {
            return storage;
        } else {
            return std::move(storage.data);
        }
    }
};

}  // namespace Veskar
