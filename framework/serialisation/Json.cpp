#include "framework/serialisation/Json.h"

namespace Veskar::Core::Serialisation {

std::shared_ptr<void> Json::Deserialize(std::string_view json, const TypeInfo& type, const JsonSettings& settings) {
    if (!type.Create) throw ArgumentError("type", type.FullName + " cannot be made without arguments.");

    const std::shared_ptr<void> object(type.Create(), type.Destroy);
    return PopulateFromJson(json, type, object.get(), settings) ? object : nullptr;
}

std::string Json::TextOf(const JsonValue& json) {
    return json.Kind() == JsonKind::Text ? json.Text() : json.ToJson();
}

}  // namespace Veskar::Core::Serialisation
