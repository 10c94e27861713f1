#pragma once

#include <algorithm>
#include <filesystem>
#include <vector>

namespace Veskar::Framework::Content {

/// What lies directly in a folder of the device, in alphabetical order. Links to folders are left out, so that a walk
/// cannot go in circles.
struct FolderListing {
    explicit FolderListing(const std::filesystem::path& folder) {
        for (const std::filesystem::directory_entry& entry : std::filesystem::directory_iterator(folder)) {
            std::error_code leadsNowhere;
            if (entry.is_regular_file(leadsNowhere)) {
                Files.push_back(entry.path());
            } else if (!entry.is_symlink() && entry.is_directory()) {
                Folders.push_back(entry.path());
            }
        }
        std::ranges::sort(Files);
        std::ranges::sort(Folders);
    }

    std::vector<std::filesystem::path> Files;
    std::vector<std::filesystem::path> Folders;
};

}  // namespace Veskar::Framework::Content
