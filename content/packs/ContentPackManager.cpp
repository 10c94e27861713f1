/*
 * Keeps packs under two keys, name and file system path, and announces each change. Both ways of
 * adding end in `Add`, which asks `ObjectionTo` first and touches the tables only when there is no
 * objection. The two tables are filled and emptied together, and removal relies on that: it finds
 * the name by the path, then takes the pack by that name.
 */
#include "content/packs/ContentPackManager.h"

#include "framework/logging/LogUtils.h"

namespace Veskar::Framework::Content {

using Logging::LogUtils;

bool ContentPackManager::AddPackWithPath(const std::string& path, std::string_view expectedName) {
    const auto pack = std::make_shared<const Pack>(path, expectedName);
    if (pack->IsValid()) return Add(pack);

    LogUtils::ErrorLog("Couldn't create a valid pack object from data at path " + path);
    return false;
}

bool ContentPackManager::AddPackWithPathAndInfo(const std::string& path, std::optional<PackInfo> info) {
    return Add(std::make_shared<const Pack>(path, std::move(info)));
}

bool ContentPackManager::Add(const std::shared_ptr<const Pack>& pack) {
    if (const char* objection = ObjectionTo(*pack)) {
        LogUtils::ErrorLog(
            Format("Couldn't add pack {0} with path {1} as {2}", pack->Name(), pack->FileSystemPath(), objection));
        return false;
    }

    _packs.emplace(pack->Name(), pack);
    _packNamesByPath.emplace(pack->FileSystemPath(), pack->Name());
    OnPackAdded.Raise(pack);
    OnPackChanged.Raise(pack, true);
    return true;
}

// The name is tested before the path, so a pack that clashes on both is refused for its name.
const char* ContentPackManager::ObjectionTo(const Pack& pack) const {
    if (pack.Name().empty()) return "it has no name";
    if (HasPack(pack.Name())) return "its name is already tracked by the manager";
    if (_packNamesByPath.contains(pack.FileSystemPath())) return "its path is already tracked by the manager";
    return nullptr;
}

bool ContentPackManager::RemovePackWithPath(const std::string& path, bool logError) {
    const auto name = _packNamesByPath.extract(path);
    if (!name) {
        if (logError) {
            LogUtils::ErrorLog(Format("Couldn't remove pack with path {0} as it isn't tracked by the manager", path));
        }
        return false;
    }

    // The name must still be in `_packs`, since an empty node has no `mapped()`. The local pointer
    // keeps the pack alive through both events, after the registry has let go of it.
    const std::shared_ptr<const Pack> pack = _packs.extract(name.mapped()).mapped();
    OnPackRemoved.Raise(pack);
    OnPackChanged.Raise(pack, false);
    return true;
}

std::shared_ptr<const Pack> ContentPackManager::GetPack(std::string_view name) const {
    const auto known = _packs.find(name);
    return known == _packs.end() ? nullptr : known->second;
}

}  // namespace Veskar::Framework::Content
