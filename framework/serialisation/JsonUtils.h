#pragma once

// JSON as the framework writes and reads it: indented unless asked otherwise. Writing never throws; a failure is
// logged and gives the empty text, which whoever stores the result must take as a failed write. Reading throws
// `JsonError` and logs nothing. Include this in .cpp files.

#include "framework/serialisation/Json.h"

namespace Veskar::Framework::Serialisation {

class JsonUtils {
    using Json = Core::Serialisation::Json;

public:
    template <class T>
    [[nodiscard]] static std::string ConvertToString(const T& data, bool isPretty = true) {
        return ConvertToString(data, JsonSettings(), isPretty);
    }

    template <class T>
    [[nodiscard]] static std::string ConvertToString(const T& data, std::vector<JsonConverter> converters,
                                                     bool isPretty = true) {
        return ConvertToString(data, JsonSettings{.Converters = std::move(converters)}, isPretty);
    }

    template <class T>
    [[nodiscard]] static std::string ConvertToString(const T& data, const JsonSettings& settings,
                                                     bool isPretty = true) {
        return TextOrEmpty([&] { return Json::Serialize(data, isPretty, settings); });
    }

    /// None for an empty text and the bare null.
    template <class T>
    [[nodiscard]] static std::optional<T> Deserialise(std::string_view json,
                                                      std::vector<JsonConverter> converters = {}) {
        return Json::Deserialize<T>(json, {.Converters = std::move(converters)});
    }

    /// An object of exactly that type; null for an empty text and the bare null.
    [[nodiscard]] static std::shared_ptr<void> DeserializeObject(const TypeInfo& type, std::string_view json) {
        return Json::Deserialize(json, type);
    }

    /// From a text or a `JsonValue`. Members that it does not name keep their values.
    template <class T>
    static void Populate(const auto& json, T& target, const JsonSettings& settings = {}) {
        Json::Populate(json, target, settings);
    }

private:
    static std::string TextOrEmpty(Callback<std::string> write);
};

}  // namespace Veskar::Framework::Serialisation
