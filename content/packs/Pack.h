#pragma once

// A folder of content on the device: "Info.json", plain files below "Data", bundles below "AssetBundles". Nobody
// vouches for what "Info.json" says, so every file of a pack is reached through `FindFile`. A pack never changes.

#include "content/packs/PackInfo.h"

namespace Veskar::Framework::Content {

class Pack {
public:
    /// Reads the folder's "Info.json". If that is missing or broken, or bears another name than is expected here, which
    /// is logged, the pack is not valid.
    explicit Pack(std::string fileSystemPath, std::string_view expectedName = {});
    Pack(std::string fileSystemPath, std::optional<PackInfo> info);

    const std::string& FileSystemPath() const { return _fileSystemPath; }
    bool IsValid() const { return _packInfo.has_value(); }
    /// "INVALID_PACK" unless it is valid.
    std::string Name() const { return _packInfo ? _packInfo->Name : "INVALID_PACK"; }
    /// Each may be null.
    const VirtualFolderInfo* VirtualMap() const { return _packInfo ? _packInfo->VirtualMap.get() : nullptr; }
    const OrderedMap<std::string, AssetBundleInfo>* AssetBundles() const {
        return _packInfo ? &_packInfo->AssetBundles : nullptr;
    }

    std::string GetFullPathForPackRelativePath(std::string_view relativePath) const;
    /// Where a full path really leads, through ".." and links. None unless that is a plain file in the pack's folder.
    std::optional<std::string> FindFile(const std::string& fullPath) const;
    /// The whole of such a file. Throws an `Error` when it is missing or unreadable. Any thread may call.
    std::string ReadFile(const std::string& fullPath) const;

private:
    std::optional<PackInfo> LoadPackInfo(std::string_view expectedName) const;

    std::string _fileSystemPath;
    std::optional<PackInfo> _packInfo;
};

}  // namespace Veskar::Framework::Content
