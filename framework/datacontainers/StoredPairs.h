#pragma once

// Data gives a dictionary as an object, `{"Fire": 2, "Ice": 0.5}`, or as two lists side by side,
// `{"m_keys": ["Fire", "Ice"], "m_values": [2, 0.5]}`. The lists also serve keys that cannot be a member's name.

#include <optional>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/reflect/TypeRules.h"

namespace Veskar::Framework::DataContainers {

template <class TKey, class TStored>
struct StoredPairs {
    std::optional<std::vector<TKey>> m_keys;
    std::optional<std::vector<TStored>> m_values;
    ORVANE_MEMBERS(StoredPairs, (), m_keys, m_values)
};

// These two spare every record that holds a dictionary the reader's header.
namespace Detail {
bool IsAtStoredPairs(const JsonReader& reader);
void ReadValue(JsonReader& reader, const TypeInfo& type, void* value);
}  // namespace Detail

/// Reads either form. What is made of the two lists is up to the dictionary's `Load`.
template <class Dictionary>
void ReadDictionary(JsonReader& reader, Dictionary& dictionary) {
    using Map = OrderedMap<typename Dictionary::key_type, typename Dictionary::mapped_type>;
    if (!Detail::IsAtStoredPairs(reader))
        return Detail::ReadValue(reader, TypeOf<Map>(), static_cast<Map*>(&dictionary));

    typename Dictionary::Stored stored;
    Detail::ReadValue(reader, TypeOf<decltype(stored)>(), &stored);
    dictionary.Load(std::move(stored));
}

}  // namespace Veskar::Framework::DataContainers
