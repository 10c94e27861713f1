#pragma once

// One entry of a virtual map: what a virtual path leads to, and which pack supplies it.

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Orvane.h"
#include "engine/reflect/Members.h"

namespace Veskar::Framework::Content {

struct VirtualFolderInfo;

/// "Info.json" stores the number.
enum class VirtualResourceType {
    ConventionalData,     // a plain file of the pack
    AssetBundleResource,  // an asset in one of the pack's bundles
    Resources,            // an asset that ships with the game
};
ORVANE_ENUM(VirtualResourceType, ConventionalData, AssetBundleResource, Resources)

struct VirtualResourceInfo {
    struct AssetBundleInfo {
        std::string Name;
    };

    VirtualResourceInfo() = default;
    /// Copies the hidden entries too.
    VirtualResourceInfo(const VirtualResourceInfo& original);
    VirtualResourceInfo& operator=(const VirtualResourceInfo&) = delete;

    /// What follows the last dot of the name; empty without one.
    std::string_view Extension() const;
    std::string_view NameWithoutExtension() const;
    bool CanLoadAsAsset() const;
    bool CanLoadAsData() const;
    /// "Hello.txt (D)"
    std::string GetStructureString() const;

    std::string Name;  // with its extension
    /// By `Type`: the file below the pack's "Data" folder, the entry of its bundle, or the path of a shipped asset.
    std::string FileSystemPath;
    VirtualFolderInfo* VirtualFolder = nullptr;  // null for an entry of "Info.json"
    VirtualResourceType Type = VirtualResourceType::ConventionalData;
    std::string Pack;
    int Priority = 0;  // the larger one wins a conflict
    std::optional<AssetBundleInfo> AssetBundle;
    /// The next entry of this name. Priorities never rise along the chain.
    std::shared_ptr<VirtualResourceInfo> Hides;
};

}  // namespace Veskar::Framework::Content
