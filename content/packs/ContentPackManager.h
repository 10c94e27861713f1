#pragma once

// The packs that are in use: one for a name, and one for a folder. Its events are raised inside the call that adds or
// removes, when the registry has changed already. Main thread only.

#include "content/packs/Pack.h"
#include "engine/base/Event.h"

namespace Veskar::Framework::Content {

class ContentPackManager {
public:
    /// Each refuses, with an error, a pack without name, and one whose name or folder is registered; the first also one
    /// that is not valid or bears another name than is expected.
    bool AddPackWithPath(const std::string& path, std::string_view expectedName = {});
    bool AddPackWithPathAndInfo(const std::string& path, std::optional<PackInfo> info);
    bool RemovePackWithPath(const std::string& path, bool logError);

    /// Null when there is none.
    std::shared_ptr<const Pack> GetPack(std::string_view name) const;
    bool HasPack(std::string_view name) const { return _packs.contains(name); }

    Event<std::shared_ptr<const Pack>> OnPackAdded;
    Event<std::shared_ptr<const Pack>> OnPackRemoved;
    /// After either of the two; true for an addition.
    Event<std::shared_ptr<const Pack>, bool> OnPackChanged;

private:
    bool Add(const std::shared_ptr<const Pack>& pack);
    /// Null when it can be added.
    const char* ObjectionTo(const Pack& pack) const;

    NameTable<std::shared_ptr<const Pack>> _packs;
    NameTable<std::string> _packNamesByPath;
};

}  // namespace Veskar::Framework::Content
