#pragma once

// The game's banned words, and reports of offending texts. The caller filters: a report holds a text both as it was
// written and as the game showed it.

#include "engine/base/OrderedMap.h"
#include "engine/json/JsonValue.h"
#include "gmsdk/social/SocialContext.h"
#include "gmsdk/transport/Responses.h"
#include "gmsdk/transport/StrictRecord.h"
#include "gmsdk/transport/WireRecord.h"

namespace Veskar::GameManager::RequestTypes {

struct ResourceReportRequest {
    static constexpr const char* ContentType = "application/vnd.api+json";

    std::string resource_id;
    std::string resource_type;
    JsonValue resource_data;
    JsonValue resource_data_filtered;

    bool operator==(const ResourceReportRequest&) const = default;
    ORVANE_MEMBERS(ResourceReportRequest, (), resource_id, resource_type, resource_data, resource_data_filtered)
};

}  // namespace Veskar::GameManager::RequestTypes

namespace Veskar::GameManager::ResponseTypes {

struct BannedWordsResponse : BaseResponse<BannedWordsResponse> {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.moderation.profanity-filter-settings.v1+json";

    OrderedMap<std::string, std::vector<std::string>> data;  // under keys that the server chooses
    std::vector<GenericLink> links;

    static void Describe(RulesOf<BannedWordsResponse>& rules);
    ORVANE_MEMBERS(BannedWordsResponse, (), data, links)
};

struct ResourceReportResponse : BaseResponse<ResourceReportResponse>, StrictRecord {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.moderation.report.v1+json";

    struct AttributeDataModel : StrictHyphenatedRecord {
        std::string resourceId;
        ORVANE_MEMBERS(AttributeDataModel, (), resourceId)
    };

    struct ReportDataModel {
        std::string id;
        std::string type;
        AttributeDataModel attributes;
        std::vector<GenericLink> links;

        static void Describe(RulesOf<ReportDataModel>& rules);
        ORVANE_MEMBERS(ReportDataModel, (), id, type, attributes, links)
    };

    ReportDataModel data;
    ORVANE_MEMBERS(ResourceReportResponse, (), data)
};

}  // namespace Veskar::GameManager::ResponseTypes

namespace Veskar::GameManager::Moderation {

class GMModerationService {
public:
    explicit GMModerationService(SocialContext context) : _context(context) {}

    Task<ResponseTypes::BannedWordsResponse> GetBannedWordsAsync();
    Task<ResponseTypes::ResourceReportResponse> PostReportPlayerAsync(const std::string& playerId,
                                                                      const std::string& playerName,
                                                                      const std::string& filteredPlayerName);
    Task<ResponseTypes::ResourceReportResponse> PostReportClanAsync(const std::string& clanId,
                                                                    const std::string& clanName,
                                                                    const std::string& filteredClanName,
                                                                    const std::string& clanDescription,
                                                                    const std::string& filteredClanDescription);
    Task<ResponseTypes::ResourceReportResponse> PostReportChatMessageAsync(const std::string& messageId,
                                                                           const std::string& message,
                                                                           const std::string& filteredMessage);

private:
    Task<ResponseTypes::ResourceReportResponse> PostReportResourceAsync(
        const RequestTypes::ResourceReportRequest& report);

    SocialContext _context;
};

}  // namespace Veskar::GameManager::Moderation
