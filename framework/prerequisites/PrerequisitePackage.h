#pragma once

#include <any>
#include <optional>

#include "engine/base/OrderedMap.h"

namespace Veskar::Framework::Prerequisites {

/// A value of any type. Every kind of text is held as a `std::string`, and an enum of 32 bits as an `int`.
class PackageValue {
public:
    template <class T>
    using HeldAs = std::conditional_t<std::is_convertible_v<T, std::string_view>, std::string,
                                      std::conditional_t<std::is_enum_v<T> && sizeof(T) == sizeof(int), int, T>>;

    PackageValue() = default;
    template <class T>
    PackageValue(T value) : _value(static_cast<HeldAs<T>>(std::move(value))) {}

    /// None if it holds nothing. Throws `std::bad_any_cast` if it holds something else.
    template <class T>
    std::optional<T> As() const {
        if (!_value.has_value()) return std::nullopt;
        return static_cast<T>(std::any_cast<const HeldAs<T>&>(_value));
    }

private:
    std::any _value;
};

/// The named parameters of one question to a condition: `{{"level", 5}, {"arena", "Marsh"}}`.
class PrerequisitePackage : public OrderedMap<std::string, PackageValue> {
public:
    using OrderedMap::OrderedMap;

    /// None without a package or without the entry. Throws `std::bad_any_cast` for an entry of another type.
    template <class T>
    static std::optional<T> EntryOf(const PrerequisitePackage* package, std::string_view key) {
        const PackageValue* entry = package ? package->Find(key) : nullptr;
        return entry ? entry->As<T>() : std::nullopt;
    }
};

}  // namespace Veskar::Framework::Prerequisites
