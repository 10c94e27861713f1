#pragma once

// Texts with places: `Format("{0} of {1:D2}", done, total)`. A place is "{index[,width][:pattern]}", and doubled braces
// are braces. The text may come from data: a bad brace, a missing argument or an unknown pattern throws `FormatError`.
//
// Numbers are written alike in every language, and halves round away from zero. Their patterns:
//   D2  at least two digits     X2  hexadecimal        F1  one decimal          N0  with commas between thousands
//   P0  as a percentage         G3  three digits       R   reads back exactly   00, 0.##, #,0, 0,.#K  drawn by hand

#include <concepts>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/base/Errors.h"

namespace Orvane {

struct Colour;
struct Quaternion;
struct Vector2;
struct Vector2Int;
struct Vector3;
struct Vector3Int;

struct FormatError : Error {
    using Error::Error;
};

/// How the plain kinds of value fill a place. Another type joins in with a `ToString()` member, or with an overload
/// of this function in its own namespace.
std::string FormatValue(std::int64_t value, std::string_view pattern);
std::string FormatValue(std::uint64_t value, std::string_view pattern);
std::string FormatValue(float value, std::string_view pattern);
std::string FormatValue(double value, std::string_view pattern);
std::string FormatValue(const Vector2& value, std::string_view pattern);
std::string FormatValue(const Vector3& value, std::string_view pattern);
std::string FormatValue(const Vector2Int& value, std::string_view pattern);
std::string FormatValue(const Vector3Int& value, std::string_view pattern);
std::string FormatValue(const Quaternion& value, std::string_view pattern);
std::string FormatValue(const Colour& value, std::string_view pattern);

/// One of the names in "A, B, C".
std::string ListedName(std::string_view names, std::size_t index);

/// One value as a place with that pattern shows it: "True" and "False", none as empty, an enum by its name where it
/// has an `ORVANE_ENUM`.
template <class Value>
std::string ToText(const Value& value, std::string_view pattern = {}) {
    if constexpr (std::same_as<Value, bool>) {
        return value ? "True" : "False";
    } else if constexpr (std::same_as<Value, char>) {
        return std::string(1, value);
    } else if constexpr (std::is_null_pointer_v<Value> || std::same_as<Value, std::nullopt_t>) {
        return {};
    } else if constexpr (std::convertible_to<const Value&, std::string_view>) {
        if constexpr (std::is_pointer_v<Value>) return value ? value : "";
        return std::string(std::string_view(value));
    } else if constexpr (std::integral<Value>) {
        // In hexadecimal a negative number shows its own bits, and no more.
        if (std::unsigned_integral<Value> || pattern.starts_with('X') || pattern.starts_with('x')) {
            return FormatValue(std::uint64_t{static_cast<std::make_unsigned_t<Value>>(value)}, pattern);
        }
        return FormatValue(static_cast<std::int64_t>(value), pattern);
    } else if constexpr (std::is_enum_v<Value>) {
        if constexpr (requires(Value* tag) { OrvaneEnumList(tag); }) {
            const auto list = OrvaneEnumList(static_cast<Value*>(nullptr));
            for (std::size_t index = 0; pattern.empty() && index < list.Count; ++index) {
                if (list.Values[index] == value) return ListedName(list.Names, index);
            }
        }
        return ToText(static_cast<std::int64_t>(value), pattern);
    } else if constexpr (requires { value.ToString(pattern); }) {
        return pattern.empty() ? value.ToString() : value.ToString(pattern);
    } else if constexpr (requires { value.ToString(); }) {
        return value.ToString();
    } else if constexpr (requires { value ? &*value : nullptr; }) {
        return value ? ToText(*value, pattern) : std::string();
    } else {
        return FormatValue(value, pattern);
    }
}

/// Looks at a value of any type, which must outlive it.
class FormatArgument {
public:
    template <class Value>
    explicit FormatArgument(const Value& value)
        : _value(&value), _write([](const void* erased, std::string_view pattern) {
              return ToText(*static_cast<const Value*>(erased), pattern);
          }) {}
    explicit FormatArgument(const char* text);

    std::string Write(std::string_view pattern) const { return _write(_value, pattern); }

private:
    const void* _value;
    std::string (*_write)(const void* value, std::string_view pattern);
};

/// For arguments whose number is known only at run time.
std::string FormatList(std::string_view text, std::span<const FormatArgument> arguments);

template <class... Values>
std::string Format(std::string_view text, const Values&... values) {
    if constexpr (sizeof...(Values) == 0) {
        return FormatList(text, {});
    } else {
        const FormatArgument arguments[] = {FormatArgument(values)...};
        return FormatList(text, arguments);
    }
}

/// The elements of any list, each as `ToText` shows it.
template <class List>
std::string Join(const List& values, std::string_view separator) {
    std::string text;
    std::string_view before;
    for (const auto& value : values) {
        text.append(before).append(ToText(value));
        before = separator;
    }
    return text;
}

}  // namespace Orvane
