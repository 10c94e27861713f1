#pragma once

// Chooses by chance, and allocates nothing. One roll serves all categories of a call, so that two entries of chance 0.5
// in different categories come together or not at all.

#include <optional>
#include <vector>

#include "engine/base/Random.h"
#include "game/combat/drops/StaticDrop.h"

namespace Veskar::Mirel::Game::Drops {

class DropPicker {
public:
    /// Calls `take(const Entry&)` for at most one entry of each category.
    template <std::derived_from<IStaticDrop> Entry, class Take>
    void GetRandomDrop(const std::vector<Entry>& elements, Take take) {
        Pick(elements, _random.NextDouble(), take);
    }

    /// The same for a given roll. The chances of a category are added up from its last entry to its first.
    template <std::derived_from<IStaticDrop> Entry, class Take>
    static void Pick(const std::vector<Entry>& elements, double roll, Take take) {
        for (auto category = CategoryAfter(elements, {}); category; category = CategoryAfter(elements, category)) {
            float sum = 0;
            for (auto entry = elements.rbegin(); entry != elements.rend(); ++entry) {
                if (entry->CategoryHash() != *category || roll > (sum += entry->Chance)) continue;
                take(*entry);
                break;
            }
        }
    }

private:
    template <class Entry>
    static std::optional<int> CategoryAfter(const std::vector<Entry>& elements, std::optional<int> last) {
        std::optional<int> next;
        for (const Entry& entry : elements)
            if (const int hash = entry.CategoryHash(); hash > last && (!next || hash < next)) next = hash;
        return next;
    }

    RandomGenerator _random;
};

/// The first entry at which the chances so far reach the roll; null when they never do.
template <class Entry>
const Entry* FirstReaching(const std::vector<Entry>& entries, double roll) {
    float sum = 0;
    for (const Entry& entry : entries)
        if (roll <= (sum += entry.Chance)) return &entry;
    return nullptr;
}

}  // namespace Veskar::Mirel::Game::Drops

namespace Veskar::Mirel::Game {
using Drops::DropPicker;
}
