#include "services/datastore/DataStoreBase.h"

#include "engine/json/Json.h"

namespace Veskar::Core::DataStore::Definition {

JsonValue PropertyValue::ToJsonValue() const {
    return JsonValue::Parse(ToJson(Type, Address));
}

}  // namespace Veskar::Core::DataStore::Definition
