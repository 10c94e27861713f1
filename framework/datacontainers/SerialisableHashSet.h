#pragma once

#include <unordered_set>

#include "engine/json/JsonReader.h"

namespace Veskar::Framework::DataContainers {

/// A set that data gives as a list, bare or as `{"keys": [...]}`. Repeats collapse.
template <class TKey>
class SerialisableHashSet : public std::unordered_set<TKey> {
public:
    struct Stored {
        std::vector<TKey> keys;
        ORVANE_MEMBERS(Stored, (), keys)
        static void Describe(RulesOf<Stored>& rules) { rules.ShortForm(&Stored::keys); }
    };

    using std::unordered_set<TKey>::unordered_set;

    Stored Store() const { return {std::vector<TKey>(this->begin(), this->end())}; }
    void Load(const Stored& stored) { *this = SerialisableHashSet(stored.keys.begin(), stored.keys.end()); }

    template <class Self>
    static void Describe(RulesOf<Self>& rules) {
        rules.Form([](JsonReader& reader, Self& set) { set.Load(reader.ReadAs<Stored>()); });
    }
};

}  // namespace Veskar::Framework::DataContainers
