/*
 * Records that the JSON reader fills, with little logic of their own. The index,
 * ContentEngineResponse, carries only references; their links lead to EventContentResponse and
 * OTAContentResponse, and an event's "player-data" link to EventPlayerDataResponse. Some records
 * take their reading rules from a strict base, others bring a Describe of their own. The
 * conditions on who may see an entry come inside the JSON payload and are tested on the client.
 */
#pragma once

// What the content engine answers: the index of live operations, and behind its links events and over-the-air entries.

#include "engine/base/OrderedMap.h"
#include "engine/base/Version.h"
#include "engine/json/JsonValue.h"
#include "gmsdk/transport/IGMConfigProvider.h"
#include "gmsdk/transport/Responses.h"
#include "gmsdk/transport/StrictRecord.h"

namespace Veskar::GameManager {

// Says when an event runs and where to fetch it, but not what is in it. The address of "self"
// serves as the event's id in the content tree.
struct GameEventReferenceModel : StrictHyphenatedRecord {
    std::string contentAnalyticsId;
    std::string endAt;
    std::string startAt;
    std::vector<GenericLink> links;  // "self", "content", "player-data"
    ORVANE_MEMBERS(GameEventReferenceModel, (), contentAnalyticsId, endAt, startAt, links)
};

// Has no "player-data" link, so an over-the-air entry needs one request where an event may need
// two.
struct OTAReferenceModel : StrictHyphenatedRecord {
    std::string endAt;
    std::string startAt;
    std::vector<GenericLink> links;  // "self", "content"
    ORVANE_MEMBERS(OTAReferenceModel, (), endAt, startAt, links)
};

struct LiveOpsModel : StrictHyphenatedRecord {
    std::vector<GameEventReferenceModel> gameEvents;
    std::vector<OTAReferenceModel> ota;
    // Announcements and shops stay raw JSON, so their inner shape is not checked when the index is
    // read.
    JsonValue announcements;
    JsonValue shops;
    ORVANE_MEMBERS(LiveOpsModel, (), gameEvents, ota, announcements, shops)
};

struct ContentEngineResponse : BaseResponse<ContentEngineResponse>, StrictHyphenatedRecord {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.content.v3+json";

    LiveOpsModel liveOps;
    ORVANE_MEMBERS(ContentEngineResponse, (), liveOps)
};

// The part that events and over-the-air entries have in common. The iteration is left to the
// derived records because its type differs: a number for events, text for over-the-air entries.
struct AnalyticsContentModel {
    std::string experimentId;
    std::string packageId;
    std::string segmentId;
    std::string experimentLabel;

    static void Describe(RulesOf<AnalyticsContentModel>& rules);
    ORVANE_MEMBERS(AnalyticsContentModel, (), experimentId, packageId, segmentId, experimentLabel)
};

// Both bases have a Describe, so the name alone would be ambiguous; the using declaration picks
// the strict one.
struct AnalyticsContentModelEvent : AnalyticsContentModel, StrictRecord {
    int iteration = 0;
    std::string eventName;
    std::string packageInstanceUuid;

    using StrictRecord::Describe;
    ORVANE_MEMBERS(AnalyticsContentModelEvent, (AnalyticsContentModel), iteration, eventName, packageInstanceUuid)
};

// Needs the same using declaration as the event's record, for its two bases.
struct AnalyticsContentModelOta : AnalyticsContentModel, StrictRecord {
    std::string iteration;
    std::string otaName;

    using StrictRecord::Describe;
    ORVANE_MEMBERS(AnalyticsContentModelOta, (AnalyticsContentModel), iteration, otaName)
};

struct AssetsModel : StrictRecord {
    std::string href;
    std::string type;
    std::string rel;
    ORVANE_MEMBERS(AssetsModel, (), href, type, rel)
};

struct LocaleTextModel : StrictRecord {
    std::string text;
    std::string rel;
    ORVANE_MEMBERS(LocaleTextModel, (), text, rel)
};

struct EventContentResponse : BaseResponse<EventContentResponse> {
    static constexpr const char* AcceptHeaderEventAnalyticsContent =
        "application/vnd.veskar.events.content-analytics-id.v2+json";

    // Views and components are kept as raw JSON, so only the outer structure is fixed here.
    struct Components : StrictHyphenatedRecord {
        std::vector<JsonValue> componentViews;
        OrderedMap<std::string, std::vector<JsonValue>> components;
        ORVANE_MEMBERS(Components, (), componentViews, components)
    };

    Components content;
    std::vector<AssetsModel> assets;
    std::vector<LocaleTextModel> localeText;
    AnalyticsContentModelEvent contentAnalyticsId;
    std::vector<GenericLink> links;
    // Not required. It starts as an empty object, so that an event without a payload still gives
    // its readers an object and not a null.
    JsonValue customPayload = JsonValue::Object();

    static void Describe(RulesOf<EventContentResponse>& rules);
    ORVANE_MEMBERS(EventContentResponse, (), content, assets, localeText, contentAnalyticsId, links, customPayload)
};

struct EventPlayerDataResponse : BaseResponse<EventPlayerDataResponse> {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.events.instances.player-data.v2+json";

    // Not required, and empty when the server sends none; the links, in contrast, must be there.
    std::string collectableItemId;
    std::vector<GenericLink> links;  // "league", "clan-leaderboard", "giveaway"

    static void Describe(RulesOf<EventPlayerDataResponse>& rules);
    ORVANE_MEMBERS(EventPlayerDataResponse, (), collectableItemId, links)
};

// A new operator also needs a case in VersionCompareCondition::Matches, whose default branch lets
// every client with a readable version pass.
enum class ComparisonOperator {
    Any,
    EqualTo,
    NotEqualTo,
    GreaterThan,
    SmallerThan,
    GreaterThanOrEqualTo,
    SmallerThanOrEqualTo
};
// Names the values a second time, so the list has to be kept in step with the enum.
ORVANE_ENUM(ComparisonOperator, Any, EqualTo, NotEqualTo, GreaterThan, SmallerThan, GreaterThanOrEqualTo,
            SmallerThanOrEqualTo)

/// Whom an entry is for. Each condition that is left out holds for everybody.
struct SegmentationContentModel {
    struct VersionCompareCondition {
        ComparisonOperator comparisonOperator = ComparisonOperator::Any;  // the client's version stands on its left
        // When this is empty, every operator but Any matches nobody.
        std::optional<Version> targetVersion;

        bool Matches(std::string_view clientVersion) const;

        static void Describe(RulesOf<VersionCompareCondition>& rules);
        ORVANE_MEMBERS(VersionCompareCondition, (), comparisonOperator, targetVersion)
    };

    VersionCompareCondition clientVersion;
    // The conditions are joined by "and", the values of one list by "or". With user ids a and b
    // and no vendors, both players match at every vendor, provided that their client version
    // passes.
    std::vector<std::string> userIds;
    std::vector<VendorType> vendorIds;

    bool Matches(const IGMConfigProvider& config, const std::optional<std::string>& playerId) const;

    static void Describe(RulesOf<SegmentationContentModel>& rules);
    ORVANE_MEMBERS(SegmentationContentModel, (), clientVersion, userIds, vendorIds)
};

struct JsonPayloadContentModel {
    JsonValue payload;
    std::string type;  // of a settings model, its key
    // Only JSON payloads carry conditions. They are not applied while reading but when
    // ContentOTACatalog builds its model.
    SegmentationContentModel segmentationConditions;

    static void Describe(RulesOf<JsonPayloadContentModel>& rules);
    ORVANE_MEMBERS(JsonPayloadContentModel, (), payload, type, segmentationConditions)
};

struct ZipPayloadContentModel : StrictHyphenatedRecord {
    std::string link;
    std::string md5;
    std::string name;
    // 64 bits wide, so values above 2147483647 fit.
    std::int64_t size = 0;
    ORVANE_MEMBERS(ZipPayloadContentModel, (), link, md5, name, size)
};

/// The server sends one "data", which is read as `jsonData` or `zipData` by the `type`.
struct OTAContentResponse : BaseResponse<OTAContentResponse> {
    using ComparisonOperator = GameManager::ComparisonOperator;

    static constexpr const char* AcceptHeader = "application/vnd.veskar.ota.ota.v2+json";
    // These two are compared with the type as sent. Any other type is still read, but its "data"
    // goes into neither payload.
    static constexpr const char* JsonTypeKey = "json";
    static constexpr const char* ZipTypeKey = "zip";

    AnalyticsContentModelOta contentAnalyticsId;
    // Look at the type before using either payload: the one that was not sent holds defaults,
    // which look like an ordinary empty record.
    JsonPayloadContentModel jsonData;
    ZipPayloadContentModel zipData;
    std::string type;

    static void Describe(RulesOf<OTAContentResponse>& rules);
    ORVANE_MEMBERS(OTAContentResponse, (), contentAnalyticsId, jsonData, zipData, type)
};

}  // namespace Veskar::GameManager
