#pragma once

// Mounts plain folders as packs: each file is data, under its own name. A patch has priority 0, so it hides what was
// mounted before it at that priority or less. Main thread only.

#include "content/packs/NameTable.h"

namespace Veskar::Framework::Content {

class ContentPackManager;

struct PatchInfo {
    std::string FileSystemPath;
    std::string VirtualMount;  // the virtual folder in which its files appear; empty for the root
    std::string PackName;
};

class ContentPatchManager {
public:
    explicit ContentPatchManager(ContentPackManager& packManager) : _packManager(packManager) {}

    /// Each logs why it gives false.
    bool ApplyPatch(const PatchInfo& info);
    bool RemovePatch(const std::string& packName);

private:
    ContentPackManager& _packManager;
    NameTable<PatchInfo> _patches;  // by pack name
};

}  // namespace Veskar::Framework::Content
