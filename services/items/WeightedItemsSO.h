#pragma once

#include "engine/assets/Asset.h"
#include "services/items/Items.h"
#include "services/weightedcollections/WeightedItemCollection.h"

namespace Veskar::Framework::Items {

/// Its item names its class by "$type", so one list can mix kinds.
using WeightedItem = WeightedCollections::BaseWeightedItem<std::shared_ptr<ItemBase>>;

/// An authored list of items to draw from.
class WeightedItemsSO : public Asset {
public:
    using Collection = WeightedCollections::WeightedItemCollection<WeightedItem>;

    const Collection& WeightedItemCollection() const { return _weightedItemCollection; }

private:
    Collection _weightedItemCollection;
    ORVANE_MEMBERS(WeightedItemsSO, (Asset), _weightedItemCollection)
};

}  // namespace Veskar::Framework::Items
