#pragma once

// The description of a catalogue and of its packs' files, as "Catalog.json" holds it. It is only carried: no name in a
// `PackManifest` is ever opened, and no hash compared. Sums of sizes stop at the ends of 64 bits.

#include <cstdint>
#include <optional>

#include "engine/base/OrderedMap.h"
#include "engine/reflect/Members.h"

namespace Veskar::Framework::Content {

struct ManifestFile {
    std::string Name;
    std::string Hash;
    std::int64_t Size = 0;
    ORVANE_MEMBERS(ManifestFile, (), Name, Hash, Size)
};

struct ManifestDirectory {
    /// Of its own files.
    std::int64_t DirectorySize() const;
    /// With all that lies below it.
    std::int64_t HierarchySize() const;
    std::int64_t HierarchyFileCount() const;

    std::string Name;
    std::vector<ManifestFile> Files;
    std::vector<ManifestDirectory> SubDirectories;
    ORVANE_MEMBERS(ManifestDirectory, (), Name, Files, SubDirectories)
};

struct PackManifest {
    static std::vector<std::string> GetParts(std::string_view path);

    std::int64_t TotalFiles() const { return Root ? Root->HierarchyFileCount() : 0; }
    std::int64_t TotalSize() const { return Root ? Root->HierarchySize() : 0; }
    /// Each is null when there is none. The empty path names the root.
    const ManifestDirectory* GetDirectoryManifest(std::string_view path) const;
    const ManifestFile* GetFileManifest(std::string_view path) const;

    std::string Name;
    std::optional<ManifestDirectory> Root;
    ORVANE_MEMBERS(PackManifest, (), Name, Root)
};

struct CatalogManifestPack {
    std::int64_t Size = 0;  // of the pack's archive
    std::string Hash;
    std::optional<PackManifest> Manifest;
    ORVANE_MEMBERS(CatalogManifestPack, (), Size, Hash, Manifest)
};

struct CatalogManifest {
    /// None for an empty text and the bare null. Throws a `JsonError`.
    [[nodiscard]] static std::optional<CatalogManifest> Parse(std::string_view json);

    /// By request key: the pack's name and an extension.
    std::optional<OrderedMap<std::string, CatalogManifestPack>> Packs;
    ORVANE_MEMBERS(CatalogManifest, (), Packs)
};

}  // namespace Veskar::Framework::Content
