#include "services/datastore/Patching.h"

#include <algorithm>

#include "engine/json/JsonReader.h"
#include "framework/debug/DebugManager.h"

namespace Veskar::Core::DataStore::Patching {
namespace {

const auto k_debug = Debug::DebugManager::GetDebug<ChronologicalSyncService>();

void Apply(const TypeInfo& type, void* record, const std::string& name, const JsonValue& value) {
    const auto member = std::ranges::find(type.Members, name, &MemberInfo::JsonName);
    if (member == type.Members.end() || !member->Type) {
        k_debug->Error("Property " + name + " was not found on type " + type.FullName + ".");
        return;
    }

    // Reading would add to a map, where a patch means to replace it.
    const TypeInfo& memberType = member->Type();
    if (memberType.Clear) memberType.Clear(member->In(record));
    JsonReader reader(value.ToJson());
    reader.Next();
    reader.ReadValue(memberType, member->In(record));
}

}  // namespace

void ChronologicalSyncService::Synchronise(const Definition::RecordType& type, Definition::DataStoreBase& record,
                                           const PatchList& localPatches, const PatchList& remotePatches) {
    PatchList all = localPatches;
    for (const DataStorePatch& patch : remotePatches) {
        if (std::ranges::find(localPatches, patch) == localPatches.end()) all.push_back(patch);
    }
    std::ranges::stable_sort(all, {}, &DataStorePatch::PatchTime);

    for (const DataStorePatch& patch : all) {
        for (const auto& [name, value] : patch.Patches) Apply(type.Info, AnyObject::Of(&record).Address, name, value);
    }
}

}  // namespace Veskar::Core::DataStore::Patching
