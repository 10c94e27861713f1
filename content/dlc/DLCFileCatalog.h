#pragma once

// The files of one type of manifest, and their install folder. Loads run one after the other, each in slices of
// 200 ms. No two files share a path, and none is taken for another that an earlier start has left under its name. A
// file that only gets another address, such as a new signature, is not fetched again.

#include "content/dlc/IDLCFileCatalog.h"
#include "content/dlc/UnreferencedFilesFilter.h"

namespace Veskar::Core::DLCService {

struct IDLCService;

namespace Files::Catalogs {

class DLCFileCatalog final : public IDLCFileCatalog {
public:
    DLCFileCatalog(std::string installDirectory, std::string builtInDlcFilesDirectory, IDLCService& dlcService,
                   ManifestType manifestType, std::shared_ptr<FileManagement::IFileSystem> fileSystem);

    TaskEvent<>& OnManifestUpdated() override { return _onManifestUpdated; }
    Task<> LoadDLCManifest(std::shared_ptr<const IDLCManifestInterface> manifest, bool useChecksum) override;
    void Update() override;
    Task<> DeleteUnreferencedFiles() override;
    std::shared_ptr<DLCFile> GetDLCFile(const std::string& id) const override;
    void CollectDLCFiles(std::optional<DLCFile::FSMState> state, std::vector<DLCFile*>& files) const override;

private:
    using EntriesByOrigin = std::unordered_multimap<std::string, const IDLCFileManifestInterface*>;

    Task<> ApplyManifest(std::shared_ptr<const IDLCManifestInterface> manifest, bool useChecksum);
    /// `moved` holds what the manifest names at addresses that are new.
    void KeepOrPurge(const std::shared_ptr<DLCFile>& file, const IDLCManifestInterface& manifest,
                     EntriesByOrigin& moved);
    /// For a file that has another address now, as when its signature is new. Takes the entry out.
    bool TryFollow(const std::shared_ptr<DLCFile>& file, EntriesByOrigin& moved);
    void SaveOrigins();
    std::optional<std::string> FindNameOnDisk(const std::string& origin) const;
    std::string GetInstallBaseFolderPath() const;
    /// For every change of state, not only for errors.
    void NotifyDlcFileError(const std::string& dlcFileId, DLCFile::FSMState newState);
    std::vector<const IDLCFileManifestInterface*> GetNewFilesInManifests(const IDLCManifestInterface& manifest) const;
    /// False when a path of it belongs to another file.
    bool TryManageValidFile(const std::shared_ptr<DLCFile>& newFile);

    std::string _installDirectory;
    std::string _builtInDlcFilesDirectory;
    IDLCService& _dlcService;
    ManifestType _manifestType;
    std::shared_ptr<FileManagement::IFileSystem> _fileSystem;

    std::vector<std::shared_ptr<DLCFile>> _dlcFiles;
    std::unordered_map<std::string, std::shared_ptr<DLCFile>> _dlcFilesMapById;  // and by each later address
    FilesByPath _dlcFilesMapByDestination;
    OriginsByName _originsByName;
    TaskGate _loadGate;
    TaskEvent<> _onManifestUpdated;
};

}  // namespace Files::Catalogs
}  // namespace Veskar::Core::DLCService
