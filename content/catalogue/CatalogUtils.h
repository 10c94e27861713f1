#pragma once

// Where packs lie: installed ones in the catalogue folder, "DLC" below the base of the plain file system; those of the
// build among the shipped assets, below "PrePackedContent". What the file system refuses is thrown.

#include "content/catalogue/PackManifest.h"

namespace Veskar::Core::FileManagement {
struct IFileSystem;
}

namespace Veskar::Framework::Content {
namespace CatalogUtils {

using Core::FileManagement::IFileSystem;

// Paths of assets.
inline constexpr const char* PrePackedContentResourcesPath = "PrePackedContent";
inline constexpr const char* PrePackedCatalogZipFileResourcesPath = "PrePackedContent/PrePackedContent";

// Where those assets are files.
std::string ResourcesFileSystemPath();
std::string PrePackedContentFileSystemPath();
std::string PrePackedCatalogZipFilePath();

// Full paths on the device.
std::string CatalogPersistentDataPath(const IFileSystem& files);
std::string CatalogManifestPersistentDataPath(const IFileSystem& files);
std::string GetPathInPersistentDataCatalog(const IFileSystem& files, std::string_view path);
std::string PrePackedCatalogPersistentDataZipFilePath(const IFileSystem& files);

bool PersistentDataCatalogExists(const IFileSystem& files);
void DeletePersistentDataCatalog(IFileSystem& files);
void CreateEmptyPersistentDataCatalog(IFileSystem& files);
/// None without a "Catalog.json". A broken one throws a `JsonError`.
[[nodiscard]] std::optional<CatalogManifest> TryLoadCatalogManifestFromCatalogPath(IFileSystem& files);

/// Writes a shipped file to the device, all or nothing. False when the build has no such asset.
bool CopyFromResources(IFileSystem& files, const std::string& resourcesPath, const std::string& path);

/// Makes the catalogue folder from the build's one archive of all packs, unless it exists and `forceCopy` is off. The
/// old content goes only when the new is whole. False, with a warning, when the build has no such archive; one that is
/// no good throws an `ArchiveError`.
bool EnsurePrePackedCatalogIsCreated(IFileSystem& files, bool forceCopy = false);
// Its steps.
bool CopyPrePackedCatalogZipFromResourcesToPersistentData(IFileSystem& files);
void UnzipPrePackedCatalogZipInPersistentData(IFileSystem& files);
void DeletePrePackedCatalogZipFromPersistentData(IFileSystem& files);

}  // namespace CatalogUtils

/// For a game that starts from the build's catalogue each time.
class PrePackedCatalogInstantiator {
public:
    explicit PrePackedCatalogInstantiator(Core::FileManagement::IFileSystem& files) : _files(files) {}

    bool EnsureCatalogIsUnpacked() { return CatalogUtils::EnsurePrePackedCatalogIsCreated(_files, true); }

private:
    Core::FileManagement::IFileSystem& _files;
};

namespace EmulatorUtils {

/// Against the current folder. The folder that it lies in exists afterwards.
std::string CreateAndGetAbsolutePath(const std::string& relativePath);
/// Makes the folder that the path lies in.
void CreateFolderStructure(const std::string& absolutePath);

}  // namespace EmulatorUtils
}  // namespace Veskar::Framework::Content
