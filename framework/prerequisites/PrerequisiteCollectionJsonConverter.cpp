/*
 * Turns a collection into a JSON array and back. For reading, each element goes through ReadEntry,
 * which either lets the reader build the object in the authored manner or finds the class by name,
 * makes an instance and fills it from the data. For writing, each condition becomes text of its
 * own before it enters the array.
 */
#include "framework/prerequisites/PrerequisiteCollectionJsonConverter.h"

#include "framework/prerequisites/PrerequisiteTypes.h"
#include "framework/serialisation/JsonUtils.h"
#include "framework/utils/TypeUtils.h"

namespace Veskar::Framework::Prerequisites {
namespace {

constexpr std::string_view k_typePropertyName = "Type";
constexpr std::string_view k_dataPropertyName = "Data";

// Serves writing only. Reading goes member by member, because the class of the data is known only
// once the name has been read.
struct RawPrerequisite {
    std::string Type;
    std::shared_ptr<IPrerequisite> Data;
    ORVANE_MEMBERS(RawPrerequisite, (), Type, Data)
};

const TypeInfo& ResolvePrerequisiteType(const JsonReader& name) {
    if (const TypeInfo* type = PrerequisiteTypes::Lookup(name.AsText())) return *type;
    name.Fail("expected the name of a registered prerequisite");
}

std::shared_ptr<IPrerequisite> ReadData(JsonReader& reader, const TypeInfo& type) {
    std::shared_ptr<IPrerequisite> condition = Utils::TypeUtils::CreateInstance<IPrerequisite>(type);
    void* members = AnyObject::Of(condition.get()).Address;
    if (reader.AuthoredFile()) {
        reader.ReadValue(type, members);  // only this reader can follow the file's references
    } else {
        PopulateFromJson(reader.RawValue(), type, members);
    }
    return condition;
}

std::shared_ptr<IPrerequisite> CustomPrerequisiteReader(JsonReader& reader) {
    const TypeInfo* type = nullptr;
    std::shared_ptr<IPrerequisite> condition;
    reader.ForEachMember([&](std::string_view name) {
        if (name == k_typePropertyName) type = &ResolvePrerequisiteType(reader);
        if (name != k_dataPropertyName) return;
        if (!type) reader.Fail("\"Type\" must come before \"Data\"");
        condition = ReadData(reader, *type);
    });
    // Still null if the entry had no data; ReadEntry adds it all the same.
    return condition;
}

void ReadEntry(JsonReader& reader, PrerequisiteCollection& collection) {
    // An object with a "$type" may have a member of its own called "Type", so "$type" decides.
    const bool hasEntryForm = reader.FindMember(k_typePropertyName) && !reader.FindMember("$type");
    if (reader.AuthoredFile() && !hasEntryForm) {
        collection.Prerequisites.push_back(reader.ReadAs<std::shared_ptr<IPrerequisite>>());
    } else if (reader.Token() == JsonToken::StartObject) {
        // In a plain document, an element that is no object, such as a null, adds nothing.
        collection.Prerequisites.push_back(CustomPrerequisiteReader(reader));
    }
}

}  // namespace

void PrerequisiteCollectionJsonConverter::Read(JsonReader& reader, PrerequisiteCollection& collection) {
    // Filled aside, so a failure that leaves this function does not touch the caller's collection.
    PrerequisiteCollection read;
    if (reader.Token() != JsonToken::Null) {
        reader.ForEachElement([&] { reader.Attempt([&] { ReadEntry(reader, read); }); });
    }
    collection = std::move(read);
}

void PrerequisiteCollectionJsonConverter::Write(JsonWriter& writer, const PrerequisiteCollection& collection) {
    writer.StartArray();
    for (const auto& condition : collection.Prerequisites) {
        if (!condition) continue;
        const RawPrerequisite entry{PrerequisiteTypes::QualifiedNameOf(*condition), condition};
        // Converted aside, so an entry that fails gives an empty string and leaves nothing half
        // written in the array.
        const std::string json = Serialisation::JsonUtils::ConvertToString(entry, writer.Settings().Indented);
        if (!json.empty()) writer.Raw(json);
    }
    writer.EndArray();
}

}  // namespace Veskar::Framework::Prerequisites
