/*
 * Works out where packs and the build's archive lie, and turns that archive into the catalogue
 * folder on the device. The path functions build on one another, so the steps that copy, unzip and
 * delete the archive agree on its place without handing it on. `EnsurePrePackedCatalogIsCreated`
 * runs those steps in their order. The functions keep no state: what has been done shows only in
 * the files.
 */
#include "content/catalogue/CatalogUtils.h"

#include <filesystem>

#include "content/catalogue/WholeFolders.h"
#include "content/packs/PackUtils.h"
#include "engine/assets/Assets.h"
#include "engine/base/ScopeExit.h"
#include "engine/device/Device.h"
#include "framework/logging/LogUtils.h"
#include "services/files/FileSystem.h"

namespace Veskar::Framework::Content {
namespace CatalogUtils {

std::string ResourcesFileSystemPath() {
    return Device::ShippedFolder();
}

std::string PrePackedContentFileSystemPath() {
    return ResourcesFileSystemPath() + '/' + PrePackedContentResourcesPath;
}

// An asset's path has no extension but its file does: "PrePackedContent/PrePackedContent" becomes
// "PrePackedContent/PrePackedContent.zip" below the shipped folder.
std::string PrePackedCatalogZipFilePath() {
    return ResourcesFileSystemPath() + '/' + PrePackedCatalogZipFileResourcesPath + ".zip";
}

std::string CatalogPersistentDataPath(const IFileSystem& files) {
    return files.GetPath("DLC");
}

std::string CatalogManifestPersistentDataPath(const IFileSystem& files) {
    return GetPathInPersistentDataCatalog(files, PackUtils::k_catalogManifestFileName);
}

std::string GetPathInPersistentDataCatalog(const IFileSystem& files, std::string_view path) {
    return Format("{0}/{1}", CatalogPersistentDataPath(files), path);
}

// The archive gets a path of its own and not one inside "DLC", so replacing that folder does not
// touch the file it is being filled from.
std::string PrePackedCatalogPersistentDataZipFilePath(const IFileSystem& files) {
    return files.GetPath("PrePackedContent.zip");
}

bool PersistentDataCatalogExists(const IFileSystem& files) {
    return files.DirectoryExists(CatalogPersistentDataPath(files));
}

void DeletePersistentDataCatalog(IFileSystem& files) {
    WholeFolders::Delete(files, CatalogPersistentDataPath(files));
}

void CreateEmptyPersistentDataCatalog(IFileSystem& files) {
    DeletePersistentDataCatalog(files);
    files.CreateDirectory(CatalogPersistentDataPath(files));
}

std::optional<CatalogManifest> TryLoadCatalogManifestFromCatalogPath(IFileSystem& files) {
    const std::string path = CatalogManifestPersistentDataPath(files);
    if (!files.FileExists(path)) return std::nullopt;
    return CatalogManifest::Parse(files.LoadFile(path));
}

bool CopyFromResources(IFileSystem& files, const std::string& resourcesPath, const std::string& path) {
    const TextAsset* asset = Assets::Load<TextAsset>(resourcesPath);
    if (!asset) return false;

    // Runs on every way out, so the asset is unloaded even when `SaveFile` throws.
    const ScopeExit unload([asset] { Assets::Unload(*asset); });
    files.SaveFile(path, asset->Bytes());
    return true;
}

bool EnsurePrePackedCatalogIsCreated(IFileSystem& files, bool forceCopy) {
    // Has to come before the existence test, which would otherwise judge the folder as it was
    // before the recovery.
    WholeFolders::Recover(files, CatalogPersistentDataPath(files));
    // Only existence counts, not content: after `CreateEmptyPersistentDataCatalog` a call without
    // `forceCopy` gives true and unpacks nothing.
    if (!forceCopy && PersistentDataCatalogExists(files)) return true;
    if (!CopyPrePackedCatalogZipFromResourcesToPersistentData(files)) return false;

    // If this throws, the archive stays behind. The next copy deletes it before writing a new one.
    UnzipPrePackedCatalogZipInPersistentData(files);
    DeletePrePackedCatalogZipFromPersistentData(files);
    return true;
}

bool CopyPrePackedCatalogZipFromResourcesToPersistentData(IFileSystem& files) {
    // Goes first so that, when the build has no such asset, no archive of an earlier run is left
    // to be taken for the new one.
    DeletePrePackedCatalogZipFromPersistentData(files);
    if (CopyFromResources(files, PrePackedCatalogZipFileResourcesPath,
                          PrePackedCatalogPersistentDataZipFilePath(files)))
        return true;

    Logging::LogUtils::WarningLog(
        Format("Failed to load pre-packed catalog asset {0}", PrePackedCatalogZipFileResourcesPath));
    return false;
}

void UnzipPrePackedCatalogZipInPersistentData(IFileSystem& files) {
    WholeFolders::Unzip(files, PrePackedCatalogPersistentDataZipFilePath(files), CatalogPersistentDataPath(files));
}

void DeletePrePackedCatalogZipFromPersistentData(IFileSystem& files) {
    files.DeleteFile(PrePackedCatalogPersistentDataZipFilePath(files));
}

}  // namespace CatalogUtils

std::string EmulatorUtils::CreateAndGetAbsolutePath(const std::string& relativePath) {
    const std::string path = Core::FileManagement::FileSystem::GetFullPath(relativePath);
    CreateFolderStructure(path);
    return path;
}

void EmulatorUtils::CreateFolderStructure(const std::string& absolutePath) {
    // Makes every missing level and accepts those that exist. "/a/b/c.json" makes "/a/b" but not
    // the file.
    std::filesystem::create_directories(std::filesystem::path(absolutePath).parent_path());
}

}  // namespace Veskar::Framework::Content
