/*
 * Holds the content as plain records that are copied, merged and stored whole. An event or
 * over-the-air entry shares the fields of `BaseDataModel` and forwards its analytics questions to
 * a nested analytics record. The two catalogues key these entries by content id, and
 * `ContentCatalogModel` puts both beside the player they belong to and the source they came from.
 * The member lists in the `ORVANE_MEMBERS` lines go with the fields, so a new field needs its
 * place there too.
 */
#pragma once

// What the content engine has fetched for one player, as its readers see it and as it is stored. A text that was never
// set is empty, not null: the required members of a stored entry could not be read back otherwise.

#include "gmsdk/contentengine/ContentResponses.h"
#include "gmsdk/remotesettings/IRemoteContentProvider.h"

namespace Veskar::Core::ContentEngineService {

// The part of the analytics data that events and over-the-air entries share. Each derived record
// adds its iteration and name to the base id.
struct AnalyticsModel {
    AnalyticsModel() = default;
    explicit AnalyticsModel(const GameManager::AnalyticsContentModel& response);

    std::string GetBaseAnalyticsId() const;

    std::string experimentId;
    std::string package_id;
    std::string segmentId;
    std::string experimentLabel;

    static void Describe(RulesOf<AnalyticsModel>& rules);
    ORVANE_MEMBERS(AnalyticsModel, (), experimentId, package_id, segmentId, experimentLabel)
};

// Both bases bring a `Describe`, so the using-declaration picks one, as the name would otherwise
// be ambiguous. The order of the fields matters: `CreateAnalyticsModelEvent` fills them by
// position.
struct AnalyticsModelEvent : AnalyticsModel, GameManager::StrictHyphenatedRecord {
    static AnalyticsModelEvent CreateAnalyticsModelEvent(const GameManager::AnalyticsContentModelEvent& response);
    std::string GetAnalyticsId() const;

    int iteration = 0;
    std::string eventName;
    std::string packageInstanceUuid;

    using StrictHyphenatedRecord::Describe;
    ORVANE_MEMBERS(AnalyticsModelEvent, (AnalyticsModel), iteration, eventName, packageInstanceUuid)
};

struct AnalyticsModelOta : AnalyticsModel, GameManager::StrictHyphenatedRecord {
    static AnalyticsModelOta CreateAnalyticsModelEvent(const GameManager::AnalyticsContentModelOta& response);
    std::string GetAnalyticsId() const;

    // Text here, while the iteration of an event is a number.
    std::string iteration;
    std::string otaName;

    using StrictHyphenatedRecord::Describe;
    ORVANE_MEMBERS(AnalyticsModelOta, (AnalyticsModel), iteration, otaName)
};

// The common view of an entry, through which a catalogue hands out its items without telling which
// kind they are.
struct BaseDataModel {
    virtual ~BaseDataModel() = default;

    virtual std::string GetAnalyticsId() const = 0;
    virtual std::string GetExperimentLabel() const = 0;

    std::string ContentId;  // its "self" link
    std::string StartAt;    // both as the server wrote them
    std::string EndAt;
    std::string ContentDataUrl;
    ORVANE_MEMBERS(BaseDataModel, (), ContentId, StartAt, EndAt, ContentDataUrl)
};

// Kept apart from the event's content because it is fetched by a request of its own,
// `EventPlayerDataRequest`.
struct EventPlayerDataModel {
    std::string PlayerDataUrl;
    std::string CollectableItemId;
    std::string LeagueUrl;
    std::string ClansLeaderboardUrl;
    std::string GiveawayUrl;
    ORVANE_MEMBERS(EventPlayerDataModel, (), PlayerDataUrl, CollectableItemId, LeagueUrl, ClansLeaderboardUrl,
                   GiveawayUrl)
};

struct EventModel : BaseDataModel {
    std::string GetAnalyticsId() const override { return ContentAnalyticsId.GetAnalyticsId(); }
    std::string GetExperimentLabel() const override { return ContentAnalyticsId.experimentLabel; }

    GameManager::EventContentResponse::Components Content;
    std::vector<GameManager::AssetsModel> Assets;
    std::vector<GameManager::LocaleTextModel> LocaleText;
    AnalyticsModelEvent ContentAnalyticsId;
    EventPlayerDataModel PlayerData;
    // Starts as an object rather than a default `JsonValue`, so an event that was given no payload
    // still holds one of the object kind.
    JsonValue CustomPayload = JsonValue::Object();
    std::string ContentType;     // the media type in which its content came
    // `Merge` prefers an older version to one marked so, and a promotion removes from the master
    // those that are still marked.
    bool RequestFailed = false;  // then only its id is known
    ORVANE_MEMBERS(EventModel, (BaseDataModel), Content, Assets, LocaleText, ContentAnalyticsId, PlayerData,
                   CustomPayload, ContentType, RequestFailed)
};

struct OTAModel : BaseDataModel {
    std::string GetAnalyticsId() const override { return ContentAnalyticsId.GetAnalyticsId(); }
    std::string GetExperimentLabel() const override { return ContentAnalyticsId.experimentLabel; }

    AnalyticsModelOta ContentAnalyticsId;
    GameManager::JsonPayloadContentModel JsonData;
    GameManager::ZipPayloadContentModel ZipData;
    std::string Type;  // "json" or "zip": which of the two is filled
    ORVANE_MEMBERS(OTAModel, (BaseDataModel), ContentAnalyticsId, JsonData, ZipData, Type)
};

// A derived catalogue supplies `GetCatalog`, and both lists below are built from it.
struct CatalogModel {
    virtual ~CatalogModel() = default;

    virtual std::vector<const BaseDataModel*> GetCatalog() const = 0;
    /// Those that are not empty.
    std::vector<std::string> GetExperimentLabels() const;
    std::vector<std::string> GetAnalyticsIds() const;
};

struct EventCatalogModel : CatalogModel {
    std::vector<const BaseDataModel*> GetCatalog() const override;

    OrderedMap<std::string, EventModel> Catalog;  // by content id
    ORVANE_MEMBERS(EventCatalogModel, (), Catalog)
};

struct OTACatalogModel : CatalogModel, RemoteSettingsService::IOtaCatalog {
    std::vector<const BaseDataModel*> GetCatalog() const override;
    RemoteSettingsService::SettingsList BuildSettingsList(
        const RemoteSettingsService::GameSettingsDataModelProvider& provider) const override;

    OrderedMap<std::string, OTAModel> Catalog;  // by content id
    // Lets `Merge` tell a failed fetch from a catalogue that is really empty: the first keeps the
    // older entries, the second replaces them.
    bool RequestFailed = false;                 // one entry that fails leaves it empty
    ORVANE_MEMBERS(OTACatalogModel, (), Catalog, RequestFailed)
};

// `None` marks a new or cleared catalogue, which is not promoted. `Remote` is stored with the
// content, so what the last run kept can be promoted without a new refresh.
enum class DataSource { None, Remote };
ORVANE_ENUM(DataSource, None, Remote)

struct ContentCatalogModel : RemoteSettingsService::IContentCatalogModel {
    // Leaves `UserId` empty, which `LoadContentDataStore` takes as a record without an owner.
    ContentCatalogModel() = default;
    explicit ContentCatalogModel(std::string userId) : UserId(std::move(userId)) {}

    bool IsRemote() const override { return DataSource == DataSource::Remote; }
    const RemoteSettingsService::IOtaCatalog& GetOtaCatalog() const override { return OtaCatalog; }
    /// Each label once.
    std::vector<std::string> GetExperimentLabels() const;
    // Event ids come first, and repeated ids stay, unlike the labels.
    std::vector<std::string> GetAnalyticsIds() const;

    EventCatalogModel EventCatalog;
    OTACatalogModel OtaCatalog;
    std::string UserId;
    // The type is written in full because the member takes its name. In `DataSource::None` the
    // lookup before `::` passes over the member and finds the enum.
    Core::ContentEngineService::DataSource DataSource = DataSource::None;

    static void Describe(RulesOf<ContentCatalogModel>& rules);
    ORVANE_MEMBERS(ContentCatalogModel, (), EventCatalog, OtaCatalog, UserId, DataSource)
};

}  // namespace Veskar::Core::ContentEngineService
