#include "framework/datacontainers/StoredPairs.h"

#include "engine/json/JsonReader.h"

namespace Veskar::Framework::DataContainers::Detail {

bool IsAtStoredPairs(const JsonReader& reader) {
    return reader.FindMember("m_keys") || reader.FindMember("m_values");
}

void ReadValue(JsonReader& reader, const TypeInfo& type, void* value) {
    reader.ReadValue(type, value);
}

}  // namespace Veskar::Framework::DataContainers::Detail
