#pragma once

// What a pack says about itself in its "Info.json". `PackInfoJsonReader.h` shows the file.

#include "content/packs/VirtualFolderInfo.h"
#include "engine/base/OrderedMap.h"

namespace Veskar::Framework::Content {

class Pack;

/// How long a loaded bundle stays; never shorter than a bundle that depends on it. "Info.json" stores the number.
enum class AssetBundleRetentionMode {
    Unspecified,
    ImmediateRelease,  // goes after each load from it
    ReleaseOnSignal,
    ReleaseAndOnSignalAndKillAssets,
    ReferenceCount,  // goes, with its assets, when each load has been released
    ManualRelease,
    ManualReleaseAndKillAssets,
};

namespace AssetBundleUtils {

/// Stands in for `Unspecified`.
inline constexpr auto k_defaultAssetBundleRetentionMode = AssetBundleRetentionMode::ReleaseOnSignal;

constexpr bool ShouldKillAssetsOnAssetBundleReleaseInRetentionMode(AssetBundleRetentionMode mode) {
    using enum AssetBundleRetentionMode;
    return mode == ReleaseAndOnSignalAndKillAssets || mode == ReferenceCount || mode == ManualReleaseAndKillAssets;
}

}  // namespace AssetBundleUtils

struct AssetBundleInfo {
    std::shared_ptr<const Content::Pack> Pack;  // only the bundle manager's copy has it
    std::string UnobfuscatedName;               // for the log
    AssetBundleRetentionMode RetentionMode = AssetBundleRetentionMode::Unspecified;
    std::vector<std::string> Dependencies;  // the bundles to load first, in order
};

struct PackInfo {
    std::string Name;
    std::unique_ptr<VirtualFolderInfo> VirtualMap;  // may be null
    OrderedMap<std::string, AssetBundleInfo> AssetBundles;
};

}  // namespace Veskar::Framework::Content
