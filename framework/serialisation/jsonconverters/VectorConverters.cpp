#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "framework/serialisation/jsonconverters/JsonConverters.h"

namespace Veskar::Framework::Serialisation::JsonConverters {
namespace {

constexpr char k_divider = ',';

/// The first numbers of those that stand between an opening as long as the given one and the last character.
template <std::size_t Count>
std::array<float, Count> ParseNumbers(std::string_view text, std::string_view opening) {
    const auto malformed = [&] { return FormatError(Format("Expected {0} numbers in {1}...).", Count, opening)); };
    if (text.size() <= opening.size()) throw malformed();

    const auto parts = Split(text.substr(opening.size(), text.size() - opening.size() - 1), k_divider);
    std::array<float, Count> numbers{};
    for (std::size_t index = 0; index != Count; ++index) {
        const auto number = index < parts.size() ? ParseFloat(parts[index]) : std::nullopt;
        if (!number) throw malformed();
        numbers[index] = *number;
    }
    return numbers;
}

template <class Vector>
std::vector<Vector> ReadVectors(JsonReader& reader, Vector (*parse)(std::string_view)) {
    std::vector<Vector> vectors;
    if (reader.Token() != JsonToken::StartArray) return vectors;
    reader.ForEachElement([&] { vectors.push_back(parse(reader.AsText())); });
    return vectors;
}

}  // namespace

Colour ColorConverter::StringToColor(std::string_view text) {
    const auto [red, green, blue, alpha] = ParseNumbers<4>(text, "RGBA(");
    return {red, green, blue, alpha};
}

void ColorConverter::Read(JsonReader& reader, Colour& colour) {
    colour = StringToColor(reader.AsText());
}

void ColorConverter::Write(JsonWriter& writer, const Colour& colour) {
    writer.Text(Format("RGBA({0:R}, {1:R}, {2:R}, {3:R})", colour.r, colour.g, colour.b, colour.a));
}

Vector2 Vector2Converter::StringToVector2(std::string_view text) {
    const auto [x, y] = ParseNumbers<2>(text, "(");
    return {x, y};
}

void Vector2Converter::Read(JsonReader& reader, Vector2& vector) {
    vector = StringToVector2(reader.AsText());
}

void Vector2Converter::Write(JsonWriter& writer, const Vector2& vector) {
    writer.Text(Format("({0:R}, {1:R})", vector.x, vector.y));
}

Vector3 Vector3Converter::StringToVector3(std::string_view text) {
    const auto [x, y, z] = ParseNumbers<3>(text, "(");
    return {x, y, z};
}

void Vector3Converter::Read(JsonReader& reader, Vector3& vector) {
    vector = StringToVector3(reader.AsText());
}

void Vector3Converter::Write(JsonWriter& writer, const Vector3& vector) {
    writer.Text(Format("({0:R}, {1:R}, {2:R})", vector.x, vector.y, vector.z));
}

void Vector2ArrayConverter::Read(JsonReader& reader, std::vector<Vector2>& vectors) {
    vectors = ReadVectors(reader, Vector2Converter::StringToVector2);
}

void Vector2ArrayConverter::Write(JsonWriter& writer, const std::vector<Vector2>& vectors) {
    writer.StartArray();
    for (const Vector2 vector : vectors) writer.Text(Format("({0:F2}, {1:F2})", vector.x, vector.y));
    writer.EndArray();
}

void Vector3ArrayConverter::Read(JsonReader& reader, std::vector<Vector3>& vectors) {
    vectors = ReadVectors(reader, Vector3Converter::StringToVector3);
}

void Vector3ArrayConverter::Write(JsonWriter& writer, const std::vector<Vector3>& vectors) {
    writer.StartArray();
    for (const Vector3 vector : vectors) writer.Text(Format("({0:F2}, {1:F2}, {2:F2})", vector.x, vector.y, vector.z));
    writer.EndArray();
}

}  // namespace Veskar::Framework::Serialisation::JsonConverters
