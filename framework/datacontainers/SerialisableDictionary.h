#pragma once

#include "engine/base/Format.h"
#include "framework/datacontainers/StoredPairs.h"

namespace Veskar::Framework::DataContainers {

/// A dictionary for data that refuses lists that do not fit, where `SerializableDictionary` forgives them.
template <class TKey, class TValue>
class SerialisableDictionary : public OrderedMap<TKey, TValue> {
public:
    using Stored = StoredPairs<TKey, TValue>;

    using OrderedMap<TKey, TValue>::OrderedMap;

    Stored Store() const { return {this->Keys(), this->Values()}; }

    /// Throws `Error` for lists of different lengths, and is empty then. Throws `ArgumentError` at a repeated key, and
    /// keeps the pairs before it.
    void Load(Stored stored) {
        auto keys = std::move(stored.m_keys).value_or(std::vector<TKey>());
        auto values = std::move(stored.m_values).value_or(std::vector<TValue>());
        this->clear();
        if (keys.size() != values.size()) {
            throw Error(
                Format("there are {0} keys and {1} values after deserialization. Make sure that both key and value "
                       "types are serializable.",
                       keys.size(), values.size()));
        }

        for (std::size_t index = 0; index != keys.size(); ++index) {
            if (!this->emplace(keys[index], std::move(values[index])).second)
                throw ArgumentError("key", Format("The key at index {0} is there already.", index));
        }
    }

    template <class Self>
    static void Describe(RulesOf<Self>& rules) {
        rules.Form(ReadDictionary<Self>);
    }
};

}  // namespace Veskar::Framework::DataContainers
