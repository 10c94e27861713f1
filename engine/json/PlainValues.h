#pragma once

// The forms of everything that holds nothing else: flags, numbers, enums, texts, maths, dates.

#include "engine/json/JsonReader.h"
#include "engine/json/JsonWriter.h"

namespace Orvane {

/// The value is left as it was if the text does not fit.
void ReadPlainValue(JsonReader& reader, const TypeInfo& type, void* value);
void WritePlainValue(JsonWriter& writer, const TypeInfo& type, const void* value, bool enumsAsNames);

/// Whether it holds nothing, and whether it is that or zero, false or empty.
bool IsNullValue(const TypeInfo& type, const void* value);
bool IsDefaultValue(const TypeInfo& type, const void* value);

}  // namespace Orvane
