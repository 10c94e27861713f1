#pragma once

#include "content/packs/AssetBundleManager.h"
#include "content/packs/ContentAbstractionSystem.h"
#include "engine/device/TemporaryFolder.h"
#include "tests/support/packs/PackBuilder.h"

namespace Veskar::Framework::Content {

/// The content system without a catalogue, over packs in a temporary folder. Make the world first.
struct MountedPacks {
    /// Writes the files into a folder of that name and registers it.
    bool Mount(const std::vector<ZipEntry>& files, const std::string& folder = "pack") {
        WriteFiles(Device / folder, files);
        return Packs.AddPackWithPath(Device / folder);
    }
    bool Unmount(const std::string& folder = "pack") { return Packs.RemovePackWithPath(Device / folder, true); }

    TemporaryFolder Device;
    ContentPackManager Packs;
    AssetBundleManager Bundles{Packs};
    ContentAbstractionSystem CAS{Packs, Bundles};
};

}  // namespace Veskar::Framework::Content
