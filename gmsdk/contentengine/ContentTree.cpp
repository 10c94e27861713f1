/*
 * Builds a ContentCatalogModel out of many answers. The root's constructor asks for the index, its
 * callback creates the two catalogs, and the entries in them ask for their content as they are
 * constructed. Callbacks only store what came into their own node; GetData gathers it from the
 * root down. Call it after AreAllRequestsCompleted turns true, since a request still under way
 * counts as not successful. A failed request costs a single event among the events, but the whole
 * catalog among the over-the-air entries.
 */
#include "gmsdk/contentengine/ContentTree.h"

#include <algorithm>

#include "gmsdk/contentengine/ContentLog.h"
#include "gmsdk/contentengine/ContentRequestManager.h"

namespace Veskar::Core::ContentEngineService {
namespace {

using GameManager::IContentEngineGmSdk;

constexpr std::string_view k_selfLinkRel = "self";
constexpr std::string_view k_contentLinkRel = "content";

/// A request's callback, which passes on a success for as long as the node lives.
template <class Node, class Response>
auto OnSuccess(Node* node, void (Node::*take)(const Response&)) {
    // The request can outlive the node, so it holds a Ref that turns empty and not a bare pointer.
    // A failed answer leaves the node's data as it was; the failure is seen in the request's
    // state.
    return [node = Ref<Node>(node), take](const Response& response) {
        if (node && !response.WasError) (node.Get()->*take)(response);
    };
}

// A missing link is reported and comes back as empty text, so callers test the address before they
// fetch from it.
std::string ExpectLink(const std::vector<GameManager::GenericLink>& links, std::string_view rel,
                       std::string_view node) {
    std::string url = ContentBase::GetContentLinkUrl(links, rel);
    ContentLog().Assert().IsFalse(url.empty(), Format("[{0}] Impossible to find the URL for the {1} '{2}'", node,
                                                      rel == k_selfLinkRel ? "self id" : "event content", rel));
    return url;
}

// A template because the two reference types share no base with these members, only their names.
void TakeReference(BaseDataModel& data, const auto& reference, std::string_view node) {
    data.ContentId = ExpectLink(reference.links, k_selfLinkRel, node);
    data.ContentDataUrl = ExpectLink(reference.links, k_contentLinkRel, node);
    data.StartAt = reference.startAt;
    data.EndAt = reference.endAt;
}

}  // namespace

// A node that made no request for want of an address passes as well.
bool ContentBase::AreRequestsSuccessful() const {
    return std::ranges::all_of(_contentRequests,
                               [](const auto& request) { return request->State() == RequestState::ResultSuccess; });
}

// Asks each child about its own children too, so the check reaches the leaves.
bool ContentBase::AreChildrenRequestsSuccessful() const {
    return std::ranges::all_of(_childContent, &ContentBase::AreAllRequestsSuccessful);
}

// Failure counts as completed. With the index in and one event still being fetched this is false;
// once that event fails it is true, and only the success checks tell the difference.
bool ContentBase::AreAllRequestsCompleted() const {
    return std::ranges::all_of(_contentRequests, &IContentRequest::IsRequestCompleted) &&
           std::ranges::all_of(_childContent, &ContentBase::AreAllRequestsCompleted);
}

std::string ContentBase::GetContentLinkUrl(const std::vector<GameManager::GenericLink>& links, std::string_view rel) {
    const GameManager::GenericLink* link = FindLink(links, rel);
    return link ? link->href : "";
}

// The parent owns the child. The returned pointer stays valid for as long as the parent lives,
// because the vector may move its unique_ptrs but not the nodes they point to. Constructors of
// nodes must take the manager and the SDK last.
template <class Node>
Node* ContentBase::AddChildContent(const auto&... arguments) {
    _childContent.push_back(std::make_unique<Node>(arguments..., _contentRequestManager, _gameManagerService));
    return static_cast<Node*>(_childContent.back().get());
}

// The node keeps its own pointer and watches the state through it. That also covers a request that
// the manager attaches to another one and never queues.
void ContentBase::AddContentRequest(std::shared_ptr<IContentRequest> request) {
    _contentRequests.push_back(request);
    _contentRequestManager.EnqueueRequest(std::move(request));
}

template <class Node>
OrderedMap<std::string, Node*> ContentBase::AddEntries(const auto& references, const auto&... arguments) {
    OrderedMap<std::string, Node*> entries;
    for (const auto& reference : references) {
        // The id is looked up before a node exists, so a repeated reference creates no child and
        // sends no request.
        const std::string id = GetContentLinkUrl(reference.links, k_selfLinkRel);
        if (!entries.contains(id)) entries.emplace(id, AddChildContent<Node>(reference, arguments...));
    }
    return entries;
}

ContentEvent::ContentEvent(const GameManager::GameEventReferenceModel& reference, const std::string& eventsAcceptHeader,
                           ContentRequestManager& manager, const IContentEngineGmSdk& sdk)
    : ContentBase(manager, sdk) {
    TakeReference(_data, reference, "ContentEvent");
    _data.PlayerData.PlayerDataUrl = ExpectLink(reference.links, "player-data", "ContentEvent");
    // Without content there is no request for player data either, as that one starts from the
    // content's answer.
    if (_data.ContentDataUrl.empty()) return;
    AddContentRequest(std::make_shared<EventContentRequest>(_data.ContentDataUrl, sdk, eventsAcceptHeader,
                                                            OnSuccess(this, &ContentEvent::OnEventContentResponse)));
}

// All or nothing: if the content came but the player data failed, the content is withheld, and the
// caller gets only the id and the failure flag.
EventModel ContentEvent::GetData() const {
    if (AreAllRequestsSuccessful()) return _data;

    EventModel failed;
    failed.ContentId = _data.ContentId;
    failed.RequestFailed = true;
    return failed;
}

void ContentEvent::OnEventContentResponse(const GameManager::EventContentResponse& response) {
    _data.Content = response.content;
    _data.Assets = response.assets;
    _data.LocaleText = response.localeText;
    _data.ContentAnalyticsId = AnalyticsModelEvent::CreateAnalyticsModelEvent(response.contentAnalyticsId);
    _data.ContentType = response.ResponseContentType.value_or("");
    _data.CustomPayload = response.customPayload;

    // Without this address the event is complete with its content alone. Otherwise the second
    // request joins the node's list inside the callback of the first, so the completion check goes
    // on to wait for it.
    if (_data.PlayerData.PlayerDataUrl.empty()) return;
    AddContentRequest(
        std::make_shared<EventPlayerDataRequest>(_data.PlayerData.PlayerDataUrl, _gameManagerService,
                                                 OnSuccess(this, &ContentEvent::OnEventPlayerDataResponse)));
}

// A link that is absent here leaves an empty address and does not make the event fail.
void ContentEvent::OnEventPlayerDataResponse(const GameManager::EventPlayerDataResponse& response) {
    _data.PlayerData.CollectableItemId = response.collectableItemId;
    _data.PlayerData.LeagueUrl = GetContentLinkUrl(response.links, "league");
    _data.PlayerData.ClansLeaderboardUrl = GetContentLinkUrl(response.links, "clan-leaderboard");
    _data.PlayerData.GiveawayUrl = GetContentLinkUrl(response.links, "giveaway");
}

ContentOTA::ContentOTA(const GameManager::OTAReferenceModel& reference, ContentRequestManager& manager,
                       const IContentEngineGmSdk& sdk)
    : ContentBase(manager, sdk) {
    TakeReference(_data, reference, "ContentOTA");
    if (_data.ContentDataUrl.empty()) return;
    AddContentRequest(std::make_shared<OTAContentRequest>(_data.ContentDataUrl, sdk,
                                                          OnSuccess(this, &ContentOTA::OnContentRequestCallback)));
}

// Both payloads are copied whatever the type is; readers choose between them by Type.
void ContentOTA::OnContentRequestCallback(const GameManager::OTAContentResponse& response) {
    _data.Type = response.type;
    _data.ContentAnalyticsId = AnalyticsModelOta::CreateAnalyticsModelEvent(response.contentAnalyticsId);
    _data.JsonData = response.jsonData;
    _data.ZipData = response.zipData;
}

// The entries are created in the initializer list. This works because the base, which holds the
// children and the manager, is constructed before the members.
ContentEventCatalog::ContentEventCatalog(const std::vector<GameManager::GameEventReferenceModel>& eventInstances,
                                         const std::string& eventsAcceptHeader, ContentRequestManager& manager,
                                         const IContentEngineGmSdk& sdk)
    : ContentBase(manager, sdk), _events(AddEntries<ContentEvent>(eventInstances, eventsAcceptHeader)) {}

// A failed event stays in the catalog under its id, marked as failed, and the others are
// unaffected.
EventCatalogModel ContentEventCatalog::GetData() const {
    EventCatalogModel model;
    for (const auto& [id, event] : _events) model.Catalog.emplace(id, event->GetData());
    return model;
}

ContentOTACatalog::ContentOTACatalog(const std::vector<GameManager::OTAReferenceModel>& otaInstances,
                                     ContentRequestManager& manager, const IContentEngineGmSdk& sdk)
    : ContentBase(manager, sdk), _entries(AddEntries<ContentOTA>(otaInstances)) {}

OTACatalogModel ContentOTACatalog::GetData() const {
    OTACatalogModel model;
    // One failure empties the whole result: of five entries with one failed, none is passed on,
    // and RequestFailed tells this from a catalog that has no entries.
    model.RequestFailed = !AreAllRequestsSuccessful();
    if (model.RequestFailed) return model;

    for (const auto& [id, entry] : _entries) {
        const OTAModel& data = entry->GetData();
        // Only JSON entries are tested; others pass as they are. The player id is read now, at the
        // time of the call, and not when the refresh began.
        const bool isForThisPlayer = data.Type != GameManager::OTAContentResponse::JsonTypeKey ||
                                     data.JsonData.segmentationConditions.Matches(
                                         _gameManagerService.GetConfigProvider(), _gameManagerService.Id());
        // An entry for other players is simply left out, which does not count as a failure.
        if (isForThisPlayer) model.Catalog.emplace(id, data);
    }
    return model;
}

// The user id is fixed when the refresh starts, so the model names that player even if the SDK's
// id changes before the answers are in. The header is kept because the events that need it are
// created only after the index arrives.
ContentCatalog::ContentCatalog(std::string eventsAcceptHeader, ContentRequestManager& manager,
                               const IContentEngineGmSdk& sdk)
    : ContentBase(manager, sdk), _eventsAcceptHeader(std::move(eventsAcceptHeader)), _userId(sdk.Id().value_or("")) {
    AddContentRequest(
        std::make_shared<ContentEngineRequest>(sdk, OnSuccess(this, &ContentCatalog::OnContentEngineResponse)));
}

ContentCatalogModel ContentCatalog::GetData() const {
    ContentCatalogModel model(_userId);
    // Tests the index alone, since the catalogs report their own failures. It also guards the
    // pointers below, which are null until the index has been taken in.
    if (!AreRequestsSuccessful()) return model;

    model.DataSource = DataSource::Remote;
    model.EventCatalog = _eventCatalog->GetData();
    model.OtaCatalog = _otaCatalog->GetData();
    return model;
}

// Creating the catalogs already queues the requests of their entries, so the tree has new work
// before the index's callback returns.
void ContentCatalog::OnContentEngineResponse(const GameManager::ContentEngineResponse& response) {
    _eventCatalog = AddChildContent<ContentEventCatalog>(response.liveOps.gameEvents, _eventsAcceptHeader);
    _otaCatalog = AddChildContent<ContentOTACatalog>(response.liveOps.ota);
}

}  // namespace Veskar::Core::ContentEngineService
