/*
 * Places archives among the assets that ship with a build, together with the list that names them.
 * It also turns a folder, or the entries of an archive, into a map from path to content, so that a
 * test can compare what was shipped with what was unpacked.
 */
#pragma once

// What a build ships, and what is on the device afterwards.

#include <filesystem>

#include "engine/assets/Assets.h"
#include "engine/base/Format.h"
#include "engine/device/TemporaryFolder.h"
#include "engine/json/Json.h"
#include "services/files/FileSystem.h"
#include "tests/support/Files.h"
#include "tests/support/TestWorld.h"
#include "tests/support/packs/PackBuilder.h"
#include "tests/support/packs/TestContentService.h"

namespace Veskar::Framework::Content {

using Core::FileManagement::IFileSystem;
using Core::FileManagement::UnencryptedFileSystem;

struct ShippedArchive {
    std::string Name;
    std::optional<std::string> Bytes;  // none: it is only listed
};

inline void ShipArchives(const std::vector<ShippedArchive>& archives) {
    PostBuildInfo info;
    for (const auto& [name, bytes] : archives) {
        // The name is listed even if the archive has no bytes, which gives a build whose list
        // promises a file that isn't there.
        info.PrePackedZips.push_back(name);
        if (bytes) Assets::AddFile("PrePackedContent/" + name + ".zip", *bytes);
    }
    Assets::AddFile("BuildInfo/PostBuildInfo.json", ToJson(info));
}

inline void ShipCatalogue(const std::vector<ZipEntry>& entries) {
    Assets::AddFile("PrePackedContent/PrePackedContent.zip", ZipOf(entries));
}

/// The content of each file, by its path below the folder.
using Tree = std::map<std::string, std::string>;

inline Tree TreeOf(const std::string& folder) {
    Tree tree;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
        // Paths are taken relative to the folder, so they match the entry names. Folders are left
        // out, which means that an empty one doesn't show.
        if (!entry.is_directory()) tree[entry.path().lexically_relative(folder)] = ContentOf(entry.path());
    }
    return tree;
}

inline Tree TreeOf(const std::vector<ZipEntry>& entries) {
    Tree tree;
    // If a name occurs twice, the later entry wins.
    for (const ZipEntry& entry : entries) tree[entry.Name] = entry.Content;
    return tree;
}

}  // namespace Veskar::Framework::Content
