#pragma once

// Reading JSON without throwing. Include this in .cpp files.

#include "engine/json/Json.h"

namespace Veskar::GameManager {

template <class T>
struct DeserialisationResult {
    std::optional<T> Data;  // none after a failure, and for an empty text or the bare null
    std::exception_ptr Exception;

    bool HasException() const { return Exception != nullptr; }
};

struct SerialisationUtils {
    template <class T>
    static DeserialisationResult<T> TryDeserialize(std::string_view json) {
        try {
            return {.Data = FromJson<T>(json)};
        } catch (...) {
            return {.Exception = std::current_exception()};
        }
    }

    /// A value that is a text is taken to hold JSON. The null value is a failure.
    template <class T>
    static DeserialisationResult<T> TryDeserialize(const std::same_as<JsonValue> auto& json) {
        if (json.IsNull()) return {.Exception = std::make_exception_ptr(ArgumentError("json", "There is no value."))};
        return TryDeserialize<T>(json.Kind() == JsonKind::Text ? json.Text() : json.ToJson());
    }
};

}  // namespace Veskar::GameManager
