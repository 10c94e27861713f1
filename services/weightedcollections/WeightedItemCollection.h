#pragma once

// A list from which one item is drawn, each as often as its share of the total weight. In settings and assets alike:
//
//     {"m_items": [{"Item": "Helmet", "Weight": 3}, {"Item": "Boots", "Weight": 1}]}
//
// It is ready for draws when it has been read. After changing a weight, call `Validate`.

#include <algorithm>
#include <climits>
#include <vector>

#include "engine/base/Random.h"
#include "engine/reflect/TypeOf.h"

namespace Veskar::Framework::WeightedCollections {

/// `T` is whatever a member may be: a value, an asset's pointer, or an owner of any class that fits.
template <class T>
struct BaseWeightedItem {
    T Item = T();
    int Weight = 0;            // 0 never wins, unless all are 0: then the first does
    int CumulativeWeight = 0;  // of this entry and all before it, as the collection last counted
    ORVANE_MEMBERS(BaseWeightedItem, (), Item, Weight, CumulativeWeight)

    static void Describe(RulesOf<BaseWeightedItem>& rules) {
        rules.Member(&BaseWeightedItem::CumulativeWeight).NotInJson();
    }
};

/// `T` is a `BaseWeightedItem<U>`, or derives from one.
template <class T, class U = decltype(T::Item)>
class WeightedItemCollection {
public:
    const std::vector<T>& Items() const { return _items; }
    std::vector<T>& Items() { return _items; }
    int CumulativeWeight() const { return _cumulativeWeight; }

    void AddItem(T newItem) {
        Count(newItem);
        _items.push_back(std::move(newItem));
    }

    void Validate() {
        _cumulativeWeight = 0;
        for (T& entry : _items) Count(entry);
    }

    /// The item in whose share of the total `value` lies; beyond the total, the last that has a share.
    /// Null only for an empty list.
    const U* TryGetItem(int value) const {
        if (_items.empty()) return nullptr;
        const long long within = std::min<long long>(value, _cumulativeWeight - 1LL);
        auto entry = _items.begin();
        while (within >= entry->CumulativeWeight && entry + 1 != _items.end()) ++entry;
        return &entry->Item;
    }

    const U* TryGetRandomItem() const { return TryGetItem(Random::Range(0, std::max(_cumulativeWeight, 0))); }

    static void Describe(RulesOf<WeightedItemCollection>& rules) {
        rules.Member(&WeightedItemCollection::_items).Named("m_items");
        rules.Member(&WeightedItemCollection::_cumulativeWeight).NotInJson();
        rules.AfterRead(&WeightedItemCollection::Validate);
    }

private:
    void Count(T& entry) {
        _cumulativeWeight =
            static_cast<int>(std::clamp<long long>(0LL + _cumulativeWeight + entry.Weight, INT_MIN, INT_MAX));
        entry.CumulativeWeight = _cumulativeWeight;
    }

    std::vector<T> _items;
    int _cumulativeWeight = 0;
    ORVANE_MEMBERS(WeightedItemCollection, (), _items, _cumulativeWeight)
};

}  // namespace Veskar::Framework::WeightedCollections
