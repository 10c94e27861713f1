#pragma once

// The files of the live-ops folder that a game downloads, and the versioned manifests that list them: those in
// "dlc/VERSION" are that version's, for every device. Like a real file host, it gives a file to whoever has its link.

#include <filesystem>

#include "standins/gameserver/Players.h"

namespace Veskar::StandIns {

struct HostedFile {
    std::string Name;
    std::string Link;
    std::string Md5;
    std::int64_t Size = 0;
};

class Downloads {
public:
    /// An empty folder: there are no files.
    Downloads(Backend& backend, Players& players, std::string folder);

    /// What lies directly in a folder below the live-ops folder, by name. "" is that folder itself.
    std::vector<std::string> FolderNamesIn(const std::string& subfolder) const;
    /// Likewise; all of them, or those with that extension.
    std::vector<HostedFile> FilesIn(const std::string& subfolder, std::string_view extension = "") const;

private:
    std::vector<std::string> NamesIn(const std::string& subfolder, std::filesystem::file_type kind) const;
    bool HasVersion(const std::string& version) const;
    DateTime LastChangeOf(const std::string& version) const;
    Answer TellVersions(const ServedRequest& request) const;
    Answer TellManifest(const ServedRequest& request) const;
    Answer TellFile(const ServedRequest& request) const;

    Backend& _backend;
    std::filesystem::path _folder;
};

}  // namespace Veskar::StandIns
