/*
 * Gathers the files of a pack together with pieces of JSON that describe them, and joins the two
 * at the end. Data and Bundle go through File for the bytes, and Resource hangs a line for each
 * virtual path into a tree of folders. Info turns that tree and the bundle lines into one JSON
 * text, which Files adds to the list. WriteFiles puts such a list on disk.
 */
#include "tests/support/packs/PackBuilder.h"

#include <filesystem>
#include <fstream>

#include <sys/stat.h>

#include "content/packs/VirtualUtils.h"
#include "engine/base/Format.h"
#include "engine/json/Json.h"

namespace Veskar::Framework::Content {

// "Data/" is put before the stored name only: "Texts/Hello.txt" lies at "Data/Texts/Hello.txt",
// while the map gives "Texts/Hello.txt" as both its virtual and its file system path.
PackBuilder& PackBuilder::Data(const std::string& path, std::string content, int priority) {
    return File({"Data/" + path, std::move(content)})
        .Resource(path, VirtualResourceType::ConventionalData, path, "", priority);
}

PackBuilder& PackBuilder::Bundle(const std::string& name, const std::vector<ZipEntry>& entries,
                                 AssetBundleRetentionMode mode, const std::vector<std::string>& dependencies) {
    for (const ZipEntry& entry : entries) {
        Resource(entry.Name, VirtualResourceType::AssetBundleResource, entry.Name, name);
    }
    // In these formats a doubled brace stands for a literal one. The result is a member of a JSON
    // object, key included, so that Info can simply join the members with commas.
    _bundles.push_back(Format(R"({0}: {{"RetentionMode": {1}, "Dependencies": {2}}})", ToJson(name),
                              static_cast<int>(mode), ToJson(dependencies)));
    return File({"AssetBundles/" + name, ZipOf(entries)});
}

PackBuilder& PackBuilder::Resource(const std::string& path, VirtualResourceType type, const std::string& fileSystemPath,
                                   const std::string& bundle, int priority) {
    const std::vector<std::string> segments = VirtualUtils::SplitVirtualPath(path);
    Folder* folder = &_root;
    // Stops before the last segment, which names the resource itself. For "Icons/Flake.json" only
    // "Icons" becomes a folder, and the index operator makes it if it is not there yet. The path
    // needs at least one segment, as back() is read below.
    for (std::size_t index = 0; index + 1 < segments.size(); ++index) folder = &folder->SubFolders[segments[index]];

    folder->Resources.push_back(Format(
        R"({0}: {{"Name": {0}, "FileSystemPath": {1}, "Type": {2}, "Pack": {3}, "Priority": {4}, "AssetBundle": {5}}})",
        ToJson(segments.back()), ToJson(fileSystemPath), static_cast<int>(type), ToJson(_name), priority,
        bundle.empty() ? "null" : ToJson(bundle)));
    return *this;
}

PackBuilder& PackBuilder::File(ZipEntry file) {
    // Replaces the bytes alone. Lines that an earlier call put into the virtual map or among the
    // bundles stay.
    std::erase_if(_files, [&](const ZipEntry& other) { return other.Name == file.Name; });
    _files.push_back(std::move(file));
    return *this;
}

std::string PackBuilder::Folder::Json(const std::string& name) const {
    std::vector<std::string> folders;
    // Each subfolder is written with its key twice, as the member's key here and as "Name" inside.
    // The root has no key and gets an empty name from Info.
    for (const auto& [key, folder] : SubFolders) folders.push_back(ToJson(key) + ": " + folder.Json(key));
    return Format(R"({{"Name": {0}, "VirtualResources": {{{1}}}, "VirtualSubFolders": {{{2}}}}})", ToJson(name),
                  Join(Resources, ", "), Join(folders, ", "));
}

std::string PackBuilder::Info() const {
    return Format(R"({{"Name": {0}, "VirtualMap": {1}, "AssetBundles": {{{2}}}}})", ToJson(_name), _root.Json(""),
                  Join(_bundles, ", "));
}

std::vector<ZipEntry> PackBuilder::Files() const {
    // Works on a copy, so the builder can be extended and asked again without an old Info.json in
    // its list.
    std::vector<ZipEntry> files = _files;
    files.push_back({"Info.json", Info()});
    return files;
}

void WriteFiles(const std::string& folder, const std::vector<ZipEntry>& files) {
    for (const ZipEntry& file : files) {
        const std::filesystem::path path = folder + '/' + file.Name;
        // An output stream makes no folders, so they have to exist before the file is opened.
        std::filesystem::create_directories(path.parent_path());
        if (S_ISLNK(file.Mode)) {
            // The content of a link entry is its target. Unlike the stream below, which
            // overwrites, this throws if the path is already taken.
            std::filesystem::create_symlink(file.Content, path);
        } else {
            std::ofstream(path, std::ios::binary) << file.Content;
        }
    }
}

}  // namespace Veskar::Framework::Content
