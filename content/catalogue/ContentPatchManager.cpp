/*
 * Presents a plain folder to the ContentPackManager as a pack and keeps a record of it by pack
 * name. The record supplies the path by which the pack manager removes the pack again. A name must
 * be free in both places before a patch is applied.
 */
#include "content/catalogue/ContentPatchManager.h"

#include "content/packs/ContentPackManager.h"
#include "content/packs/PackUtils.h"
#include "framework/logging/LogUtils.h"

namespace Veskar::Framework::Content {

bool ContentPatchManager::ApplyPatch(const PatchInfo& info) {
    const char* objection = nullptr;
    if (_patches.contains(info.PackName)) {
        objection = "a patch with the same pack name is already applied";
    } else if (_packManager.HasPack(info.PackName)) {
        objection = "the ContentPackManager already has a pack with this name";
    }
    if (objection) {
        Logging::LogUtils::ErrorLog(Format("Can't apply patch {0} because {1}", info.PackName, objection));
        return false;
    }

    auto packInfo = PackUtils::CreatePackInfoForRawDirectory(info.FileSystemPath, info.PackName, info.VirtualMount);
    if (!packInfo || !_packManager.AddPackWithPathAndInfo(info.FileSystemPath, std::move(packInfo))) return false;

    // Recorded only once the pack manager has accepted the pack, so a refused patch leaves no
    // entry here.
    _patches.emplace(info.PackName, info);
    return true;
}

bool ContentPatchManager::RemovePatch(const std::string& packName) {
    // The entry leaves the table before the pack manager is asked, so the patch is forgotten even
    // when that removal fails.
    const auto patch = _patches.extract(packName);
    if (!patch) {
        Logging::LogUtils::ErrorLog(
            Format("Can't remove patch {0} because no patch with that pack name is currently applied", packName));
        return false;
    }
    if (_packManager.RemovePackWithPath(patch.mapped().FileSystemPath, false)) return true;

    Logging::LogUtils::ErrorLog(Format(
        "Removing patch {0} from ContentPatchManager but ContentPackManager does not recognize the pack", packName));
    return false;
}

}  // namespace Veskar::Framework::Content
