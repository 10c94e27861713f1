#include "services/datastore/DataStoreBase.h"

#include "engine/json/JsonWriter.h"

namespace Veskar::Core::DataStore::Definition {

JsonValue PropertyValue::ToJsonValue() const {
    JsonWriter writer;
    writer.WriteValue(Type, Address);
    return JsonValue::Parse(writer.Finish());
}

}  // namespace Veskar::Core::DataStore::Definition
