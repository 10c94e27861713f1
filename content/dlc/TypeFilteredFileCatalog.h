#pragma once

// One catalogue for each type of manifest, seen as one. They are asked in the order in which they were registered.

#include "content/dlc/IDLCFileCatalog.h"
#include "engine/base/OrderedMap.h"

namespace Veskar::Core::DLCService::Files::Catalogs {

class TypeFilteredFileCatalog final : public IDLCFileCatalog, public Referable {
public:
    void RegisterCatalog(ManifestType type, std::unique_ptr<IDLCFileCatalog> catalog);
    /// Destroys it, so none of its work may be under way.
    void UnregisterCatalog(ManifestType type) { _catalogs.erase(type); }
    /// Null when none is registered.
    IDLCFileCatalog* GetSubCatalogForType(ManifestType type) const;

    TaskEvent<>& OnManifestUpdated() override { return _onManifestUpdated; }
    Task<> LoadDLCManifest(std::shared_ptr<const IDLCManifestInterface> manifest, bool useChecksum) override;
    void Update() override;
    Task<> DeleteUnreferencedFiles() override;
    /// Warns when no catalogue holds it.
    std::shared_ptr<DLCFile> GetDLCFile(const std::string& id) const override;
    void CollectDLCFiles(std::optional<DLCFile::FSMState> state, std::vector<DLCFile*>& files) const override;

private:
    OrderedMap<ManifestType, std::unique_ptr<IDLCFileCatalog>> _catalogs;
    TaskEvent<> _onManifestUpdated;
};

}  // namespace Veskar::Core::DLCService::Files::Catalogs
