#pragma once

// One refresh. The root asks for the index; each answer adds the nodes and requests that its links lead to, before
// anybody can find the tree complete. It is read once, when all have ended. A tree may be dropped while its requests
// still run: their answers then go nowhere.

#include "gmsdk/contentengine/ContentCatalogModel.h"
#include "gmsdk/contentengine/ContentRequest.h"

namespace Veskar::Core::ContentEngineService {

class ContentRequestManager;

class ContentBase : public Referable {
public:
    ContentBase(ContentRequestManager& manager, const GameManager::IContentEngineGmSdk& sdk)
        : _contentRequestManager(manager), _gameManagerService(sdk) {}
    virtual ~ContentBase() = default;

    /// Its own; true when it has none.
    bool AreRequestsSuccessful() const;
    bool AreChildrenRequestsSuccessful() const;
    bool AreAllRequestsSuccessful() const { return AreRequestsSuccessful() && AreChildrenRequestsSuccessful(); }
    bool AreAllRequestsCompleted() const;

    /// Empty without such a link.
    static std::string GetContentLinkUrl(const std::vector<GameManager::GenericLink>& links, std::string_view rel);

protected:
    /// Hands the node its manager and SDK after `arguments`.
    template <class Node>
    Node* AddChildContent(const auto&... arguments);
    void AddContentRequest(std::shared_ptr<IContentRequest> request);
    /// A node for each reference; of two with one id, for the first.
    template <class Node>
    OrderedMap<std::string, Node*> AddEntries(const auto& references, const auto&... arguments);

    ContentRequestManager& _contentRequestManager;
    const GameManager::IContentEngineGmSdk& _gameManagerService;

private:
    std::vector<std::unique_ptr<ContentBase>> _childContent;
    std::vector<std::shared_ptr<IContentRequest>> _contentRequests;
};

/// Fetches an event's content, and then the player's part in it.
class ContentEvent final : public ContentBase {
public:
    ContentEvent(const GameManager::GameEventReferenceModel& reference, const std::string& eventsAcceptHeader,
                 ContentRequestManager& manager, const GameManager::IContentEngineGmSdk& sdk);

    EventModel GetData() const;

private:
    void OnEventContentResponse(const GameManager::EventContentResponse& response);
    void OnEventPlayerDataResponse(const GameManager::EventPlayerDataResponse& response);

    EventModel _data;
};

class ContentOTA final : public ContentBase {
public:
    ContentOTA(const GameManager::OTAReferenceModel& reference, ContentRequestManager& manager,
               const GameManager::IContentEngineGmSdk& sdk);

    const OTAModel& GetData() const { return _data; }

private:
    void OnContentRequestCallback(const GameManager::OTAContentResponse& response);

    OTAModel _data;
};

class ContentEventCatalog final : public ContentBase {
public:
    ContentEventCatalog(const std::vector<GameManager::GameEventReferenceModel>& eventInstances,
                        const std::string& eventsAcceptHeader, ContentRequestManager& manager,
                        const GameManager::IContentEngineGmSdk& sdk);

    EventCatalogModel GetData() const;

private:
    OrderedMap<std::string, ContentEvent*> _events;
};

class ContentOTACatalog final : public ContentBase {
public:
    ContentOTACatalog(const std::vector<GameManager::OTAReferenceModel>& otaInstances, ContentRequestManager& manager,
                      const GameManager::IContentEngineGmSdk& sdk);

    /// Without the JSON entries that are meant for other players.
    OTACatalogModel GetData() const;

private:
    OrderedMap<std::string, ContentOTA*> _entries;
};

class ContentCatalog final : public ContentBase {
public:
    ContentCatalog(std::string eventsAcceptHeader, ContentRequestManager& manager,
                   const GameManager::IContentEngineGmSdk& sdk);

    /// Empty, and not remote, if the index failed.
    ContentCatalogModel GetData() const;

private:
    void OnContentEngineResponse(const GameManager::ContentEngineResponse& response);

    std::string _eventsAcceptHeader;
    std::string _userId;
    ContentEventCatalog* _eventCatalog = nullptr;  // both null until the index has come
    ContentOTACatalog* _otaCatalog = nullptr;
};

}  // namespace Veskar::Core::ContentEngineService
