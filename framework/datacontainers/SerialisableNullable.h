#pragma once

#include "engine/json/Json.h"

namespace Veskar::Framework::Serialisation::JsonConverters {
template <class T>
struct SerialisableNullableConverter;
}

namespace Veskar::Framework::DataContainers {

/// A plain value and a flag that says whether it counts. Unlike an `optional`, it keeps the value while the flag is
/// off. In JSON it is the bare value, or null.
template <class T>
class SerialisableNullable {
public:
    SerialisableNullable() = default;
    SerialisableNullable(T value) : _value(value), _hasValue(true) {}
    SerialisableNullable(std::optional<T> value) : _value(value.value_or(T())), _hasValue(value.has_value()) {}
    operator std::optional<T>() const { return _hasValue ? std::optional(_value) : std::nullopt; }

    bool HasValue() const { return _hasValue; }
    void SetHasValue(bool hasValue) { _hasValue = hasValue; }
    /// Neither of the two minds the flag.
    T Value() const { return _value; }
    void SetValue(T value) { _value = value; }

    T GetValueOrFallback(T fallback) const { return _hasValue ? _value : fallback; }
    /// An empty one equals nothing.
    bool operator==(const T& other) const { return _hasValue && _value == other; }

    static void Describe(RulesOf<SerialisableNullable>& rules) {
        using Converter = Serialisation::JsonConverters::SerialisableNullableConverter<T>;
        rules.Form(Converter::Read, Converter::Write);
    }

private:
    T _value{};
    bool _hasValue = false;
    ORVANE_MEMBERS(SerialisableNullable, (), _value, _hasValue)
};

}  // namespace Veskar::Framework::DataContainers

namespace Veskar::Framework::Serialisation::JsonConverters {

template <class T>
struct SerialisableNullableConverter {
    using Nullable = DataContainers::SerialisableNullable<T>;

    /// Null, and a value of another kind, read as empty. One of the right kind that does not fit fails the read.
    static void Read(JsonReader& reader, Nullable& nullable) {
        nullable = CanHold(reader.Token()) ? Nullable(reader.ReadAs<T>()) : Nullable();
    }

    static void Write(JsonWriter& writer, const Nullable& nullable) {
        if (!nullable.HasValue()) return writer.Null();
        writer.Write(nullable.Value());
    }

private:
    static bool CanHold(JsonToken token) {
        if (std::is_same_v<T, bool>) return token == JsonToken::Boolean;
        if (std::is_integral_v<T>) return token == JsonToken::Integer;
        return token != JsonToken::Null;
    }
};

}  // namespace Veskar::Framework::Serialisation::JsonConverters

template <class T>
struct std::hash<Veskar::Framework::DataContainers::SerialisableNullable<T>> {
    std::size_t operator()(const auto& nullable) const { return std::hash<T>()(nullable.Value()); }
};
