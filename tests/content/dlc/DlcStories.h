#pragma once

// What the tests of this folder share.

#include <filesystem>

#include "engine/assets/Assets.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "services/files/IFileSystem.h"
#include "standins/http/Faults.h"
#include "tests/support/Files.h"
#include "tests/support/dlc/DlcWorld.h"

namespace Veskar::Core::DLCService {

using State = DLCFile::FSMState;
using Names = std::vector<std::string>;
using testing::ElementsAre;
using testing::IsEmpty;

/// The paths of all files below a folder, in alphabetical order.
inline Names FilesBelow(const std::string& folder) {
    Names paths;
    std::error_code missing;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, missing)) {
        if (!entry.is_directory()) paths.push_back(entry.path().lexically_relative(folder));
    }
    std::ranges::sort(paths);
    return paths;
}

/// A manifest of these addresses, for a world that uses no checksums. Those that end in ".zip" are archives.
inline std::shared_ptr<GameContentManifest> ManifestOf(const Names& addresses) {
    const auto manifest = std::make_shared<GameContentManifest>();
    for (const std::string& address : addresses) {
        GameContentFileManifest& entry = manifest->dlc_manifest_list.emplace_back();
        entry.asset_id = entry.source_url = address;
        entry.checksum = "unused";
        entry.size = 1;
        entry.type = address.ends_with(".zip") ? DLCFile::Type::Zip : DLCFile::Type::Asset;
    }
    return manifest;
}

}  // namespace Veskar::Core::DLCService
