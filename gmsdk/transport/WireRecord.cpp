/*
 * Replaces the reader of each member that is a list of records, plain or optional, with one that
 * skips nulls. `Describe` installs it once per type, and `ReadRecordList` then runs whenever such
 * a member is read.
 */
#include "gmsdk/transport/WireRecord.h"

#include "engine/json/JsonReader.h"
#include "gmsdk/transport/SdkLog.h"

namespace Veskar::GameManager {
namespace {

bool IsRecordList(const TypeInfo& type) {
    if (type.Kind == TypeKind::Optional) return IsRecordList(type.Element());
    return type.Kind == TypeKind::List && type.Element().Kind == TypeKind::Record;
}

struct RulesForLists : TypeRules {
    void DropNulls() {
        for (MemberInfo& member : _type.Members) {
            const TypeInfo& type = member.Type();
            // The lambda keeps a reference to the member's type, which must therefore outlive the
            // rules.
            if (IsRecordList(type))
                member.Form.Read = [&type](JsonReader& reader, void* list) { ReadRecordList(reader, type, list); };
        }
    }
};

}  // namespace

void PlainRecord::Describe(TypeRules& rules) {
    RulesForLists{rules}.DropNulls();
}

void HyphenatedRecord::Describe(TypeRules& rules) {
    PlainRecord::Describe(rules.Names(Naming::Hyphenated));
}

void ReadRecordList(JsonReader& reader, const TypeInfo& type, void* list) {
    // Clearing comes first, so a null leaves an empty list, or an optional without a value, and
    // old records do not mix with new ones.
    type.Clear(list);
    if (reader.Token() == JsonToken::Null) return;
    if (type.Kind == TypeKind::Optional) {
        // The optional must hold a list before there is an address to read into.
        type.Set(list, nullptr);
        return ReadRecordList(reader, type.Element(), type.Get(list).Address);
    }

    reader.ForEachElement([&] {
        if (reader.Token() == JsonToken::Null) return SdkLog().WarnFormat("Dropped a null record: {0}", reader.Path());
        type.Append(list, [&](void* record) {
            reader.ReadValue(type.Element(), record);
            return true;
        });
    });
}

}  // namespace Veskar::GameManager
