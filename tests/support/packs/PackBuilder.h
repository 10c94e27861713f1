#pragma once

// Writes the files of a pack, "Info.json" among them. `ZipOf` makes an archive of them, `WriteFiles` a folder.
//
//     PackBuilder("WINTER").Data("Hello.txt", "Hello").Bundle("icons", {{"Flake.json", "{...}"}}).Files()

#include <map>

#include "content/packs/PackInfo.h"
#include "tests/support/dlc/ZipOf.h"

namespace Veskar::Framework::Content {

class PackBuilder {
public:
    explicit PackBuilder(std::string name) : _name(std::move(name)) {}

    /// A plain file, whose virtual path is its path below "Data".
    PackBuilder& Data(const std::string& path, std::string content, int priority = 0);
    /// The name of each entry is its virtual path too.
    PackBuilder& Bundle(const std::string& name, const std::vector<ZipEntry>& entries,
                        AssetBundleRetentionMode mode = AssetBundleRetentionMode::Unspecified,
                        const std::vector<std::string>& dependencies = {});
    /// Only a line of the virtual map.
    PackBuilder& Resource(const std::string& path, VirtualResourceType type, const std::string& fileSystemPath,
                          const std::string& bundle = "", int priority = 0);
    /// Only a file, in place of any of that name.
    PackBuilder& File(ZipEntry file);

    std::string Info() const;
    std::vector<ZipEntry> Files() const;

private:
    struct Folder {
        std::vector<std::string> Resources;  // as members of a JSON object
        std::map<std::string, Folder> SubFolders;

        std::string Json(const std::string& name) const;
    };

    std::string _name;
    Folder _root;
    std::vector<std::string> _bundles;  // likewise
    std::vector<ZipEntry> _files;
};

/// Makes links too.
void WriteFiles(const std::string& folder, const std::vector<ZipEntry>& files);

}  // namespace Veskar::Framework::Content
