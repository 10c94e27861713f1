/*
 * Sums up a tree of files and finds entries in it by path. Sums recurse through SubDirectories;
 * lookups split the path at "/" and go down one directory per part, comparing names exactly. The
 * pointers returned lead into the manifest itself, so they hold only while it lives and is not
 * changed.
 */
#include "content/catalogue/PackManifest.h"

#include <algorithm>
#include <span>

#include "engine/base/Text.h"
#include "engine/json/Json.h"

namespace Veskar::Framework::Content {
namespace {

std::int64_t AddSizes(std::int64_t a, std::int64_t b) {
    std::int64_t sum = 0;
    if (!__builtin_add_overflow(a, b, &sum)) return sum;
    // Two numbers overflow only if they have the same sign, so the sign of b alone tells at which
    // end to stop.
    return b > 0 ? INT64_MAX : INT64_MIN;
}

template <class Entry>
const Entry* FirstNamed(const std::vector<Entry>& entries, const std::string& name) {
    const auto entry = std::ranges::find(entries, name, &Entry::Name);
    return entry == entries.end() ? nullptr : &*entry;
}

const ManifestDirectory* DirectoryAt(const PackManifest& manifest, std::span<const std::string> parts) {
    const ManifestDirectory* directory = manifest.Root ? &*manifest.Root : nullptr;
    for (const std::string& part : parts) {
        // Once a part is not found, the pointer stays null through the remaining parts.
        if (directory) directory = FirstNamed(directory->SubDirectories, part);
    }
    return directory;
}

}  // namespace

std::int64_t ManifestDirectory::DirectorySize() const {
    std::int64_t size = 0;
    for (const ManifestFile& file : Files) size = AddSizes(size, file.Size);
    return size;
}

std::int64_t ManifestDirectory::HierarchySize() const {
    std::int64_t size = DirectorySize();
    for (const ManifestDirectory& directory : SubDirectories) size = AddSizes(size, directory.HierarchySize());
    return size;
}

std::int64_t ManifestDirectory::HierarchyFileCount() const {
    std::int64_t count = std::ssize(Files);
    for (const ManifestDirectory& directory : SubDirectories) count += directory.HierarchyFileCount();
    return count;
}

std::vector<std::string> PackManifest::GetParts(std::string_view path) {
    return Split(path, '/');
}

const ManifestDirectory* PackManifest::GetDirectoryManifest(std::string_view path) const {
    // The empty path is passed on as no parts at all, so DirectoryAt returns the root without
    // comparing a name.
    return DirectoryAt(*this, path.empty() ? std::vector<std::string>() : GetParts(path));
}

const ManifestFile* PackManifest::GetFileManifest(std::string_view path) const {
    if (path.empty()) return nullptr;

    const std::vector<std::string> parts = GetParts(path);
    // For "a/b/c.json" the directories are "a" and "b". A single part leaves an empty span, and
    // the file is looked for in the root.
    const ManifestDirectory* directory = DirectoryAt(*this, std::span(parts).first(parts.size() - 1));
    return directory ? FirstNamed(directory->Files, parts.back()) : nullptr;
}

std::optional<CatalogManifest> CatalogManifest::Parse(std::string_view json) {
    return FromJson<CatalogManifest>(json);
}

}  // namespace Veskar::Framework::Content
