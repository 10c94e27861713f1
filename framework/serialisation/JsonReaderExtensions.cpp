#include "framework/serialisation/JsonReaderExtensions.h"

#include "engine/base/Format.h"
#include "engine/base/Text.h"

namespace Veskar::Framework::Serialisation::JsonReaderExtensions {

void CheckToken(const JsonReader& reader, JsonToken kind) {
    if (reader.Token() != kind) reader.Fail("Expected " + ToText(kind));
}

bool ReadAndSkipComments(JsonReader& reader) {
    return reader.Next();
}

void ReadAndCheckToken(JsonReader& reader, JsonToken kind) {
    ReadAndSkipComments(reader);
    CheckToken(reader, kind);
}

bool ReadObjectProperty(JsonReader& reader, std::string& propertyName) {
    reader.Read();
    const bool isName = reader.Token() == JsonToken::PropertyName;
    if (!isName && reader.Token() != JsonToken::EndObject) reader.Fail("Expected object member");

    propertyName = isName ? reader.Text() : "";
    return isName;
}

std::string ReadString(JsonReader& reader) {
    ReadAndCheckToken(reader, JsonToken::String);
    return std::string(reader.Text());
}

int ReadInteger(JsonReader& reader) {
    ReadAndCheckToken(reader, JsonToken::Integer);
    if (const auto number = ParseInt(reader.Text())) return *number;
    throw std::overflow_error("Arithmetic operation resulted in an overflow.");
}

}  // namespace Veskar::Framework::Serialisation::JsonReaderExtensions
