#pragma once

// The list of the files that came out of one archive, kept in their folder. It is held by a `shared_ptr`, and
// its workers keep it alive. Nobody may touch it while one of its tasks is under way.

#include <vector>

#include "content/dlc/DLCFile.h"

namespace Veskar::Core::DLCService {

class DLCFileZipManifest : public std::enable_shared_from_this<DLCFileZipManifest> {
public:
    static constexpr const char* FileName = "zip_manifest.data";

    DLCFileZipManifest(std::string installFolderPath, bool useChecksum,
                       std::shared_ptr<FileManagement::IFileSystem> fileSystem);

    /// A list that is damaged is deleted.
    void TryLoadManifest();
    bool Populated() const;
    /// `None` when every listed file is there and, where checksums are in use, unchanged.
    Task<DLCFile::ErrorType> CheckIntegrityAsync() const;

    /// Lists the folder as it is now, and saves the list. Fails if there is no folder.
    Task<> PopulateAsync();
    /// On any thread.
    void Delete();

private:
    struct FileDataModel {
        std::string filePath;        // below the folder
        std::string sha512Checksum;  // an MD5, whatever the stored name says
        ORVANE_MEMBERS(FileDataModel, (), filePath, sha512Checksum)
    };

    struct DataModel {
        std::vector<FileDataModel> files;
        ORVANE_MEMBERS(DataModel, (), files)
    };

    DLCFile::ErrorType CheckIntegrity() const;
    void Populate();

    std::string _installFolderPath;
    bool _useChecksum;
    std::shared_ptr<FileManagement::IFileSystem> _fileSystem;
    std::string _relativeFilePath;
    DataModel _data;
};

}  // namespace Veskar::Core::DLCService
