#pragma once

// Other text forms for the engine's plain values. A member chooses one in its record's `Describe`, a single call for
// every value of the type:
//
//     rules.Member(&Banner::Tint).Form(ColorConverter::Read, ColorConverter::Write);
//     JsonUtils::Deserialise<Banner>(json, {ConverterOf<ColorConverter>()});
//
// A text that is not of its form throws `FormatError`, a token of the wrong kind `JsonMismatchError`. Brackets and
// prefix are counted, not compared, and parts beyond the last are ignored.

#include "engine/json/Json.h"

namespace Orvane {
struct Curve;
}

namespace Veskar::Framework::Serialisation::JsonConverters {

template <class Converter>
JsonConverter ConverterOf() {
    return JsonConverter::For(Converter::Read, Converter::Write);
}

/// "RGBA(1, 0.5, 0, 1)", which reads back bit for bit.
struct ColorConverter {
    static Colour StringToColor(std::string_view text);
    static void Read(JsonReader& reader, Colour& colour);
    static void Write(JsonWriter& writer, const Colour& colour);
};

/// "(1.5, -2)", which reads back bit for bit.
struct Vector2Converter {
    static Vector2 StringToVector2(std::string_view text);
    static void Read(JsonReader& reader, Vector2& vector);
    static void Write(JsonWriter& writer, const Vector2& vector);
};

/// "(1.5, -2, 0)", which reads back bit for bit.
struct Vector3Converter {
    static Vector3 StringToVector3(std::string_view text);
    static void Read(JsonReader& reader, Vector3& vector);
    static void Write(JsonWriter& writer, const Vector3& vector);
};

/// ["(1.50, -2.00)"]: only two decimals are kept. What is no array reads as empty.
struct Vector2ArrayConverter {
    static void Read(JsonReader& reader, std::vector<Vector2>& vectors);
    static void Write(JsonWriter& writer, const std::vector<Vector2>& vectors);
};

/// ["(1.50, -2.00, 0.00)"]: only two decimals are kept. What is no array reads as empty.
struct Vector3ArrayConverter {
    static void Read(JsonReader& reader, std::vector<Vector3>& vectors);
    static void Write(JsonWriter& writer, const std::vector<Vector3>& vectors);
};

/// "1.02:03:04". It also reads whole days, "5", and sums such as {"Hours": 1, "Minutes": 90}.
struct TimeSpanConverter {
    static TimeSpan ReadTimeSpan(JsonReader& reader);
    static void Read(JsonReader& reader, TimeSpan& span) { span = ReadTimeSpan(reader); }
    static void Write(JsonWriter& writer, const TimeSpan& span) { writer.Text(span.ToString()); }
};

/// {"keys": [{"time": 0, "value": 1, ...}], "preWrapMode": 0, "postWrapMode": 0}, always indented. A key that lacks a
/// member has that of the key before it. Null is the empty curve.
struct AnimationCurveConverter {
    static void Read(JsonReader& reader, Curve& curve);
    static void Write(JsonWriter& writer, const Curve& curve);
};

/// ["Fire", "Ice"]. It also reads numbers, and names in any case. What is no array reads as empty.
template <class T>
struct StringArrayToEnumConverter {
    static void Read(JsonReader& reader, std::vector<T>& members) {
        members.clear();
        if (reader.Token() != JsonToken::StartArray) return;
        reader.ForEachElement([&] { members.push_back(reader.ReadAs<T>()); });
    }

    static void Write(JsonWriter& writer, const std::vector<T>& members) {
        writer.StartArray();
        for (const T& member : members) writer.WriteValue(TypeOf<T>(), &member, /*enumsAsNames=*/true);
        writer.EndArray();
    }
};

}  // namespace Veskar::Framework::Serialisation::JsonConverters
