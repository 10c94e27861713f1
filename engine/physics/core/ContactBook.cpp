#include "engine/physics/core/ContactBook.h"

#include <numeric>

namespace Orvane {
namespace {

constexpr std::size_t k_fewPairs = 64;
constexpr std::size_t k_pairsOfASkirmish = 512;

bool Precedes(ShapePair a, ShapePair b) {
    return a.First != b.First ? a.First < b.First : a.Second < b.Second;
}

}  // namespace

void ContactBook::Update(std::vector<ShapePair>& overlapping, std::vector<ShapePair>& entered,
                         std::vector<ShapePair>& left) {
    Sort(overlapping);
    entered.clear();
    left.clear();

    // All lists grow together, so that a busy step allocates once, not each list at a step of its own.
    overlapping.reserve(k_pairsOfASkirmish);
    entered.reserve(overlapping.capacity());
    left.reserve(overlapping.capacity());
    _contacts.reserve(overlapping.capacity());

    auto now = overlapping.begin();
    for (const Contact& before : _contacts) {
        if (before.IsForgotten) continue;
        while (now != overlapping.end() && Precedes(*now, before.Pair)) entered.push_back(*now++);
        if (now != overlapping.end() && *now == before.Pair) {
            ++now;
        } else {
            left.push_back(before.Pair);
        }
    }
    while (now != overlapping.end()) entered.push_back(*now++);

    _contacts.clear();
    for (const ShapePair pair : overlapping) _contacts.push_back({pair});
}

void ContactBook::Forget(ShapePair pair) {
    const auto contact = std::partition_point(_contacts.begin(), _contacts.end(),
                                              [&](const Contact& it) { return Precedes(it.Pair, pair); });
    if (contact != _contacts.end() && contact->Pair == pair) contact->IsForgotten = true;
}

/// Byte by byte, which for the thousands of pairs of a battle is several times faster than comparing them.
void ContactBook::Sort(std::vector<ShapePair>& pairs) {
    if (pairs.size() <= k_fewPairs) return std::sort(pairs.begin(), pairs.end(), Precedes);

    ShapeId highest = 0;
    for (const ShapePair pair : pairs) highest = std::max(highest, pair.Second);
    _scratch.reserve(pairs.capacity());
    _scratch.resize(pairs.size());

    for (const auto side : {&ShapePair::Second, &ShapePair::First}) {
        for (int shift = 0; shift < 32 && (highest >> shift) != 0; shift += 8) {
            const auto digitOf = [&](const ShapePair& pair) { return (pair.*side >> shift) & 0xFF; };
            std::array<std::uint32_t, 256> places{};
            for (const ShapePair& pair : pairs) ++places[digitOf(pair)];
            std::exclusive_scan(places.begin(), places.end(), places.begin(), 0u);
            for (const ShapePair& pair : pairs) _scratch[places[digitOf(pair)]++] = pair;
            pairs.swap(_scratch);
        }
    }
}

}  // namespace Orvane
