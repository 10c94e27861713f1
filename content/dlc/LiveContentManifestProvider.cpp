/*
 * Feeds one kind of live manifest, over-the-air or event, to the DLC service. `Initialise` asks
 * the content engine to update, subscribes to its data event, then loads either a manifest built
 * from remote data or the one cached for this player. Later data events go through `BuildAndCache`
 * as well, so the file on disk follows what was last received. `_isInitialised` turns true only
 * after the first load has been awaited.
 */
#include "content/dlc/LiveContentManifestProvider.h"

#include "content/dlc/IDLCService.h"
#include "framework/debug/DebugManager.h"
#include "gmsdk/container/GameManagerService.h"
#include "gmsdk/contentengine/ContentEngineService.h"

namespace Veskar::Core::DLCService::ManifestSources {
namespace {

template <class Entry>
const Debug::IDebug& ProviderLog() {
    // A static inside a template exists once per entry type, so each provider looks up its own log
    // on first use and keeps it.
    static const auto log = Debug::DebugManager::GetDebug(
        Entry::Type == ManifestType::OTAContent
            ? "Veskar.Core.DLCService.ManifestSources.OTA.OTAContentManifestProvider"
            : "Veskar.Core.DLCService.ManifestSources.Event.EventContentManifestProvider");
    return *log;
}

}  // namespace

using ContentEngineService::ContentCatalogModel;

template <class Entry>
LiveContentManifestProvider<Entry>::LiveContentManifestProvider(
    IDLCService& dlcService, std::shared_ptr<GameManager::GameManagerService> gameManagerService,
    std::shared_ptr<ContentEngineService::ContentEngineService> contentEngineService,
    std::shared_ptr<FileManagement::IFileSystem> fileSystem)
    : _dlcService(dlcService),
      _gameManagerService(std::move(gameManagerService)),
      _contentEngineService(std::move(contentEngineService)),
      _fileSystem(std::move(fileSystem)) {}

template <class Entry>
Task<> LiveContentManifestProvider<Entry>::Initialise() {
    _contentEngineService->UpdateData();
    // From here on, as new data may come while the manifest is being loaded.
    _contentEngineService->OnDataUpdated().Subscribe(this, &LiveContentManifestProvider::OnDataUpdated);

    const ContentCatalogModel& data = _contentEngineService->ContentData();
    // The manifest is complete before the wait begins, so `data` is not read after the coroutine
    // is suspended.
    co_await _dlcService.LoadDLCManifest(
        std::make_shared<Manifest>(data.IsRemote() ? BuildAndCache(data) : CachedForThisPlayer()));
    _isInitialised = true;
}

template <class Entry>
void LiveContentManifestProvider<Entry>::OnDataUpdated(const ContentCatalogModel& catalogModel) {
    // The load is not awaited here, and this path leaves `_isInitialised` as it is.
    _dlcService.LoadDLCManifest(std::make_shared<Manifest>(BuildAndCache(catalogModel)));
}

template <class Entry>
LiveContentManifest<Entry> LiveContentManifestProvider<Entry>::BuildAndCache(
    const ContentCatalogModel& contentData) const {
    Manifest manifest = Manifest::LoadFromRemoteContent(contentData);
    ProviderLog<Entry>().VerboseFormat("[DLCService] Caching a new {0} manifest!", Entry::KindForLog);
    manifest.SaveInPermanentStorage(*_fileSystem);
    return manifest;
}

template <class Entry>
LiveContentManifest<Entry> LiveContentManifestProvider<Entry>::CachedForThisPlayer() const {
    const std::optional<Manifest> cached = Manifest::TryLoadFromDisk(*_fileSystem);
    const std::string playerId = _gameManagerService->Id().value_or("");
    // The id stored with the cache must match: a file saved for player "A" is not used when "B" is
    // signed in.
    if (cached && cached->userId == playerId) {
        ProviderLog<Entry>().VerboseFormat("[DLCService] Loading a new {0} content manifest! UserId: {1}",
                                           Entry::KindForLog, playerId);
        return *cached;
    }

    // A missing or unusable cache ends here too, so this message does not prove that another
    // player's file was found.
    ProviderLog<Entry>().VerboseFormat(
        "[DLCService] {0} content manifest UserId mismatch. Fallback to blank manifest. Cached manifest UserId: {1} GM "
        "UserId: {2}",
        Entry::KindForLog, cached ? cached->userId : "", playerId);
    // The blank manifest is loaded like a real one. It is not saved, so the file on disk stays
    // until new data replaces it.
    return {};
}

// The member definitions are in this .cpp, so a further entry type needs its own line here to
// link.
template class LiveContentManifestProvider<OTAContentFileManifest>;
template class LiveContentManifestProvider<EventContentFileManifest>;

}  // namespace Veskar::Core::DLCService::ManifestSources
