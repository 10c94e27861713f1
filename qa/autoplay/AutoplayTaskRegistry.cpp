/*
 * Keeps the known task types in one global list and searches it from the front. The three lookups
 * differ only in what they compare, and share FindFirst.
 */
#include "qa/autoplay/AutoplayTaskRegistry.h"

#include "engine/base/Errors.h"

namespace Veskar::AutoplayFramework {

using Entry = AutoplayTaskRegistry::Entry;

void AutoplayTaskRegistry::Add(Entry entry) {
    // Short names have to be unique, since FindByShortName could only ever reach the first of two.
    // Registering the same type again changes nothing, and the first entry stays with its module.
    const Entry* namesake = FindByShortName(entry.Type->Name);
    ORVANE_ASSERT(!namesake || namesake->Type == entry.Type, "Two tasks have the same name");
    if (!namesake) Global<AutoplayTaskRegistry>()._entries.push_back(std::move(entry));
}

const Entry* AutoplayTaskRegistry::Find(std::string_view fullName, std::string_view module) {
    return FindFirst([&](const Entry& entry) { return entry.Type->FullName == fullName && entry.Module == module; });
}

const Entry* AutoplayTaskRegistry::FindByShortName(std::string_view name) {
    return FindFirst([&](const Entry& entry) { return entry.Type->Name == name; });
}

const Entry* AutoplayTaskRegistry::Find(const IAutoplayTask& task) {
    // Through the reference, typeid gives the task's actual class, not the interface.
    return FindFirst([&](const Entry& entry) { return *entry.Type->Id == typeid(task); });
}

// The pointer leads into a vector, so a later Add may leave it dangling; use it before anything
// more is registered.
const Entry* AutoplayTaskRegistry::FindFirst(Callback<bool, const Entry&> matches) {
    for (const Entry& entry : Global<AutoplayTaskRegistry>()._entries)
        if (matches(entry)) return &entry;
    return nullptr;
}

}  // namespace Veskar::AutoplayFramework
