/*
 * Keeps any JSON as a tree in which a number stays the text it was written as, so its digits
 * survive a read and a write. `_kind` says which of `_text`, `_elements` and `_members` counts,
 * and the others stay empty, so lookups can go ahead without asking for the kind. `Describe` hands
 * `Read` and `Write` to the tables of types, through which the general reader and writer reach
 * them. Both call themselves for nested values.
 */
#include "engine/json/JsonValue.h"

#include <algorithm>
#include <unordered_map>
#include <utility>

#include "engine/base/Text.h"
#include "engine/json/Json.h"

namespace Orvane {

JsonValue::JsonValue() = default;
JsonValue::JsonValue(JsonKind kind, std::string text) : _kind(kind), _text(std::move(text)) {}
JsonValue::JsonValue(std::nullptr_t) {}
JsonValue::JsonValue(bool flag) : JsonValue(JsonKind::Boolean, flag ? "true" : "false") {}
JsonValue::JsonValue(float number) : JsonValue(ToJsonValue(number)) {}
JsonValue::JsonValue(double number) : JsonValue(ToJsonValue(number)) {}
JsonValue::JsonValue(std::string text) : JsonValue(JsonKind::Text, std::move(text)) {}
JsonValue::JsonValue(std::string_view text) : JsonValue(std::string(text)) {}
// Without this overload a literal would become a `bool`, since C++ prefers that built-in
// conversion to one through a class.
JsonValue::JsonValue(const char* text) : JsonValue(std::string(text)) {}

JsonValue JsonValue::Array() {
    return {JsonKind::Array, ""};
}

JsonValue JsonValue::Array(std::vector<JsonValue> elements) {
    JsonValue array = Array();
    array._elements = std::move(elements);
    return array;
}

JsonValue JsonValue::Object() {
    return {JsonKind::Object, ""};
}

JsonValue JsonValue::Object(std::vector<Member> members) {
    JsonValue object = Object();
    // Going through `Set` keeps names unique: a repeated name holds its first place and takes the
    // last value.
    for (Member& member : members) object.Set(member.Name, std::move(member.Value));
    return object;
}

JsonValue JsonValue::Parse(std::string_view json) {
    JsonValue value;
    PopulateFromJson(json, value);
    return value;
}

std::string JsonValue::ToJson(bool indented) const {
    return Orvane::ToJson(*this, {.Indented = indented});
}

std::optional<std::int64_t> JsonValue::AsInteger() const {
    return ParseLong(_text);
}

std::optional<double> JsonValue::AsDouble() const {
    return ParseDouble(_text);
}

std::optional<bool> JsonValue::AsBool() const {
    // The kind is checked here because a text that reads "true" is not a flag.
    return _kind == JsonKind::Boolean ? ParseBool(_text) : std::nullopt;
}

const JsonValue* JsonValue::Find(std::string_view name) const {
    const auto member = std::ranges::find(_members, name, &Member::Name);
    return member == _members.end() ? nullptr : &member->Value;
}

JsonValue* JsonValue::Find(std::string_view name) {
    return const_cast<JsonValue*>(std::as_const(*this).Find(name));
}

const JsonValue& JsonValue::operator[](std::string_view name) const {
    // One shared null answers for all missing members. It has no members itself, so
    // `value["a"]["b"]` gives null even if "a" is missing.
    static const JsonValue null;
    const JsonValue* value = Find(name);
    return value ? *value : null;
}

JsonValue& JsonValue::Set(std::string_view name, JsonValue value) {
    if (!IsObject()) *this = Object();
    // A present member is replaced where it stands, since the order of members counts in
    // comparisons.
    if (JsonValue* present = Find(name)) {
        *present = std::move(value);
    } else {
        _members.push_back({std::string(name), std::move(value)});
    }
    return *this;
}

// The element comes by value, so an array can be added to itself: the copy is made before the list
// grows.
JsonValue& JsonValue::Add(JsonValue element) {
    if (!IsArray()) *this = Array();
    _elements.push_back(std::move(element));
    return *this;
}

bool JsonValue::Remove(std::string_view name) {
    return std::erase_if(_members, [&](const Member& member) { return member.Name == name; }) > 0;
}

bool JsonValue::operator==(const JsonValue& other) const {
    // Numbers are compared as texts, so 1 and 1.0 differ.
    return _kind == other._kind && _text == other._text && _elements == other._elements &&
           std::ranges::equal(_members, other._members, [](const Member& left, const Member& right) {
               return left.Name == right.Name && left.Value == right.Value;
           });
}

void JsonValue::Describe(RulesOf<JsonValue>& rules) {
    // With a form set, `ReadAny` and `WriteValue` call it before they look at the kind of the
    // type.
    rules.Form(&Read, &Write);
}

void JsonValue::Read(JsonReader& reader, JsonValue& value) {
    switch (reader.Token()) {
        case JsonToken::StartObject: {
            value = Object();
            std::unordered_map<std::string_view, std::size_t> places;  // `Set` would take quadratic time
            return reader.ForEachMember([&](std::string_view name) {
                // Places are indexes, as growth may move the members. For {"a":1,"b":2,"a":3} the
                // places are 0, 1 and 0 again, which leaves a as 3, followed by b as 2.
                const auto [place, isNew] = places.try_emplace(name, places.size());
                if (isNew) value._members.push_back({std::string(name), {}});
                Read(reader, value._members[place->second].Value);
            });
        }
        case JsonToken::StartArray:
            value = Array();
            // The reference to the new element stays valid during the nested read, which changes
            // that element alone and not the list around it.
            return reader.ForEachElement([&] { Read(reader, value._elements.emplace_back()); });
        case JsonToken::Integer:
        case JsonToken::Float: value = {JsonKind::Number, std::string(reader.Text())}; return;
        case JsonToken::Boolean: value = reader.AsBool(); return;
        case JsonToken::Null: value = nullptr; return;
        default: value = reader.AsText();
    }
}

void JsonValue::Write(JsonWriter& writer, const JsonValue& value) {
    switch (value._kind) {
        case JsonKind::Object:
            writer.StartObject();
            for (const Member& member : value._members) Write(writer.Name(member.Name), member.Value);
            return writer.EndObject();
        case JsonKind::Array:
            writer.StartArray();
            for (const JsonValue& element : value._elements) Write(writer, element);
            return writer.EndArray();
        case JsonKind::Text: return writer.Text(value._text);
        case JsonKind::Null: return writer.Null();
        // Flags and numbers remain, whose texts are JSON already and need no quotes.
        default: return writer.Raw(value._text);
    }
}

}  // namespace Orvane
