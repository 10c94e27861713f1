/*
 * Sets which members the content engine's answers must have, and decides whom an entry is for. The
 * Describe functions give the JSON reader its rules, while ReadOtaContent adds a second pass that
 * places "data" once the type is known.
 */
#include "gmsdk/contentengine/ContentResponses.h"

#include <algorithm>

#include "engine/json/Json.h"

namespace Veskar::GameManager {
namespace {

void ReadOtaContent(JsonReader& reader, OTAContentResponse& response) {
    // The type is known only after the members are read, so a copy from before that read serves
    // the later lookups.
    const JsonReader whole = reader;
    reader.ReadMembersInto(response);

    std::optional<JsonReader> data = whole.FindMember("data");
    // A null counts as missing too. The lines below dereference the result and rely on Fail not
    // returning.
    if (!data || data->Token() == JsonToken::Null) whole.Fail("the required member \"data\" is missing");
    // A "json-data" member of its own has been read by name already and wins over "data". With
    // type "json" and only "data", jsonData is filled and zipData keeps its defaults.
    if (response.type == OTAContentResponse::JsonTypeKey && !whole.FindMember("json-data"))
        data->ReadInto(response.jsonData);
    if (response.type == OTAContentResponse::ZipTypeKey && !whole.FindMember("zip-data"))
        data->ReadInto(response.zipData);
}

// An empty list sets no condition. An absent player id equals no text, so a list with ids in it
// shuts out a player without one.
bool IsEmptyOrHolds(const auto& list, const auto& value) {
    return list.empty() || std::find(list.begin(), list.end(), value) != list.end();
}

}  // namespace

void AnalyticsContentModel::Describe(RulesOf<AnalyticsContentModel>& rules) {
    rules.Member(&AnalyticsContentModel::experimentId).Required();
    rules.Member(&AnalyticsContentModel::packageId).Required();
    rules.Member(&AnalyticsContentModel::segmentId).Required();
    rules.Member(&AnalyticsContentModel::experimentLabel).RequiredOrNull();
}

void EventContentResponse::Describe(RulesOf<EventContentResponse>& rules) {
    rules.Names(Naming::Hyphenated);
    rules.Member(&EventContentResponse::content).Required();
    rules.Member(&EventContentResponse::assets).Required();
    rules.Member(&EventContentResponse::localeText).Required();
    rules.Member(&EventContentResponse::contentAnalyticsId).Required();
    rules.Member(&EventContentResponse::links).Required();
}

void EventPlayerDataResponse::Describe(RulesOf<EventPlayerDataResponse>& rules) {
    rules.Member(&EventPlayerDataResponse::links).Required();
}

bool SegmentationContentModel::VersionCompareCondition::Matches(std::string_view clientVersion) const {
    using enum ComparisonOperator;
    // Decided before parsing, so an entry for any version also reaches a client whose version
    // can't be parsed.
    if (comparisonOperator == Any) return true;
    const std::optional<Version> client = Version::Parse(clientVersion);
    // Without two versions to compare, nothing matches, not even NotEqualTo.
    if (!client || !targetVersion) return false;

    switch (comparisonOperator) {
        // Both optionals hold a value from here on, so the versions themselves are compared. With
        // a target of 1.2, a client at 1.3 passes GreaterThan and fails SmallerThanOrEqualTo.
        case EqualTo: return client == targetVersion;
        case NotEqualTo: return client != targetVersion;
        case GreaterThan: return client > targetVersion;
        case SmallerThan: return client < targetVersion;
        case GreaterThanOrEqualTo: return client >= targetVersion;
        case SmallerThanOrEqualTo: return client <= targetVersion;
        default: return true;
    }
}

void SegmentationContentModel::VersionCompareCondition::Describe(RulesOf<VersionCompareCondition>& rules) {
    rules.Names(Naming::Hyphenated);
    // Required only inside a condition that was sent; when the whole condition is left out, the
    // default Any stays.
    rules.Member(&VersionCompareCondition::comparisonOperator).Required();
}

bool SegmentationContentModel::Matches(const IGMConfigProvider& config,
                                       const std::optional<std::string>& playerId) const {
    return clientVersion.Matches(config.ClientVersion()) && IsEmptyOrHolds(userIds, playerId) &&
           IsEmptyOrHolds(vendorIds, config.Vendor());
}

void SegmentationContentModel::Describe(RulesOf<SegmentationContentModel>& rules) {
    rules.Names(Naming::Hyphenated);
}

void JsonPayloadContentModel::Describe(RulesOf<JsonPayloadContentModel>& rules) {
    rules.Names(Naming::Hyphenated);
    rules.Member(&JsonPayloadContentModel::payload).RequiredOrNull();
    rules.Member(&JsonPayloadContentModel::type).Required();
}

void OTAContentResponse::Describe(RulesOf<OTAContentResponse>& rules) {
    // Neither jsonData nor zipData is marked as required, since one answer normally fills just one
    // of them.
    rules.Form(ReadOtaContent).Names(Naming::Hyphenated);
    rules.Member(&OTAContentResponse::contentAnalyticsId).Required();
    rules.Member(&OTAContentResponse::type).Required();
}

}  // namespace Veskar::GameManager
