#pragma once

// Writes JSON token by token, and minds commas and indentation. A token out of place throws `JsonError`.

#include "engine/json/JsonErrors.h"
#include "engine/json/JsonSettings.h"
#include "engine/reflect/TypeOf.h"

namespace Orvane {

class JsonWriter {
public:
    explicit JsonWriter(JsonSettings settings = {}) : _settings(std::move(settings)) {}

    void StartObject();
    void EndObject();
    void StartArray();
    void EndArray();
    JsonWriter& Name(std::string_view name);

    void Null();
    void Text(std::string_view text);
    /// A whole value that is JSON already.
    void Raw(std::string_view json);

    /// Any value, through its table.
    template <class T>
    void Write(const T& value) {
        if constexpr (std::is_convertible_v<const T&, std::string_view>) {
            Text(value);
        } else {
            WriteValue(TypeOf<T>(), std::addressof(value));
        }
    }
    void WriteValue(const TypeInfo& type, const void* value, bool enumsAsNames = false);
    void WriteMembers(const TypeInfo& type, const void* record);

    const JsonSettings& Settings() const { return _settings; }
    /// What was written, which must be complete.
    std::string Finish();

private:
    void BeginValue();
    void BeginEntry();
    void Open(char bracket);
    void Close(char opening, char bracket);
    void BreakLine();
    void Quote(std::string_view text);

    JsonSettings _settings;
    std::string _text;
    std::string _open;  // the brackets that are yet to be closed
    bool _hasEntries = false;
    bool _isAfterName = false;
};

}  // namespace Orvane
