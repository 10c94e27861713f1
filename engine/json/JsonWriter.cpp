/*
 * Builds a JSON document in one string, either token by token or by following the table of a type.
 * `WriteValue` picks the form of a type, null, or a way by its kind, and comes back to itself for
 * whatever the value holds; plain values go to `WritePlainValue`. Below that, every token passes
 * `BeginValue` or `BeginEntry`, or closes a bracket in `Close`. These share `_open`, `_hasEntries`
 * and `_isAfterName`, from which commas, line breaks and misplaced tokens are told. `Finish` comes
 * last and hands the text over.
 */
#include "engine/json/JsonWriter.h"

#include <algorithm>
#include <array>
#include <utility>

#include "engine/json/Json.h"
#include "engine/json/PlainValues.h"
#include "engine/reflect/Objects.h"

namespace Orvane {
namespace {

bool IsLink(const TypeInfo& type) {
    return type.Kind == TypeKind::AssetLink || type.Kind == TypeKind::SceneLink;
}

/// Whether it is a link or holds nothing but links, which only authored data can tell.
bool IsOfLinks(const TypeInfo& type) {
    // The search goes one level down: a list of links counts, a list of lists of links does not.
    if (IsLink(type) || (type.Key && IsLink(type.Key()))) return true;
    return type.Element && type.Kind != TypeKind::Owner && IsLink(type.Element());
}

/// A key is the text of its value: enums by name.
std::string KeyText(const TypeInfo& type, const void* key, const JsonSettings& settings) {
    if (type.Kind == TypeKind::Text) return *static_cast<const std::string*>(key);

    // Other keys are written as a small document and its first token is read back, which takes off
    // quotes and escapes. The number 5 gives 5, and an enum gives its bare name.
    JsonWriter writer(settings);
    writer.WriteValue(type, key, true);
    JsonReader reader(writer.Finish());
    reader.Next();
    if (reader.Token() == JsonToken::StartObject || reader.Token() == JsonToken::StartArray) {
        throw JsonError(type.Name + " cannot be written as the key of a map.");
    }
    return std::string(reader.Text());
}

void WriteOwned(JsonWriter& writer, const TypeInfo& base, AnyObject owned, bool enumsAsNames) {
    const TypeInfo& type = RealTypeOf(owned, base);
    // The name of the class is written only where the reader could not know it: the object is of
    // another class than declared. A type with its own form decides its whole shape, so nothing
    // can be added to it.
    if (!writer.Settings().TypeNames || &type == &base || writer.Settings().FormOf(type).Write) {
        return writer.WriteValue(type, owned.Address, enumsAsNames);
    }
    writer.StartObject();
    writer.Name("$type").Text(type.FullName);
    writer.WriteMembers(type, owned.Address);
    writer.EndObject();
}

/// For each byte, the letter that stands for it after a backslash; 0 where it is written as it is.
constexpr std::array<char, 256> k_escapes = [] {
    std::array<char, 256> escapes{};
    // The order matters: all 32 codes below the space get 'u' first, then those with a short
    // escape are overwritten. So a line feed ends as 'n', and code 1 stays 'u'.
    std::fill_n(escapes.begin(), ' ', 'u');
    constexpr std::string_view escaped = "\"\\\b\f\n\r\t", letters = "\"\\bfnrt";
    for (std::size_t i = 0; i < escaped.size(); ++i) escapes[escaped[i]] = letters[i];
    return escapes;
}();

/// Piece by piece through a buffer: a text that holds JSON has an escape every few letters, and appends are dear.
void AppendEscaped(std::string& json, std::string_view text) {
    constexpr std::string_view digits = "0123456789abcdef";
    constexpr std::size_t pieceSize = 256, longestEscape = 6;
    char buffer[pieceSize * longestEscape];
    json.reserve(json.size() + text.size() + text.size() / 4);
    for (std::size_t start = 0; start < text.size(); start += pieceSize) {
        char* end = buffer;
        for (const char letter : text.substr(start, pieceSize)) {
            const char escape = k_escapes[static_cast<unsigned char>(letter)];
            *end = '\\';
            // The backslash is put down in any case, but `end` moves past it only for an escape;
            // otherwise the letter overwrites it. This spares a branch for each letter.
            end += escape != 0;
            *end++ = escape != 0 ? escape : letter;
            if (escape == 'u') [[unlikely]] {
                end = std::ranges::copy(std::array{'0', '0', digits[letter / 16], digits[letter % 16]}, end).out;
            }
        }
        json.append(buffer, end - buffer);
    }
}

}  // namespace

void JsonWriter::WriteValue(const TypeInfo& type, const void* value, bool enumsAsNames) {
    // The form goes before the test for null, so a converter also sees null values and links.
    if (const JsonForm& form = _settings.FormOf(type); form.Write) return form.Write(*this, value);
    if (IsLink(type) || IsNullValue(type, value)) return Null();

    switch (type.Kind) {
        case TypeKind::Record:
            StartObject();
            WriteMembers(type, value);
            return EndObject();
        // An empty optional was written as null above, so there is an address here.
        case TypeKind::Optional: return WriteValue(type.Element(), type.Get(value).Address, enumsAsNames);
        case TypeKind::Owner: return WriteOwned(*this, type.Element(), type.Get(value), enumsAsNames);
        case TypeKind::Array:
        case TypeKind::List:
        case TypeKind::Set:
            StartArray();
            type.ForEach(value,
                         [&](const void*, const void* element) { WriteValue(type.Element(), element, enumsAsNames); });
            return EndArray();
        case TypeKind::Map:
            StartObject();
            type.ForEach(value, [&](const void* key, const void* element) {
                Name(KeyText(type.Key(), key, _settings)).WriteValue(type.Element(), element, enumsAsNames);
            });
            return EndObject();
        default: return WritePlainValue(*this, type, value, enumsAsNames || _settings.EnumsAsNames);
    }
}

// Writes no brackets, so that `WriteOwned` can put the `$type` in front of the members.
void JsonWriter::WriteMembers(const TypeInfo& type, const void* record) {
    for (const MemberInfo& member : type.Members) {
        const void* value = member.In(record);
        if (!member.IsWritten) continue;
        // These tests need the table of the member's type. They must come before the name, as a
        // name once written demands a value.
        if (member.Type) {
            // A link is left out altogether here, while `WriteValue` would write it as null. A
            // form of the member's own keeps it in.
            if (!member.Form.Write && IsOfLinks(member.Type())) continue;
            if ((member.OmitsNull || _settings.OmitNulls) && IsNullValue(member.Type(), value)) continue;
            if ((member.OmitsDefault || _settings.OmitDefaults) && IsDefaultValue(member.Type(), value)) continue;
        }

        if (member.HasNameRule) {
            Name(member.JsonName);
        } else if (_settings.Names == Naming::AsDeclared) {
            Name(member.Name);
        } else {
            Name(ApplyNaming(_settings.Names, member.Name));
        }
        if (member.Form.Write) {
            member.Form.Write(*this, value);
        } else {
            WriteValue(member.Type(), value, member.EnumsAsNames);
        }
    }
}

void JsonWriter::StartObject() {
    Open('{');
}

void JsonWriter::EndObject() {
    Close('{', '}');
}

void JsonWriter::StartArray() {
    Open('[');
}

void JsonWriter::EndArray() {
    Close('[', ']');
}

JsonWriter& JsonWriter::Name(std::string_view name) {
    // A name needs an object as the innermost open bracket, and no other name may be waiting for
    // its value.
    if (!_open.ends_with('{') || _isAfterName) throw JsonError("A name is written where none can stand.");
    BeginEntry();
    Quote(name);
    _text += ':';
    if (_settings.Indented) _text += ' ';
    _isAfterName = true;
    return *this;
}

void JsonWriter::Null() {
    Raw("null");
}

void JsonWriter::Text(std::string_view text) {
    BeginValue();
    Quote(text);
}

void JsonWriter::Raw(std::string_view json) {
    // An empty text would leave a name without a value or a comma without an entry. Beyond that
    // `json` is not checked, so the caller answers for its being one whole value.
    if (json.empty()) throw JsonError("An empty text is written as a value.");
    BeginValue();
    _text += json;
}

std::string JsonWriter::Finish() {
    // A name still waiting for its value needs no test of its own, because its object is then open
    // too.
    if (_text.empty() || !_open.empty()) throw JsonError("The document is not complete.");
    // The exchange leaves the writer empty and ready for another document.
    return std::exchange(_text, {});
}

// After a name the comma is already done. In an array the value is an entry of its own. Elsewhere
// it can only be the first thing in the document, so an object without a name and a second value
// at the top are both refused.
void JsonWriter::BeginValue() {
    if (std::exchange(_isAfterName, false)) return;
    if (_open.ends_with('[')) return BeginEntry();
    if (!_text.empty()) throw JsonError("A value is written where none can stand.");
}

void JsonWriter::BeginEntry() {
    if (std::exchange(_hasEntries, true)) _text += ',';
    BreakLine();
}

void JsonWriter::Open(char bracket) {
    // What could not be read back is not written; this also ends owners that hold each other in a circle.
    if (_open.size() >= JsonReader::MaxDepth) throw JsonError("The document is nested too deeply.");
    // This must run before the bracket is added to `_open`, for it has to see what surrounds the
    // new value.
    BeginValue();
    _text += bracket;
    _open += bracket;
    _hasEntries = false;
}

void JsonWriter::Close(char opening, char bracket) {
    if (!_open.ends_with(opening) || _isAfterName) throw JsonError("A bracket is closed where none can be.");
    // The bracket goes from `_open` before the line break, so that it is indented like the line
    // that opened it.
    _open.pop_back();
    // One flag serves all levels: whatever was just closed is itself an entry of the level around
    // it, so the flag is true from here on. Its old value tells whether there were entries;
    // without any, {} stays on one line.
    if (std::exchange(_hasEntries, true)) BreakLine();
    _text += bracket;
}

void JsonWriter::BreakLine() {
    if (_settings.Indented) _text.append(1, '\n').append(2 * _open.size(), ' ');
}

void JsonWriter::Quote(std::string_view text) {
    const auto isPlain = [](unsigned char code) { return k_escapes[code] == 0; };
    // The part before the first escape is appended in one go, so a text without escapes never
    // enters the buffer.
    const std::size_t plain = std::find_if_not(text.begin(), text.end(), isPlain) - text.begin();
    _text += '"';
    _text.append(text.data(), plain);
    if (plain < text.size()) AppendEscaped(_text, text.substr(plain));
    _text += '"';
}

std::string ToJson(const TypeInfo& type, const void* value, const JsonSettings& settings) {
    JsonWriter writer(settings);
    writer.WriteValue(type, value);
    return writer.Finish();
}

}  // namespace Orvane
