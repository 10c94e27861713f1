#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "framework/serialisation/JsonReaderExtensions.h"
#include "framework/serialisation/jsonconverters/JsonConverters.h"

namespace Veskar::Framework::Serialisation::JsonConverters {
namespace {

TimeSpan ParseSpan(std::string_view text) {
    const std::string trimmed(Trim(text));
    const bool isWholeDays = !Contains(trimmed, ":");
    if (const auto span = TimeSpan::Parse(isWholeDays ? trimmed + ".00:00" : trimmed)) return *span;
    throw FormatError("Expected a span of time: d.hh:mm:ss.");
}

TimeSpan ReadUnits(JsonReader& reader) {
    JsonReaderExtensions::CheckToken(reader, JsonToken::StartObject);
    int days = 0, hours = 0, minutes = 0, seconds = 0;
    const auto countOf = [&](const std::string& unit) -> int& {
        if (unit == "Days") return days;
        if (unit == "Hours") return hours;
        if (unit == "Minutes") return minutes;
        if (unit == "Seconds") return seconds;
        reader.Fail("Unknown time span unit: " + unit);
    };

    for (std::string unit; JsonReaderExtensions::ReadObjectProperty(reader, unit);) {
        int& count = countOf(unit);
        count = JsonReaderExtensions::ReadInteger(reader);
    }
    return TimeSpan::FromDays(days) + TimeSpan::FromHours(hours) + TimeSpan::FromMinutes(minutes) +
           TimeSpan::FromSeconds(seconds);
}

}  // namespace

TimeSpan TimeSpanConverter::ReadTimeSpan(JsonReader& reader) {
    return reader.Token() == JsonToken::String ? ParseSpan(reader.Text()) : ReadUnits(reader);
}

}  // namespace Veskar::Framework::Serialisation::JsonConverters
