#pragma once

#include <algorithm>
#include <optional>
#include <ranges>

/// Comparisons by content, for members where `==` would compare pointers or the order of a map.
namespace Veskar::GameManager::EqualityUtils {

/// Of two pointers or optionals. None equals only none.
template <class Holder>
bool IsEqual(const Holder& a, const Holder& b) {
    return a && b ? *a == *b : !a == !b;
}

/// The order counts in a list, and not in a map.
template <std::ranges::range Collection>
bool AreEqual(const Collection& a, const Collection& b) {
    if constexpr (requires { a.contains(a.begin()->first); })
        return std::is_permutation(a.begin(), a.end(), b.begin(), b.end());
    else
        return std::ranges::equal(a, b);
}

/// None is not the same as an empty one.
template <class Collection>
bool AreEqual(const std::optional<Collection>& a, const std::optional<Collection>& b) {
    return a && b ? AreEqual(*a, *b) : !a == !b;
}

}  // namespace Veskar::GameManager::EqualityUtils
