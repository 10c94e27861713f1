#pragma once

// JSON as the shared service packages speak it: compact unless asked otherwise, and every failure is thrown, as a
// `JsonError`. What fits what is told in "engine/json/Json.h". Include this in .cpp files.

#include "engine/json/Json.h"

namespace Veskar::Core::Serialisation {

class Json {
public:
    template <class T>
    static std::string Serialize(const T& dataObject, bool formatted = false, JsonSettings settings = {}) {
        settings.Indented = formatted;
        return ToJson(dataObject, settings);
    }

    /// None for an empty text and the bare null.
    template <class T>
    [[nodiscard]] static std::optional<T> Deserialize(std::string_view json, const JsonSettings& settings = {}) {
        return FromJson<T>(json, settings);
    }

    /// A value that is a text is taken to hold JSON, here and in `Populate`.
    template <class T>
    [[nodiscard]] static std::optional<T> Deserialize(const std::same_as<JsonValue> auto& json,
                                                      const JsonSettings& settings = {}) {
        return FromJson<T>(TextOf(json), settings);
    }

    /// An object of exactly that type; null for an empty text and the bare null. Throws `ArgumentError` for a type
    /// that cannot be made without arguments.
    [[nodiscard]] static std::shared_ptr<void> Deserialize(std::string_view json, const TypeInfo& type,
                                                           const JsonSettings& settings = {});

    /// Members that the text does not name keep their values.
    template <class T>
    static void Populate(std::string_view json, T& target, const JsonSettings& settings = {}) {
        PopulateFromJson(json, target, settings);
    }

    template <class T>
    static void Populate(const std::same_as<JsonValue> auto& json, T& target, const JsonSettings& settings = {}) {
        PopulateFromJson(TextOf(json), target, settings);
    }

private:
    static std::string TextOf(const JsonValue& json);
};

}  // namespace Veskar::Core::Serialisation
