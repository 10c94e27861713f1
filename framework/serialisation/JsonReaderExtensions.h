#pragma once

// Steps that check the kind of each token, for forms that are read by hand. Each throws `JsonMismatchError` and
// leaves the reader where it stopped.
//
//     CheckToken(reader, JsonToken::StartObject);
//     for (std::string name; ReadObjectProperty(reader, name);) counts[name] = ReadInteger(reader);

#include "engine/json/JsonReader.h"

namespace Veskar::Framework::Serialisation::JsonReaderExtensions {

void CheckToken(const JsonReader& reader, JsonToken kind);
/// False at the end of the input.
bool ReadAndSkipComments(JsonReader& reader);
void ReadAndCheckToken(JsonReader& reader, JsonToken kind);

/// Moves to the next name, which no comment may precede. False, with an empty name, at the end of the object.
bool ReadObjectProperty(JsonReader& reader, std::string& propertyName);
std::string ReadString(JsonReader& reader);
/// Throws `std::overflow_error` for a number that needs more than 32 bits.
int ReadInteger(JsonReader& reader);

}  // namespace Veskar::Framework::Serialisation::JsonReaderExtensions
