/*
 * Routes each manifest to the catalogue registered for its type, and spreads the other calls over
 * the registered catalogues. A catalogue must be registered before its manifests arrive, or they
 * are logged and skipped. Updates reported by a catalogue are passed on through the one event
 * here.
 */
#include "content/dlc/TypeFilteredFileCatalog.h"

#include "content/dlc/DLCLog.h"
#include "engine/net/Address.h"

namespace Veskar::Core::DLCService::Files::Catalogs {

void TypeFilteredFileCatalog::RegisterCatalog(ManifestType type, std::unique_ptr<IDLCFileCatalog> catalog) {
    DLCLog().Assert().IsNotNull(catalog, "catalog can not be null. Use UnregisterCatalog to unregister catalogs");
    if (!catalog) return;

    // The task of the outer event is returned rather than dropped, so whoever raises the inner
    // event can wait for it.
    catalog->OnManifestUpdated().Subscribe(this, [this] { return _onManifestUpdated.Raise(); });
    // Registering a type again replaces its catalogue and destroys the earlier one.
    _catalogs[type] = std::move(catalog);
}

IDLCFileCatalog* TypeFilteredFileCatalog::GetSubCatalogForType(ManifestType type) const {
    const auto found = _catalogs.find(type);
    return found == _catalogs.end() ? nullptr : found->second.get();
}

Task<> TypeFilteredFileCatalog::LoadDLCManifest(std::shared_ptr<const IDLCManifestInterface> manifest,
                                                bool useChecksum) {
    // Nothing to load counts as done, without a log entry.
    if (!manifest) return CompletedTask();

    const ManifestType type = manifest->GetManifestType();
    if (IDLCFileCatalog* catalog = GetSubCatalogForType(type)) return catalog->LoadDLCManifest(manifest, useChecksum);
    DLCLog().ErrorFormat("Manifest of unregistered type received: {0}. Skipping!", type);
    return CompletedTask();
}

void TypeFilteredFileCatalog::Update() {
    for (const auto& [type, catalog] : _catalogs) catalog->Update();
}

Task<> TypeFilteredFileCatalog::DeleteUnreferencedFiles() {
    // The catalogues clean up one after another. The loop stays inside `_catalogs` while it waits,
    // so none may be registered or unregistered until it ends.
    for (const auto& [type, catalog] : _catalogs) co_await catalog->DeleteUnreferencedFiles();
}

std::shared_ptr<DLCFile> TypeFilteredFileCatalog::GetDLCFile(const std::string& id) const {
    for (const auto& [type, catalog] : _catalogs) {
        // The first match wins: if two catalogues hold the same id, the one registered earlier
        // answers.
        if (auto file = catalog->GetDLCFile(id)) return file;
    }
    DLCLog().WarnFormat("[DLCService] Impossible to find the DLC file with id: {0}", AddressForLog(id));
    return nullptr;
}

void TypeFilteredFileCatalog::CollectDLCFiles(std::optional<DLCFile::FSMState> state,
                                              std::vector<DLCFile*>& files) const {
    for (const auto& [type, catalog] : _catalogs) catalog->CollectDLCFiles(state, files);
}

}  // namespace Veskar::Core::DLCService::Files::Catalogs
