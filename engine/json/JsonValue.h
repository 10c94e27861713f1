#pragma once

// Any JSON as it came: members keep their order, and numbers their digits. It may be the member of a record.

#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/reflect/Members.h"

namespace Orvane {

class JsonReader;
class JsonWriter;

enum class JsonKind : std::uint8_t { Null, Boolean, Number, Text, Array, Object };

class JsonValue {
public:
    struct Member;

    JsonValue();
    JsonValue(std::nullptr_t);
    JsonValue(bool flag);
    template <std::integral Integer>
    JsonValue(Integer number) : JsonValue(JsonKind::Number, std::to_string(number)) {}
    JsonValue(float number);
    JsonValue(double number);
    JsonValue(std::string text);
    JsonValue(std::string_view text);
    JsonValue(const char* text);

    static JsonValue Array();
    static JsonValue Array(std::vector<JsonValue> elements);
    /// `JsonValue::Object({{"id", 7}, {"name", "Ada"}})`
    static JsonValue Object(std::vector<Member> members);
    static JsonValue Object();
    /// An empty text is null. Throws `JsonSyntaxError`.
    static JsonValue Parse(std::string_view json);

    std::string ToJson(bool indented = false) const;

    JsonKind Kind() const { return _kind; }
    bool IsNull() const { return _kind == JsonKind::Null; }
    bool IsObject() const { return _kind == JsonKind::Object; }
    bool IsArray() const { return _kind == JsonKind::Array; }

    /// A text itself, a number or flag as it was written, else empty.
    const std::string& Text() const { return _text; }
    /// Each is none for another kind. A text that is wholly a number passes as one.
    std::optional<std::int64_t> AsInteger() const;
    std::optional<double> AsDouble() const;
    std::optional<bool> AsBool() const;

    /// Empty for another kind.
    const std::vector<JsonValue>& Elements() const { return _elements; }
    const std::vector<Member>& Members() const { return _members; }

    /// Null if there is no such member.
    const JsonValue* Find(std::string_view name) const;
    JsonValue* Find(std::string_view name);
    /// The null value if there is no such member, so that steps can be chained.
    const JsonValue& operator[](std::string_view name) const;

    /// Each turns a value of another kind into an empty object, or array, first.
    JsonValue& Set(std::string_view name, JsonValue value);
    JsonValue& Add(JsonValue element);
    bool Remove(std::string_view name);

    /// The order of members counts, and how numbers are written.
    bool operator==(const JsonValue& other) const;

    static void Describe(RulesOf<JsonValue>& rules);

private:
    JsonValue(JsonKind kind, std::string text);
    static void Read(JsonReader& reader, JsonValue& value);
    static void Write(JsonWriter& writer, const JsonValue& value);

    JsonKind _kind = JsonKind::Null;
    std::string _text;
    std::vector<JsonValue> _elements;
    std::vector<Member> _members;
};

struct JsonValue::Member {
    std::string Name;
    JsonValue Value;
};

}  // namespace Orvane
