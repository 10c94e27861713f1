/*
 * Moves content through three places: a pending refresh, the staging catalogue and the master. A
 * request creates the pending one, a later `Update` stages its result, and a promotion folds
 * staging into the master, commits that to the device and raises the event. `Merge` does the
 * folding, so a marked failure does not replace good data. The player id kept in a catalogue
 * decides whether it may be reused at the start or promoted later.
 */
#include "gmsdk/contentengine/ContentCatalogManager.h"

#include "engine/base/Log.h"
#include "engine/json/Json.h"
#include "gmsdk/contentengine/ContentLog.h"
#include "gmsdk/contentengine/ContentTree.h"
#include "gmsdk/transport/SdkLog.h"
#include "services/files/IFileSystem.h"

namespace Veskar::Core::ContentEngineService {
namespace {

void EraseEvents(EventCatalogModel& events, const std::function<bool(const std::string& id)>& isUnwanted) {
    for (const std::string& id : events.Catalog.Keys()) {
        if (isUnwanted(id)) events.Catalog.erase(id);
    }
}

/// What failed keeps the version before it; an event without one stays marked as failed.
void Merge(ContentCatalogModel& catalogue, const ContentCatalogModel& newer) {
    // Example: the old catalogue holds A and B, the newer one a failed A and a failed C. B goes,
    // as the newer one does not list it, A keeps its old version, and C comes in with its mark.
    catalogue.DataSource = newer.DataSource;
    catalogue.UserId = newer.UserId;
    if (!newer.OtaCatalog.RequestFailed) catalogue.OtaCatalog = newer.OtaCatalog;

    EventCatalogModel& events = catalogue.EventCatalog;
    EraseEvents(events, [&](const std::string& id) { return !newer.EventCatalog.Catalog.contains(id); });
    for (const auto& [id, event] : newer.EventCatalog.Catalog) {
        if (!event.RequestFailed || !events.Catalog.contains(id)) events.Catalog.insert_or_assign(id, event);
    }
}

}  // namespace

// The stored content moves to staging and leaves an empty master, so readers find nothing until
// the first promotion. The initialisers rely on the order of the fields: loading needs
// `_gameManagerService` and `_dataStoreManager`, which in turn needs `_fileSystem`.
ContentCatalogManager::ContentCatalogManager(std::string eventsAcceptHeader,
                                             ContentRequestManager& contentRequestManager,
                                             const GameManager::IContentEngineGmSdk& gameManagerService,
                                             std::shared_ptr<FileManagement::IFileSystem> fileSystem,
                                             std::shared_ptr<FileManagement::IFileSystem> encryptedFileSystem)
    : _eventsAcceptHeader(std::move(eventsAcceptHeader)),
      _contentRequestManager(contentRequestManager),
      _gameManagerService(gameManagerService),
      _fileSystem(std::move(fileSystem)),
      _dataStoreManager(_fileSystem, std::move(encryptedFileSystem)),
      _masterContentDataStore(LoadContentDataStore()) {
    StagingContentData = std::exchange(_masterContentDataStore->ContentCatalogModel, ContentCatalogModel(PlayerId()));
}

ContentCatalogManager::~ContentCatalogManager() = default;

void ContentCatalogManager::RequestRemoteContentData() {
    if (IsRequestingContent()) {
        ContentLog().Verbose("[ContentEngineService] Remote refresh in progress, ignoring the new request...");
        return;
    }
    if (TryLoadMockData()) return;

    ContentLog().Verbose("[ContentEngineService] Requesting new content...");
    _pendingContentCatalog =
        std::make_unique<ContentCatalog>(_eventsAcceptHeader, _contentRequestManager, _gameManagerService);
}

void ContentCatalogManager::Update() {
    if (!_pendingContentCatalog || !_pendingContentCatalog->AreAllRequestsCompleted()) return;

    ContentLog().Verbose("[ContentEngineService] OnContentCatalogRequestCompleted");
    // Empties the pending pointer first, which lets the next request through even when this result
    // is dropped below.
    const ContentCatalogModel refresh = std::exchange(_pendingContentCatalog, {})->GetData();
    if (!refresh.IsRemote()) return;
    // Merging protects a good version that is staged but not yet promoted from a failure in the
    // later refresh. With nothing staged the refresh goes in as it is, marks included, and the
    // promotion settles them against the master.
    if (IsSomethingStaged())
        Merge(StagingContentData, refresh);
    else
        StagingContentData = refresh;
}

void ContentCatalogManager::UpdateMasterCopyAndNotify() {
    ContentLog().Verbose("[ContentEngineService] Updating content data...");
    if (!IsSomethingStaged()) return;

    ContentCatalogModel& master = _masterContentDataStore->ContentCatalogModel;
    // Staging is emptied in the same step, so a second call without a new refresh stops at the
    // check above and raises nothing.
    Merge(master, std::exchange(StagingContentData, ContentCatalogModel(PlayerId())));
    // An event still marked here had no earlier version in the master either.
    EraseEvents(master.EventCatalog,
                [&](const std::string& id) { return master.EventCatalog.Catalog.at(id).RequestFailed; });
    CommitMaster();

    ContentLog().Verbose("[ContentEngineService] Content data updated, notifying the subscribers...");
    OnMasterDataUpdated.Raise(master);
}

// Dropping the pending catalogue keeps a refresh begun for the former player from being staged
// later. `PlayerId` must already give the new player.
void ContentCatalogManager::ClearCatalogs() {
    _masterContentDataStore->ContentCatalogModel = StagingContentData = ContentCatalogModel(PlayerId());
    _pendingContentCatalog.reset();
    CommitMaster();
}

std::shared_ptr<ContentDataStore> ContentCatalogManager::LoadContentDataStore() {
    auto record = _dataStoreManager.RegisterDeviceStorageOrDefault<ContentDataStore>();
    const std::string owner = record->ContentCatalogModel.UserId;
    if (owner == PlayerId()) return record;

    // A record without an owner is a default one: nothing was stored, or it could not be read this time.
    if (!owner.empty() && Guarded([&] { _dataStoreManager.Delete<ContentDataStore>(); }))
        record = _dataStoreManager.RegisterDeviceStorageOrDefault<ContentDataStore>();
    // Runs even when the delete failed, so another player's entries do not get out of here.
    record->ContentCatalogModel = ContentCatalogModel(PlayerId());
    return record;
}

/// True when there is such a file, even a bad one.
bool ContentCatalogManager::TryLoadMockData() {
    ContentLog().Info("[ContentEngineService] Trying to load local mock data...");
    std::string text;
    try {
        if (_fileSystem->FileExists(MockServerContentDataFile)) text = _fileSystem->LoadFile(MockServerContentDataFile);
        const std::optional<ContentDataStore> mock = FromJson<ContentDataStore>(text);
        if (!mock) return false;

        StagingContentData = mock->ContentCatalogModel;
        // Source and owner are set whatever the file says, as `IsSomethingStaged` would otherwise
        // refuse to promote it.
        StagingContentData.DataSource = DataSource::Remote;
        StagingContentData.UserId = PlayerId();
    } catch (const std::exception& error) {
        ContentLog().ErrorFormat("Exception: {0} - Data: {1}", error.what(), GameManager::BodyForLog(text));
    }
    // A file that makes the parser throw leaves staging untouched but still counts, so the server
    // is not asked instead.
    return !text.empty();
}

/// A full disk is logged, and costs only the copy for the next run.
void ContentCatalogManager::CommitMaster() {
    Guarded([&] { _dataStoreManager.Commit<ContentDataStore>(); });
}

}  // namespace Veskar::Core::ContentEngineService
