/*
 * Reads and writes the values that hold no others, each chosen by the kind in its type's table.
 * `ReadPlainValue` and `WritePlainValue` are the two entries, and the helpers above them come in
 * pairs, so that what one writes the other takes back. Reading accepts more shapes than writing
 * produces, above all in authored files. A text that does not fit ends in `Fail`, which does not
 * return, so the helpers finish parsing before the target is assigned. `IsNullValue` and
 * `IsDefaultValue` tell the writer what to omit and the reader whether a required member is
 * already filled.
 */
#include "engine/json/PlainValues.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstring>
#include <span>

#include "engine/base/Format.h"
#include "engine/base/FromChars.h"
#include "engine/base/Text.h"
#include "engine/json/JsonValue.h"

namespace Orvane {
namespace {

// The cast checks nothing: the caller must have matched `T` to the kind of the type.
template <class T>
T& As(void* value) {
    return *static_cast<T*>(value);
}

template <class T>
const T& As(const void* value) {
    return *static_cast<const T*>(value);
}

std::int64_t ReadInteger(const JsonReader& reader, const TypeInfo& type) {
    // Unsigned numbers of 8 bytes may be too large for the signed result, so they are parsed on
    // their own and their bits passed on: 18446744073709551615 travels as -1. Whatever does not
    // parse wholly, such as a negative number, goes on to the general way below.
    if (!type.IsSigned && type.Size == 8 && reader.Token() != JsonToken::Comment) {
        std::uint64_t large = 0;
        const std::string_view text = reader.Text();
        const auto [end, failure] = std::from_chars(text.begin(), text.end(), large);
        if (failure == std::errc() && end == text.end()) return static_cast<std::int64_t>(large);
    }

    const std::int64_t number = reader.AsInteger();
    std::int64_t narrowed = 0;
    // The number is stored in the width of the type and read back. In one unsigned byte 300 comes
    // back as 44 and is refused.
    type.SetIntegerAt(&narrowed, number);
    // The sign needs its own test: in 8 unsigned bytes -1 comes back as -1 and would pass.
    if (type.IntegerAt(&narrowed) != number || (number < 0 && !type.IsSigned))
        reader.Fail("the number is out of range");
    return number;
}

/// Several names with commas between them are flags.
std::int64_t ReadEnumValue(const JsonReader& reader, const TypeInfo& type) {
    // A number in quotes counts as a number too, so names are tried only for what is not one.
    if (reader.Token() == JsonToken::Integer || ParseLong(reader.AsText())) return ReadInteger(reader, type);

    std::int64_t value = 0;
    for (const std::string& name : Split(reader.Text(), ',')) {
        const EnumMember* member = type.FindEnumMember(Trim(name));
        if (member) {
            // Values are joined bit by bit: names for 1 and 4 give 5. A single name is the same
            // loop run once.
            value |= member->Value;
            continue;
        }
        if (!reader.AuthoredFile()) reader.Fail("expected a member of " + type.Name);

        std::vector<std::string_view> names;
        // The known names are gathered only for the suggestion in the message, which authored
        // files alone get.
        for (const EnumMember& known : type.EnumMembers) names.push_back(known.Name);
        reader.Fail(Format("unknown {0} \"{1}\"{2}", type.Name, Trim(name), DidYouMean(Trim(name), names)));
    }
    return value;
}

/// Stored and served texts keep a value that has no name. Authored data may have one only where the members leave
/// gaps, as flags do: the other enums serve as indices.
std::int64_t ReadEnum(const JsonReader& reader, const TypeInfo& type) {
    const std::int64_t value = ReadEnumValue(reader, type);
    const std::vector<EnumMember>& members = type.EnumMembers;
    if (!reader.AuthoredFile() || members.empty()) return value;

    // Needs the members in rising order of value, as does the test against the first and last. The
    // values 0, 1, 2 have no gap, so 3 is refused; 1, 2, 4 have one, since 4 - 1 is more than 2,
    // so 7 passes.
    const auto isGap = [](const EnumMember& one, const EnumMember& next) { return next.Value - 1 > one.Value; };
    const bool isBeyond = value < members.front().Value || value > members.back().Value;
    if (isBeyond && std::ranges::adjacent_find(members, isGap) == members.end())
        reader.Fail(Format("no member of {0} has the value {1}", type.Name, value));
    return value;
}

/// Reads a list of `fewest` numbers or more, or an object with members named by `letters`. Gives how many came.
template <class Number>
std::size_t ReadNumbers(JsonReader& reader, std::span<Number> numbers, std::size_t fewest, std::string_view letters) {
    // An object is taken only if there is a letter for every number. A type of six numbers has
    // just four letters, so an object falls through to the failure at the end.
    if (reader.Token() == JsonToken::StartObject && numbers.size() == letters.size()) {
        reader.ForEachMember([&](std::string_view name) {
            const std::size_t index = name.size() == 1 ? letters.find(ToLower(name[0])) : letters.npos;
            // Members that are left out keep the numbers the caller put there: {"y": 2} over 1, 1,
            // 1 gives 1, 2, 1.
            if (index != letters.npos) {
                reader.ReadInto(numbers[index]);
            } else if (reader.AuthoredFile()) {
                reader.Fail(Format("unknown member \"{0}\"", name));
            }
        });
        // An object counts as complete whatever it named, so that `ReadRotation` does not take it
        // for three angles.
        return numbers.size();
    }

    std::size_t count = 0;
    if (reader.Token() == JsonToken::StartArray) {
        reader.ForEachElement([&] {
            // Surplus elements are counted but not stored, which keeps the write inside the span
            // and lets the check below refuse the list.
            if (count < numbers.size()) reader.ReadInto(numbers[count]);
            ++count;
        });
    }
    if (count >= fewest && count <= numbers.size()) return count;
    // Anything that is neither a list nor a fitting object arrives here with a count of 0.
    reader.Fail(fewest == numbers.size() ? Format("expected a list of {0} numbers", fewest)
                                         : Format("expected a list of {0} or {1} numbers", fewest, numbers.size()));
}

template <class Number>
void ReadVector(JsonReader& reader, const TypeInfo& type, void* value) {
    // The storage bounds the types that may come here: six numbers at most, lying side by side
    // without gaps.
    std::array<Number, 6> storage{};
    const std::span<Number> numbers(storage.data(), type.Size / sizeof(Number));
    // The old numbers are copied in first, for an object may name only some of them. They are
    // copied back after the whole read, so a failure leaves the value as it was.
    std::memcpy(storage.data(), value, type.Size);

    const bool isOneForAll = reader.Token() == JsonToken::Integer || reader.Token() == JsonToken::Float;
    // In an authored file a lone 2 stands for 2, 2, 2. Elsewhere it is refused as no list.
    if (isOneForAll && reader.AuthoredFile()) {
        std::ranges::fill(numbers, reader.ReadAs<Number>());
    } else {
        ReadNumbers(reader, numbers, numbers.size(), std::string_view("xyzw").substr(0, numbers.size()));
    }
    std::memcpy(value, storage.data(), type.Size);
}

Quaternion ReadRotation(JsonReader& reader) {
    // The start is the rotation that turns nothing, so an object may leave out any part, and w is
    // then 1.
    float parts[] = {0, 0, 0, 1};
    // Three numbers are angles and four are the parts of the quaternion itself. The writer gives
    // four, so its output is never taken for angles.
    if (ReadNumbers<float>(reader, parts, 3, "xyzw") == 3) return Quaternion::Euler(parts[0], parts[1], parts[2]);
    return {parts[0], parts[1], parts[2], parts[3]};
}

template <class T>
T Expect(const JsonReader& reader, std::optional<T> parsed, const char* example) {
    if (!parsed) reader.Fail(std::string("expected ") + example);
    return *parsed;
}

Colour ReadColour(JsonReader& reader) {
    // Besides the text, a list of three or four numbers or an object by r, g, b and a is accepted.
    // Alpha is 1 if it is not given, the others 0.
    if (reader.Token() == JsonToken::String) return Expect(reader, Colour::FromHex(reader.Text()), "a colour: #RRGGBB");

    float parts[] = {0, 0, 0, 1};
    ReadNumbers<float>(reader, parts, 3, "rgba");
    return {parts[0], parts[1], parts[2], parts[3]};
}

TimeSpan ReadSpan(const JsonReader& reader) {
    // A bare number means seconds in authored files only; elsewhere the text must parse as a span.
    if (reader.AuthoredFile() && reader.Token() != JsonToken::String) return TimeSpan::FromSeconds(reader.AsDouble());
    return Expect(reader, TimeSpan::Parse(reader.AsText()), "a span of time: d.hh:mm:ss");
}

template <class Number>
void WriteFraction(JsonWriter& writer, Number number) {
    // JSON has no literals for these, so they are written as texts.
    if (std::isnan(number)) return writer.Text("NaN");
    if (std::isinf(number)) return writer.Text(number > 0 ? "Infinity" : "-Infinity");

    // The usual 7 or 15 digits where they are enough: the count also decides where exponents begin.
    std::string text = ToText(number);
    // The short text is kept only if it gives the same number again. The double
    // 0.30000000000000004 has 0.3 as its 15 digits, which reads back as another number, so the
    // longer format is used.
    Number readBack = 0;
    FromChars(text.data(), text.data() + text.size(), readBack);
    if (readBack != number) text = Format("{0:R}", number);
    // A whole number gets a fraction, 3 becoming 3.0, so that it reads as a `Float` token and not
    // an `Integer`.
    writer.Raw(text.find_first_of(".E") == text.npos ? text + ".0" : text);
}

void WriteInteger(JsonWriter& writer, const TypeInfo& type, const void* value) {
    const std::int64_t number = type.IntegerAt(value);
    // The cast undoes what `ReadInteger` did to large unsigned numbers: -1 is written as
    // 18446744073709551615 again.
    writer.Raw(type.IsSigned ? std::to_string(number) : std::to_string(static_cast<std::uint64_t>(number)));
}

void WriteEnum(JsonWriter& writer, const TypeInfo& type, const void* value, bool asName) {
    const auto member = std::ranges::find(type.EnumMembers, type.IntegerAt(value), &EnumMember::Value);
    // A value without a member of its own, such as several flags joined, is written as its number,
    // which `ReadEnumValue` accepts.
    if (asName && member != type.EnumMembers.end()) return writer.Text(member->Name);
    WriteInteger(writer, type, value);
}

template <class Number>
void WriteNumbers(JsonWriter& writer, const TypeInfo& type, const void* value) {
    // Takes the value's memory as a row of numbers, so the type must consist of nothing else.
    writer.StartArray();
    for (const Number number : std::span(&As<Number>(value), type.Size / sizeof(Number))) writer.Write(number);
    writer.EndArray();
}

void WriteColour(JsonWriter& writer, const TypeInfo& type, const void* value) {
    const std::string hex = As<Colour>(value).ToHex();
    // The short text is used only if it gives back exactly the same colour; otherwise the numbers
    // are written, so nothing is lost to rounding.
    if (Colour::FromHex(hex) == As<Colour>(value)) return writer.Text(hex);
    WriteNumbers<float>(writer, type, value);
}

}  // namespace

void ReadPlainValue(JsonReader& reader, const TypeInfo& type, void* value) {
    switch (type.Kind) {
        case TypeKind::Bool: As<bool>(value) = reader.AsBool(); break;
        case TypeKind::Integer: type.SetIntegerAt(value, ReadInteger(reader, type)); break;
        case TypeKind::Enum: type.SetIntegerAt(value, ReadEnum(reader, type)); break;
        case TypeKind::Float: As<float>(value) = reader.AsFloat(); break;
        case TypeKind::Double: As<double>(value) = reader.AsDouble(); break;
        case TypeKind::Floats: ReadVector<float>(reader, type, value); break;
        case TypeKind::Integers: ReadVector<int>(reader, type, value); break;
        case TypeKind::Rotation: As<Quaternion>(value) = ReadRotation(reader); break;
        case TypeKind::Colour: As<Colour>(value) = ReadColour(reader); break;
        case TypeKind::Date:
            As<DateTime>(value) = Expect(reader, DateTime::Parse(reader.AsText()), "a date by ISO 8601");
            break;
        case TypeKind::Span: As<TimeSpan>(value) = ReadSpan(reader); break;
        case TypeKind::Version:
            As<Version>(value) = Expect(reader, Version::Parse(reader.AsText()), "a version: 1.2.3");
            break;
        // A null empties the text instead of failing.
        case TypeKind::Text: As<std::string>(value) = reader.Token() == JsonToken::Null ? "" : reader.AsText(); break;
        default: FailAssertion("The value is not a plain one.");
    }
}

void WritePlainValue(JsonWriter& writer, const TypeInfo& type, const void* value, bool enumsAsNames) {
    switch (type.Kind) {
        case TypeKind::Bool: return writer.Raw(As<bool>(value) ? "true" : "false");
        case TypeKind::Integer: return WriteInteger(writer, type, value);
        // Names are used if any one asks for them: the member, the settings or the enum itself.
        case TypeKind::Enum: return WriteEnum(writer, type, value, enumsAsNames || type.EnumsAsNames);
        case TypeKind::Float: return WriteFraction(writer, As<float>(value));
        case TypeKind::Double: return WriteFraction(writer, As<double>(value));
        case TypeKind::Floats:
        case TypeKind::Rotation: return WriteNumbers<float>(writer, type, value);
        case TypeKind::Integers: return WriteNumbers<int>(writer, type, value);
        case TypeKind::Colour: return WriteColour(writer, type, value);
        case TypeKind::Date: return writer.Text(As<DateTime>(value).ToString());
        case TypeKind::Span: return writer.Text(As<TimeSpan>(value).ToString());
        case TypeKind::Version: return writer.Text(As<Version>(value).ToString());
        case TypeKind::Text: return writer.Text(As<std::string>(value));
        default: FailAssertion("The value is not a plain one.");
    }
}

bool IsNullValue(const TypeInfo& type, const void* value) {
    // The size first: telling two types apart compares their names.
    if (type.Size == sizeof(JsonValue) && *type.Id == typeid(JsonValue)) return As<JsonValue>(value).IsNull();
    // A type without `Get` cannot be empty, so it is never null.
    return type.Get && !type.Get(value).Address;
}

bool IsDefaultValue(const TypeInfo& type, const void* value) {
    if (type.Kind == TypeKind::Text) return As<std::string>(value).empty();
    if (type.Kind == TypeKind::Date) return !As<DateTime>(value).IsSet();
    // The bytes are compared, not the values: a float of -0.0 has its sign bit set and is no
    // default, nor is a rotation whose w is 1.
    if (type.IsPlain()) return std::ranges::all_of(std::span(&As<char>(value), type.Size), std::logical_not());
    // What cannot be walked through, such as a record, is default only if it is null; its members
    // are not looked at.
    if (!type.ForEach) return IsNullValue(type, value);

    bool isEmpty = true;
    type.ForEach(value, [&](const void*, const void*) { isEmpty = false; });
    return isEmpty;
}

}  // namespace Orvane
