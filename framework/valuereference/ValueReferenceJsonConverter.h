#pragma once

#include "engine/json/Json.h"

namespace Veskar::Framework::Utils::ValueReference {

/// Stores a box of `T` as its bare value.
template <class Box, class T>
struct ValueReferenceJsonConverter {
    static void Read(JsonReader& reader, Box& box) { box.SetValue(reader.ReadAs<T>()); }
    static void Write(JsonWriter& writer, const Box& box) { writer.Write(box.Value()); }
    static void ApplyTo(RulesOf<Box>& rules) { rules.Form(Read, Write); }
};

}  // namespace Veskar::Framework::Utils::ValueReference
