#pragma once

// Records to JSON and back, through their member lists. Include it in .cpp files. An object counts as the class that
// it really is; only one that is held by a base of it needs to be registered, and all else may run on any thread.
//
// Reading matches a name exactly, then ignoring case; passes over unknown members; leaves missing ones as they are;
// and throws `JsonSyntaxError` for what is not JSON, `JsonMismatchError` for what does not fit. Null empties whatever
// can be empty, leaves a record as it is, and does not fit a number. Assets and Refs belong to authored data: here
// they are neither written nor read.

#include "engine/json/JsonReader.h"
#include "engine/json/JsonValue.h"
#include "engine/json/JsonWriter.h"
#include "engine/reflect/Objects.h"

namespace Orvane {

/// False, and nothing is changed, for an empty text and the bare null.
bool PopulateFromJson(std::string_view json, const TypeInfo& type, void* target, const JsonSettings& settings = {});

/// Of a value that only its table knows.
std::string ToJson(const TypeInfo& type, const void* value, const JsonSettings& settings = {});

template <class T>
std::string ToJson(const T& value, const JsonSettings& settings = {}) {
    if constexpr (std::is_polymorphic_v<T>) {
        const AnyObject whole = AnyObject::Of(&value);
        return ToJson(RealTypeOf(whole, TypeOf<T>()), whole.Address, settings);
    } else {
        return ToJson(TypeOf<T>(), std::addressof(value), settings);
    }
}

/// Changes only what the text names; nested objects, lists and maps stay the same objects. A list then holds just the
/// elements of the text, and a map keeps the keys that are not named. A mismatch leaves what was read before it.
template <class T>
bool PopulateFromJson(std::string_view json, T& target, const JsonSettings& settings = {}) {
    const AnyObject whole = AnyObject::Of(std::addressof(target));
    return PopulateFromJson(json, RealTypeOf(whole, TypeOf<T>()), whole.Address, settings);
}

/// None for an empty text and the bare null.
template <class T>
[[nodiscard]] std::optional<T> FromJson(std::string_view json, const JsonSettings& settings = {}) {
    std::optional<T> value(std::in_place);
    if (!PopulateFromJson(json, *value, settings)) value.reset();
    return value;
}

template <class T>
JsonValue ToJsonValue(const T& value, const JsonSettings& settings = {}) {
    return JsonValue::Parse(ToJson(value, settings));
}

template <class T>
[[nodiscard]] std::optional<T> FromJsonValue(const JsonValue& json, const JsonSettings& settings = {}) {
    return FromJson<T>(json.ToJson(), settings);
}

}  // namespace Orvane
