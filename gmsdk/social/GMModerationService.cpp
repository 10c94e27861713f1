#include "gmsdk/social/GMModerationService.h"

#include "gmsdk/social/SocialCall.h"

namespace Veskar::GameManager::ResponseTypes {

void BannedWordsResponse::Describe(RulesOf<BannedWordsResponse>& rules) {
    HyphenatedRecord::Describe(rules);
    StrictRecord::Describe(rules);
}

void ResourceReportResponse::ReportDataModel::Describe(RulesOf<ReportDataModel>& rules) {
    HyphenatedRecord::Describe(rules);
    StrictRecord::Describe(rules);
}

}  // namespace Veskar::GameManager::ResponseTypes

namespace Veskar::GameManager::Moderation {

Task<ResponseTypes::BannedWordsResponse> GMModerationService::GetBannedWordsAsync() {
    return CallForEnvelope<ResponseTypes::BannedWordsResponse>(
        _context, {.Key = RouteKeys::GetBannedWords, .Path = "/moderation/banned-words"});
}

Task<ResponseTypes::ResourceReportResponse> GMModerationService::PostReportPlayerAsync(
    const std::string& playerId, const std::string& playerName, const std::string& filteredPlayerName) {
    return PostReportResourceAsync({playerId, "player", playerName, filteredPlayerName});
}

Task<ResponseTypes::ResourceReportResponse> GMModerationService::PostReportClanAsync(
    const std::string& clanId, const std::string& clanName, const std::string& filteredClanName,
    const std::string& clanDescription, const std::string& filteredClanDescription) {
    return PostReportResourceAsync(
        {clanId, "clan", JsonValue::Object({{"name", clanName}, {"description", clanDescription}}),
         JsonValue::Object({{"name", filteredClanName}, {"description", filteredClanDescription}})});
}

Task<ResponseTypes::ResourceReportResponse> GMModerationService::PostReportChatMessageAsync(
    const std::string& messageId, const std::string& message, const std::string& filteredMessage) {
    return PostReportResourceAsync({messageId, "message", message, filteredMessage});
}

Task<ResponseTypes::ResourceReportResponse> GMModerationService::PostReportResourceAsync(
    const RequestTypes::ResourceReportRequest& report) {
    return CallForEnvelope<ResponseTypes::ResourceReportResponse>(
        _context,
        SocialCall{.Key = RouteKeys::PostReportResource, .Method = MethodType::POST, .Path = "/moderation/reports"}
            .With(report));
}

}  // namespace Veskar::GameManager::Moderation
