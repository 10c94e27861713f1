#pragma once

#include "engine/reflect/TypeInfo.h"
#include "framework/prerequisites/PrerequisiteCollection.h"

namespace Veskar::Framework::Prerequisites {

/// Each entry's data is a document of its own: the settings and converters of the one around it do not reach it.
struct PrerequisiteCollectionJsonConverter {
    /// Null is the empty collection. A "Type" that is no registered condition, or comes after its "Data", fails.
    static void Read(JsonReader& reader, PrerequisiteCollection& collection);
    /// An entry that cannot be written is logged and left out.
    static void Write(JsonWriter& writer, const PrerequisiteCollection& collection);
};

}  // namespace Veskar::Framework::Prerequisites
