/*
 * Turns the three gift operations into HTTP requests under "/gifts" and hands back their typed
 * response records.
 */
#include "gmsdk/social/GMGiftService.h"

#include "gmsdk/social/SocialCall.h"

namespace Veskar::GameManager::ResponseTypes {

void GiftAssignmentsListResponse::GiftAssignmentDataModel::Describe(RulesOf<GiftAssignmentDataModel>& rules) {
    PlainRecord::Describe(rules);
    // The game decides what gift_data holds, so it is not mapped to fields: it stays a JSON tree,
    // and ReadJsonObject is set as its reader.
    rules.Member(&GiftAssignmentDataModel::gift_data).Form(ReadJsonObject);
}

}  // namespace Veskar::GameManager::ResponseTypes

namespace Veskar::GameManager::Gifts {

Task<ResponseTypes::GiftAssignmentsListResponse> GMGiftService::GetGiftAssignments() {
    return CallForEnvelope<ResponseTypes::GiftAssignmentsListResponse>(
        _context, {.Key = RouteKeys::GetGiftAssignments, .Path = "/gifts/assignments"});
}

Task<ResponseTypes::GiftCollectedResponse> GMGiftService::DeleteGiftAssignment(const std::string& uuid) {
    return CallForEnvelope<ResponseTypes::GiftCollectedResponse>(_context,
                                                                 {.Key = RouteKeys::DeleteGiftAssignment,
                                                                  .Method = MethodType::DELETE,
                                                                  .Path = PathOf("/gifts/assignment/{0}", uuid)});
}

Task<ResponseTypes::GiftAssignmentsCreatedResponse> GMGiftService::CreateGiftAssignments(
    const std::string& platform, const std::vector<std::string>& recipients, const JsonValue& payload) {
    // The values go in by the order of the struct's fields, recipients before platform, which is
    // not the order of the parameters. Keep the two in step when a field is added or moved.
    const DataModel::GiftCreateAssignmentsModel gift{recipients, platform, payload};
    // SocialCall is named because With is called on it; a bare braced list, as in the other
    // methods, has no members to call.
    return CallForEnvelope<ResponseTypes::GiftAssignmentsCreatedResponse>(
        _context,
        SocialCall{
            .Key = RouteKeys::PostCreateGiftAssignments, .Method = MethodType::POST, .Path = "/gifts/assignments"}
            .With(gift));
}

}  // namespace Veskar::GameManager::Gifts
