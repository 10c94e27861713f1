#pragma once

// Bases for the server's records: they say how members are named, and that a null in a list of records is logged and
// dropped. A record with further rules calls its base's `Describe` from its own.

#include <string>

#include "engine/base/Orvane.h"

namespace Orvane {
class JsonReader;
struct TypeInfo;
class TypeRules;
}  // namespace Orvane

namespace Veskar::GameManager {

struct PlainRecord {
    static void Describe(TypeRules& rules);
    bool operator==(const PlainRecord&) const = default;
};

struct HyphenatedRecord {
    static void Describe(TypeRules& rules);
    bool operator==(const HyphenatedRecord&) const = default;
};

/// Reads a list of records, or an optional one, without its nulls.
void ReadRecordList(JsonReader& reader, const TypeInfo& type, void* list);

}  // namespace Veskar::GameManager
