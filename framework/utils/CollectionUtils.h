#pragma once

#include <any>
#include <cstdint>
#include <functional>
#include <utility>

#include "engine/base/Errors.h"

namespace Veskar::Framework::Utils {

struct DictionaryUtils {
    template <class Map>
    static void AddOrUpdate(Map& map, const typename Map::key_type& key, typename Map::mapped_type value) {
        map.insert_or_assign(key, std::move(value));
    }

    /// A new map, in which the later of two equal keys wins.
    template <class Map>
    [[nodiscard]] static Map MergeLeft(Map merged, const auto&... others) {
        const auto takeIn = [&](const auto& other) {
            for (const auto& [key, value] : other) merged.insert_or_assign(key, value);
        };
        (takeIn(others), ...);
        return merged;
    }

    /// For maps of `std::any`, or of pointers to a base class. Throws `std::bad_cast` for a value of another type.
    template <class Map, class ValueAs>
    static bool TryGetValueAs(const Map& map, const typename Map::key_type& key, ValueAs& valueAs,
                              const std::type_identity_t<ValueAs>& someDefault) {
        const auto found = map.find(key);
        if (found == map.end()) {
            valueAs = someDefault;
            return false;
        }
        if constexpr (std::is_pointer_v<typename Map::mapped_type>) {
            valueAs = found->second ? &dynamic_cast<std::remove_pointer_t<ValueAs>&>(*found->second) : nullptr;
        } else {
            valueAs = std::any_cast<ValueAs>(found->second);
        }
        return true;
    }
};

struct HashSetUtils {
    static void SetCapacity(auto& set, int capacity) { set.reserve(capacity); }
};

struct EnumFlagUtils {
    static constexpr bool DoAnyFlagsMatch(std::uint32_t a, std::uint32_t b) { return (a & b) != 0; }

    /// Throws `ArgumentOutOfRangeError` for a value that is negative or wider than 32 bits.
    template <class Enum>
    static std::uint32_t SetFlag(Enum current, Enum flag, bool state) {
        return state ? Bits(current) | Bits(flag) : Bits(current) & ~Bits(flag);
    }

private:
    static std::uint32_t Bits(auto flags) {
        if (!std::in_range<std::uint32_t>(static_cast<std::int64_t>(flags))) throw ArgumentOutOfRangeError("flags");
        return static_cast<std::uint32_t>(flags);
    }
};

}  // namespace Veskar::Framework::Utils

namespace Veskar::Framework::DataContainers::Comparer {

/// Takes two values for equal when their keys are. It serves a hash set as both its hash and its equality.
template <class T>
class KeyEqualityComparer {
public:
    using KeyConversionDelegate = std::function<int(const T&)>;

    explicit KeyEqualityComparer(KeyConversionDelegate keyOf) : _keyConversionEvent(std::move(keyOf)) {}

    int GetHashCode(const T& value) const { return _keyConversionEvent(value); }
    bool Equals(const T& a, const T& b) const { return GetHashCode(a) == GetHashCode(b); }

    std::size_t operator()(const T& value) const { return GetHashCode(value); }
    bool operator()(const T& a, const T& b) const { return Equals(a, b); }

private:
    KeyConversionDelegate _keyConversionEvent;
};

}  // namespace Veskar::Framework::DataContainers::Comparer
