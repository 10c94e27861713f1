/*
 * Reads and lists the files of assets from a folder, a zip archive or memory, all behind one
 * interface with names relative to the root. A missing file gives none, while one that is there
 * but too large or unreadable throws, so that callers can tell the two apart. The path helpers at
 * the end define which paths are accepted and how a name is cut into path, extension and last
 * word.
 */
#include "engine/assets/AssetFiles.h"

#include <algorithm>
#include <filesystem>
#include <fstream>

#include <zip.h>

#include "engine/base/Errors.h"
#include "engine/base/Text.h"

namespace Orvane {
namespace {

namespace fs = std::filesystem;

// With `Skip` no further slash may follow the folder: in "Data/" the name "Data/Runner.json"
// counts, "Data/Old/Runner.json" does not.
bool IsIn(std::string_view name, std::string_view folder, Subfolders subfolders) {
    return name.starts_with(folder) && (subfolders == Subfolders::Enter || name.find('/', folder.size()) == name.npos);
}

std::string RoomFor(std::uintmax_t size) {
    // Tested before the memory is taken, since the size is only what the file system or the
    // archive states.
    if (size > IAssetFiles::MaxBytes) throw Error("the file is too large");
    return std::string(size, '\0');
}

class FolderFiles final : public IAssetFiles {
public:
    explicit FolderFiles(std::string_view root) : _root(std::string(root) + '/') {}

    std::optional<std::string> Read(const std::string& name) override {
        std::error_code failure;
        const std::uintmax_t size = fs::file_size(_root + name, failure);
        // A folder has no file size either, so it counts as missing too.
        if (failure) return std::nullopt;

        std::string bytes = RoomFor(size);
        std::ifstream file(_root + name, std::ios::binary);
        // Fails if the file did not open or has become shorter than its stated size. An empty file
        // passes, as reading no bytes succeeds.
        if (!file.read(bytes.data(), std::ssize(bytes))) throw Error("the file cannot be read");
        return bytes;
    }

    std::vector<std::string> List(const std::string& folder, Subfolders subfolders) override {
        std::vector<std::string> names;
        std::error_code failure, ignored;
        // A folder that does not exist sets `failure` at once and gives an empty list.
        for (fs::recursive_directory_iterator entry(_root + folder, failure), end; !failure && entry != end;
             entry.increment(failure)) {
            // Must come before the increment, which is what would step into the folder.
            if (subfolders == Subfolders::Skip) entry.disable_recursion_pending();
            // Has an error code of its own, so that one entry that cannot be examined is passed
            // over without ending the loop.
            if (entry->is_regular_file(ignored)) names.push_back(entry->path().string().substr(_root.size()));
        }
        return names;
    }

private:
    std::string _root;
};

class ArchiveFiles final : public IAssetFiles {
public:
    // Owns the archive from here on. Discarding closes it without writing anything back.
    explicit ArchiveFiles(zip_t* archive) : _archive(archive, &zip_discard) {}

    std::optional<std::string> Read(const std::string& name) override {
        zip_stat_t entry;
        if (zip_stat(_archive.get(), name.c_str(), 0, &entry) != 0) return std::nullopt;

        std::string bytes = RoomFor(entry.size);
        const std::unique_ptr<zip_file_t, decltype(&zip_fclose)> file(zip_fopen_index(_archive.get(), entry.index, 0),
                                                                      &zip_fclose);
        // The checksum is tested by the read that finds the end.
        char beyond = 0;
        // The extra read gives 1 if the entry holds more than its stated size and -1 if it fails;
        // only 0 is a proper end.
        if (!file || zip_fread(file.get(), bytes.data(), bytes.size()) != std::ssize(bytes) ||
            zip_fread(file.get(), &beyond, 1) != 0) {
            throw Error("the entry is damaged");
        }
        return bytes;
    }

    std::vector<std::string> List(const std::string& folder, Subfolders subfolders) override {
        std::vector<std::string> names;
        for (zip_int64_t index = 0, count = zip_get_num_entries(_archive.get(), 0); index < count; ++index) {
            const char* name = zip_get_name(_archive.get(), index, 0);
            if (name && IsIn(name, folder, subfolders)) names.emplace_back(name);
        }
        return names;
    }

private:
    std::unique_ptr<zip_t, decltype(&zip_discard)> _archive;
};

}  // namespace

std::optional<std::string> MemoryFiles::Read(const std::string& name) {
    const auto file = Files.find(name);
    return file == Files.end() ? std::nullopt : std::optional(file->second);
}

std::vector<std::string> MemoryFiles::List(const std::string& folder, Subfolders subfolders) {
    std::vector<std::string> names;
    for (const auto& [name, content] : Files) {
        if (IsIn(name, folder, subfolders)) names.push_back(name);
    }
    return names;
}

std::unique_ptr<IAssetFiles> OpenAssetFolder(std::string_view folder) {
    return std::make_unique<FolderFiles>(folder);
}

std::unique_ptr<IAssetFiles> OpenAssetArchive(const std::string& file) {
    zip_t* archive = zip_open(file.c_str(), ZIP_RDONLY, nullptr);
    return archive ? std::make_unique<ArchiveFiles>(archive) : nullptr;
}

bool IsProperAssetPath(std::string_view path) {
    constexpr std::size_t k_longest = 1024;
    if (path.empty() || path.size() > k_longest) return false;
    // The length is given because the second character is a zero, at which a plain literal would
    // end.
    if (path.find_first_of(std::string_view("\\\0", 2)) != path.npos) return false;
    // An empty word comes from a slash at the start or two in a row; a leading dot covers "." and
    // ".." as well as hidden files.
    return std::ranges::none_of(Split(path, '/'),
                                [](const std::string& word) { return word.empty() || word[0] == '.'; });
}

std::string_view WithoutExtension(std::string_view name) {
    // Looks for the slash too, so that a dot in a folder's name is left alone: "Data.old/Runner"
    // stays whole, and "Runner.old.json" becomes "Runner.old".
    const std::size_t last = name.find_last_of("./");
    return last != name.npos && name[last] == '.' ? name.substr(0, last) : name;
}

std::string_view LastWordOf(std::string_view path) {
    // Without a slash `rfind` gives `npos`, which plus 1 is 0: the whole path.
    return path.substr(path.rfind('/') + 1);
}

}  // namespace Orvane
