#pragma once

// The files that manifests have named, in the order in which they came. They enter only through a manifest, and leave
// only when they have been purged.

#include "content/dlc/IDLCManifestInterface.h"
#include "engine/base/Tasks.h"

namespace Veskar::Core::DLCService {

struct IDLCFileCatalog {
    virtual ~IDLCFileCatalog() = default;

    /// After each load that came to its end, which waits for the last handler.
    virtual TaskEvent<>& OnManifestUpdated() = 0;
    /// Purges the files that it no longer names, and starts those that are new. Never fails.
    virtual Task<> LoadDLCManifest(std::shared_ptr<const IDLCManifestInterface> manifest, bool useChecksum) = 0;
    /// Once a frame: drops the files whose purge is complete.
    virtual void Update() = 0;
    /// All in the install folder that no file owns.
    virtual Task<> DeleteUnreferencedFiles() = 0;

    virtual std::shared_ptr<DLCFile> GetDLCFile(const std::string& id) const = 0;
    /// Appends those in that state, or all. The pointers hold until the next `Update`.
    virtual void CollectDLCFiles(std::optional<DLCFile::FSMState> state, std::vector<DLCFile*>& files) const = 0;

    std::vector<DLCFile*> GetAllDLCFiles() const { return Collected(std::nullopt); }
    std::vector<DLCFile*> GetDLCFilesForState(DLCFile::FSMState state) const { return Collected(state); }
    std::vector<std::string> GetAllDLCFileIds() const { return IdsOf(GetAllDLCFiles()); }
    std::vector<std::string> GetDLCFileIdsForState(DLCFile::FSMState state) const { return IdsOf(Collected(state)); }

private:
    std::vector<DLCFile*> Collected(std::optional<DLCFile::FSMState> state) const {
        std::vector<DLCFile*> files;
        CollectDLCFiles(state, files);
        return files;
    }

    static std::vector<std::string> IdsOf(const std::vector<DLCFile*>& files) {
        std::vector<std::string> ids;
        for (const DLCFile* file : files) ids.push_back(file->Id());
        return ids;
    }
};

}  // namespace Veskar::Core::DLCService
