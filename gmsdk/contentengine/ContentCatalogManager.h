#pragma once

// Keeps two catalogues. The master is what readers see and the device stores. The staging one holds what was stored
// by the last run, and later what each refresh has brought, until a reader has it promoted: so nothing changes under a
// reader who has not asked. What failed in a refresh keeps its last good version, staged or seen.

#include "gmsdk/contentengine/ContentCatalogModel.h"
#include "gmsdk/contentengine/IContentEngineGmSdk.h"
#include "services/datastore/DataStoreManager.h"

namespace Veskar::Core::ContentEngineService {

class ContentCatalog;
class ContentRequestManager;

struct ContentDataStore : DataStore::Definition::DataStoreBase {
    Core::ContentEngineService::ContentCatalogModel ContentCatalogModel;
    ORVANE_MEMBERS(ContentDataStore, (), ContentCatalogModel)
};

class ContentCatalogManager {
public:
    /// A `ContentDataStore` as JSON. While it lies in the data folder, it is the answer to every refresh.
    static constexpr const char* MockServerContentDataFile = "MockServerContentEngineData.json";

    ContentCatalogManager(std::string eventsAcceptHeader, ContentRequestManager& contentRequestManager,
                          const GameManager::IContentEngineGmSdk& gameManagerService,
                          std::shared_ptr<FileManagement::IFileSystem> fileSystem,
                          std::shared_ptr<FileManagement::IFileSystem> encryptedFileSystem);
    ~ContentCatalogManager();

    /// Ignored while a refresh is under way.
    void RequestRemoteContentData();
    bool IsRequestingContent() const { return _pendingContentCatalog != nullptr; }
    /// Once a frame: stages a refresh that has ended.
    void Update();
    /// Does nothing when there is nothing staged.
    void UpdateMasterCopyAndNotify();
    /// For a new player. The caller cancels the requests.
    void ClearCatalogs();

    const ContentCatalogModel& MasterContentData() const { return _masterContentDataStore->ContentCatalogModel; }

    ContentCatalogModel StagingContentData;
    Event<const ContentCatalogModel&> OnMasterDataUpdated;

private:
    std::string PlayerId() const { return _gameManagerService.Id().value_or(""); }
    /// From the server, and for the present player.
    bool IsSomethingStaged() const { return StagingContentData.IsRemote() && StagingContentData.UserId == PlayerId(); }
    std::shared_ptr<ContentDataStore> LoadContentDataStore();
    bool TryLoadMockData();
    void CommitMaster();

    std::string _eventsAcceptHeader;
    ContentRequestManager& _contentRequestManager;
    const GameManager::IContentEngineGmSdk& _gameManagerService;
    std::shared_ptr<FileManagement::IFileSystem> _fileSystem;
    DataStore::DataStoreManager _dataStoreManager;
    std::shared_ptr<ContentDataStore> _masterContentDataStore;
    std::unique_ptr<ContentCatalog> _pendingContentCatalog;
};

}  // namespace Veskar::Core::ContentEngineService
