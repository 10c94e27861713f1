#pragma once

#include <algorithm>
#include <functional>
#include <iterator>
#include <unordered_set>
#include <vector>

#include "engine/base/Errors.h"
#include "engine/base/Random.h"

namespace Veskar::Framework::Utils {

/// Random choices come from the shared generator.
struct ListUtils {
    static constexpr int Index2DTo1D(int i, int j, int width) { return i + j * width; }

    template <class T>
    [[nodiscard]] static std::vector<T> AddRange(std::vector<T> list, const std::vector<T>& addition) {
        list.insert(list.end(), addition.begin(), addition.end());
        return list;
    }

    static bool CompareContent(const auto& a, const auto& b) {
        return std::equal(std::begin(a), std::end(a), std::begin(b), std::end(b));
    }

    /// The first element of each key.
    template <class T, class KeyOf>
    static std::vector<T> DistinctBy(const std::vector<T>& list, KeyOf keyOf) {
        std::unordered_set<std::decay_t<std::invoke_result_t<KeyOf, const T&>>> seen;
        std::vector<T> distinct;
        for (const T& element : list) {
            if (seen.insert(std::invoke(keyOf, element)).second) distinct.push_back(element);
        }
        return distinct;
    }

    /// -1 when it is not there.
    static int FindFirstIndex(const auto& list, const auto& entry) {
        const auto found = std::find(std::begin(list), std::end(list), entry);
        return found == std::end(list) ? -1 : static_cast<int>(std::distance(std::begin(list), found));
    }

    /// Before its equals; tells the place it took.
    template <class T, class Less = std::less<>>
    static int InsertSorted(std::vector<T>& list, std::type_identity_t<T> item, Less less = {}) {
        const auto place = std::lower_bound(list.begin(), list.end(), item, less);
        const auto inserted = list.insert(place, std::move(item));
        return static_cast<int>(inserted - list.begin());
    }

    /// Throws `ArgumentOutOfRangeError` for an empty list.
    static auto PickRandom(const auto& list) {
        if (std::empty(list)) throw ArgumentOutOfRangeError("list", "There is nothing to pick from.");
        return *std::next(std::begin(list), Random::Index(std::size(list)));
    }

    /// A default `T`, null for pointers, when nothing fits.
    template <class T>
    static T PickRandomWithPredicate(const std::vector<T>& list, auto fits) {
        std::vector<T> fitting;
        std::copy_if(list.begin(), list.end(), std::back_inserter(fitting), fits);
        return fitting.empty() ? T{} : PickRandom(fitting);
    }

    /// Each of `elements` removes one entry at most.
    template <class T>
    static void RemoveSortedElementsFromSortedList(std::vector<T>& list, const std::vector<T>& elements) {
        std::vector<T> kept;
        std::set_difference(list.begin(), list.end(), elements.begin(), elements.end(), std::back_inserter(kept));
        list = std::move(kept);
    }

    static void Shuffle(auto& list) { Random::Shared().Shuffle(list); }
    static void Swap(auto& list, int i, int j) { std::swap(list.at(i), list.at(j)); }

    /// Appends, and drops one entry, the oldest, when that made too many.
    template <class T>
    static void TryAddToHistory(std::vector<T>& list, std::type_identity_t<T> newValue, int maxHistory) {
        list.push_back(std::move(newValue));
        if (std::ssize(list) > maxHistory) list.erase(list.begin());
    }

    template <class T>
    static bool TryGetElement(const std::vector<T>& list, std::predicate<const T&> auto fits,
                              const std::type_identity_t<T>& fallback, T& result) {
        const auto found = std::find_if(list.begin(), list.end(), fits);
        return TryGetElement(list, static_cast<int>(found - list.begin()), fallback, result);
    }

    template <class T>
    static bool TryGetElement(const std::vector<T>& list, int index, const std::type_identity_t<T>& fallback,
                              T& result) {
        const bool exists = index >= 0 && index < std::ssize(list);
        result = exists ? list[index] : fallback;
        return exists;
    }

    template <class T>
    static T TryGetLastElement(const std::vector<T>& list, const std::type_identity_t<T>& fallback) {
        return list.empty() ? fallback : list.back();
    }

    template <class T>
    static bool TryRemove(std::vector<T>& list, int index, T& result) {
        if (!TryGetElement(list, index, T{}, result)) return false;
        list.erase(list.begin() + index);
        return true;
    }
};

}  // namespace Veskar::Framework::Utils
