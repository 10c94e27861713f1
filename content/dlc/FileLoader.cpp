#include "content/dlc/FileLoader.h"

#include <algorithm>

#include <unicode/uchar.h>

#include "content/dlc/DLCFileDownloader.h"
#include "content/dlc/DLCFileZip.h"
#include "content/dlc/DLCLog.h"
#include "engine/base/Text.h"
#include "engine/net/Address.h"
#include "services/files/Cryptography.h"
#include "services/files/FileSystem.h"

namespace Veskar::Core::DLCService {

using FileManagement::FileSystem;

namespace {

bool HasPlainCharacters(std::string_view name) {
    while (!name.empty()) {
        const char32_t character = TakeCharacter(name);
        if (!u_isalnum(static_cast<UChar32>(character)) && character != '-' && character != '.' && character != '_')
            return false;
    }
    return true;
}

/// Whether it would mean the install folder, the one above, a manifest's cache, or another file while that is being
/// downloaded or saved.
bool IsReservedName(const std::string& name) {
    return name.find_first_not_of('.') == name.npos || std::ranges::count(ManifestCacheNames, name) > 0 ||
           DLCFileDownloader::DestinationOfTemporary(name) || name.ends_with(".draft");
}

}  // namespace

std::shared_ptr<DLCFile> DLCFileFactory::CreateDLCFile(DLCFile::Type fileType, const DLCFileDescription& description,
                                                       const DLCFile::StateChangeCallback& onStateChange,
                                                       const std::shared_ptr<FileManagement::IFileSystem>& fileSystem) {
    switch (fileType) {
        case DLCFile::Type::Asset: return std::make_shared<DLCFile>(description, onStateChange, fileSystem);
        case DLCFile::Type::Zip: return std::make_shared<DLCFileZip>(description, onStateChange, fileSystem);
        default: DLCLog().ErrorFormat("[DLCService] Invalid DLCFile Type: {0}!", fileType); return nullptr;
    }
}

void FileLoader::CreateAndManageDlcFiles(const IDLCFileManifestInterface& entry) const {
    const std::string origin = OriginOf(&entry);
    DLCFileDescription description{
        .SourceURL = entry.GetSourceURL(),
        .FileName = entry.GetAssetId(),
        .DestinationFilePath =
            GetDestinationFilepath(InstallFolderPath, FindNameOnDisk(origin).value_or(entry.GetSourceURL())),
        .Checksum = entry.GetChecksumKey(),
        .UseChecksum = UseChecksum,
        .DownloadSize = entry.GetDownloadSize(),
        .BuiltInResourcesFolder = BuiltInDlcFilesDirectory,
        .Origin = origin,
    };

    const auto isDealtWith = [&] {
        const auto file = DLCFileFactory::CreateDLCFile(entry.GetDLCFileType(), description, OnStateChange, Files);
        return !file || !file->IsValid() || TryManageValidFile(file);
    };
    if (isDealtWith()) return;
    description.DestinationFilePath =
        FileSystem::CombinePath(InstallFolderPath, CalculateMD5FromString(description.SourceURL));
    if (isDealtWith()) return;
    DLCLog().ErrorFormat("[DLCService] The file '{0}' is skipped: its names belong to other files",
                         AddressForLog(description.SourceURL));
}

std::string FileLoader::GetDestinationFilepath(const std::string& dlcFilesDirectory,
                                               const std::string& dlcFileSourceURL) {
    // An archive's folder is named without the extension, so that must be harmless too.
    const std::string name = dlcFileSourceURL.substr(dlcFileSourceURL.find_last_of("/\\") + 1);
    const bool isHarmless = HasPlainCharacters(name) && !IsReservedName(name) &&
                            !IsReservedName(FileSystem::GetFileNameWithoutExtension(name));
    return FileSystem::CombinePath(dlcFilesDirectory, isHarmless ? name : CalculateMD5FromString(dlcFileSourceURL));
}

std::string FileLoader::OriginOf(const IDLCFileManifestInterface* entry) {
    const std::string checksum = entry->GetChecksumKey();
    return checksum.empty() ? CalculateMD5FromString(entry->GetSourceURL()) : checksum + '/' + entry->GetAssetId();
}

std::string FileLoader::CalculateMD5FromString(std::string_view text) {
    return FileManagement::Cryptography::Md5().Add(text).FinishAsText();
}

}  // namespace Veskar::Core::DLCService
