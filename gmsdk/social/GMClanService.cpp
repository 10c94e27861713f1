/*
 * Maps each clan operation to one HTTP call and shapes its answer for the caller. A method fills a
 * SocialCall with a route key, a path and, where needed, a method, body or expected errors, then
 * passes it with the shared context to a helper. The helpers differ in what they take from a
 * successful answer: its data, the whole envelope, or just the fact of success. Lists of clans
 * need a further step, because their entries are wrapped one by one. Calls that name no Method
 * leave it at SocialCall's default.
 */
#include "gmsdk/social/GMClanService.h"

#include "gmsdk/social/SocialCall.h"
#include "gmsdk/transport/SdkLog.h"
#include "gmsdk/transport/UrlEncoder.h"

namespace Veskar::GameManager::Clans {

namespace {

// Passes a pointer to the data member as the way to pick the result, and the return type follows
// from that member: an optional record gives a OneOf, a vector gives a ListOf. T must therefore
// have a data that is already in the shape the caller gets.
template <class T>
auto DataOf(SocialContext context, SocialCall call) {
    return CallForData<T>(context, std::move(call), &T::data);
}

// Keeps the envelope, for answers whose links lie beside data. The caller then has two levels to
// check: the optional returned here and, for a single gift request, the data inside it.
template <class T>
Task<OneOf<T>> WholeOf(SocialContext context, SocialCall call) {
    return CallForData<T>(context, std::move(call), [](const T& response) { return std::optional(response); });
}

// For calls whose answer holds nothing the caller needs. The response is ignored, and true stands
// for the success itself.
Task<DataResponse<bool>> Succeeds(SocialContext context, SocialCall call) {
    return CallForData<SimpleResponse>(context, std::move(call), [](const SimpleResponse&) { return true; });
}

// Unwraps the entries in their order. The result can be shorter than the list: of three entries
// with the middle one empty, two clans remain and one warning is logged.
std::vector<Model::ClanDataModel> ClansIn(const Model::ClanListModel& list) {
    std::vector<Model::ClanDataModel> clans;
    for (const Model::ClanModel& entry : list.data) {
        if (entry.data) {
            clans.push_back(*entry.data);
        } else {
            SdkLog().Warn("Dropped a null record: an entry of a list of clans");
        }
    }
    return clans;
}

}  // namespace

Task<OneOf<Model::ClanDataModel>> GMClanService::GetClan(const std::string& clanUuid) {
    return DataOf<Model::ClanModel>(_context, {.Key = RouteKeys::GetClan, .Path = PathOf("/clans/{0}", clanUuid)});
}

Task<ListOf<Model::ClanDataModel>> GMClanService::GetRecommendedClans(
    const OrderedMap<std::string, std::string>& parameters) {
    Utils::HttpQueryStringCollection query;
    // The map's order becomes the order in which parameters are added. No value is filtered here,
    // so leaving out empty ones is up to whoever built the map.
    for (const auto& [key, value] : parameters) query.Add(key, value);
    return CallForData<Model::ClanListModel>(
        _context, {.Key = RouteKeys::GetRecommendedClans, .Path = "/clans/recommend?" + query.ToString()}, ClansIn);
}

Task<ListOf<Model::ClanDataModel>> GMClanService::GetRecommendedClans(const std::string& language,
                                                                      const std::string& locale) {
    // Both keys are passed on even when their texts are empty, whereas
    // RecommendedClansQueryBuilder would omit them.
    return GetRecommendedClans({{"language", language}, {"locale", locale}});
}

Task<ListOf<Model::ClanDataModel>> GMClanService::GetRecommendedClans(const std::string& language,
                                                                      const std::string& locale, int playerLevel) {
    return GetRecommendedClans(
        {{"language", language}, {"locale", locale}, {"player_level", std::to_string(playerLevel)}});
}

Task<ListOf<Model::ClanDataModel>> GMClanService::SearchClans(const ClansSearchParameters& parameters) {
    // The query text arrives finished, so it is joined to the path as it is. ClansIn is needed
    // because DataOf would return the wrapped entries.
    return CallForData<Model::ClanListModel>(
        _context, {.Key = RouteKeys::GetClans, .Path = "/clans?" + parameters.BuildQueryString()}, ClansIn);
}

Task<OneOf<Model::ClanDataModel>> GMClanService::CreateClan(const Model::ClanPostModel& clan) {
    return DataOf<Model::ClanModel>(
        _context,
        SocialCall{.Key = RouteKeys::PostCreateClan, .Method = MethodType::POST, .Path = "/clans"}.With(clan));
}

// The id goes into the path because the body has no field for it. The answer is a clan record
// again, as it is from CreateClan.
Task<OneOf<Model::ClanDataModel>> GMClanService::UpdateClan(const Model::ClanPostModel& clan,
                                                            const std::string& clanUuid) {
    return DataOf<Model::ClanModel>(
        _context,
        SocialCall{.Key = RouteKeys::PatchClan, .Method = MethodType::PATCH, .Path = PathOf("/clans/{0}", clanUuid)}
            .With(clan));
}

Task<OneOf<Model::ClanDataModel>> GMClanService::UpdateClan(const Model::ClanDataModel& clan) {
    // Only the fields that ClanPostModel copies are sent. A changed owner or score in the given
    // clan has no effect, while an edited name or minimumLevel goes out.
    return UpdateClan(Model::ClanPostModel(clan), clan.id);
}

Task<OneOf<Model::ClanAssignmentDataModel>> GMClanService::GetClanAssignment(const std::string& clanUuid,
                                                                             const std::string& assignmentUuid) {
    // Needs the clan's id and the membership's id. A 404 is listed as expected, since asking for a
    // membership that does not exist is an ordinary case.
    return DataOf<Model::ClanAssignmentModel>(_context,
                                              {.Key = RouteKeys::GetClanAssignment,
                                               .Path = PathOf("/clans/{0}/assignments/{1}", clanUuid, assignmentUuid),
                                               .ExpectedErrors = {404}});
}

Task<OneOf<Model::ClanAssignmentDataModel>> GMClanService::GetClanAssignmentForPlayer(const std::string& playerUuid) {
    // The id in this path is the player's, not a membership's, and no clan is named. It is the way
    // to find a membership when only the player is known.
    return DataOf<Model::ClanAssignmentModel>(_context, {.Key = RouteKeys::GetClanAssignmentByPlayer,
                                                         .Path = PathOf("/clans/assignments/{0}", playerUuid),
                                                         .ExpectedErrors = {404}});
}

Task<OneOf<Model::ClanAssignmentDataModel>> GMClanService::GetMyClanAssignment() {
    // The player id is read from the context at each call, not stored here. A player without a
    // clan gets the same 404 as above.
    return GetClanAssignmentForPlayer(_context.PlayerId());
}

Task<ListOf<Model::ClanAssignmentDataModel>> GMClanService::GetClanAssignmentsForClan(const std::string& clanUuid) {
    // data is already a vector of bare records here, so DataOf yields a ListOf with no unwrapping.
    return DataOf<Model::ClanAssignmentListModel>(_context, {.Key = RouteKeys::GetClanAssignmentsByClan,
                                                             .Path = PathOf("/clans/{0}/assignments", clanUuid),
                                                             .ExpectedErrors = {404}});
}

// Answers with the new membership, whose id later calls such as GetClanAssignment need.
// RequestToJoinClan answers with a request instead.
Task<OneOf<Model::ClanAssignmentDataModel>> GMClanService::JoinClan(const std::string& clanUuid) {
    return DataOf<Model::ClanAssignmentModel>(
        _context,
        {.Key = RouteKeys::PostJoinClan, .Method = MethodType::POST, .Path = PathOf("/clans/{0}/join", clanUuid)});
}

Task<DataResponse<bool>> GMClanService::PromotePlayerToOwner(const std::string& clanUuid,
                                                             const std::string& assignmentUuid) {
    // The path takes the membership's id. With only a player id at hand, fetch the membership
    // first through GetClanAssignmentForPlayer.
    return Succeeds(_context, {.Key = RouteKeys::PatchPromoteClanPlayer,
                               .Method = MethodType::PATCH,
                               .Path = PathOf("/clans/{0}/assignments/{1}/promote", clanUuid, assignmentUuid)});
}

Task<DataResponse<bool>> GMClanService::KickPlayer(const std::string& clanUuid, const std::string& assignmentUuid,
                                                   bool isPermanent) {
    // The flag travels in the query and not in a body: kicking a1 from c1 for good ends in
    // /clans/c1/assignments/a1/kick?permanent=true. It is turned into words here, so its spelling
    // does not depend on how PathOf would write a bool.
    return Succeeds(_context, {.Key = RouteKeys::DeletePlayerFromClan,
                               .Method = MethodType::DELETE,
                               .Path = PathOf("/clans/{0}/assignments/{1}/kick?permanent={2}", clanUuid, assignmentUuid,
                                              isPermanent ? "true" : "false")});
}

Task<DataResponse<bool>> GMClanService::LeaveClan(const std::string& clanUuid) {
    // Names the clan only; neither a player nor a membership is part of the path, unlike in
    // KickPlayer.
    return Succeeds(_context, {.Key = RouteKeys::DeleteLeaveClan,
                               .Method = MethodType::DELETE,
                               .Path = PathOf("/clans/{0}/leave", clanUuid)});
}

Task<OneOf<Model::ClanRequestDataModel>> GMClanService::RequestToJoinClan(const std::string& clanUuid) {
    // The id of the returned request is the one that GetClanRequest, AcceptClanRequest and
    // DeclineClanRequest take.
    return DataOf<Model::ClanRequestModel>(_context, {.Key = RouteKeys::PostRequestJoinClan,
                                                      .Method = MethodType::POST,
                                                      .Path = PathOf("/clans/{0}/request-to-join", clanUuid)});
}

Task<OneOf<Model::ClanRequestDataModel>> GMClanService::GetClanRequest(const std::string& clanUuid,
                                                                       const std::string& requestUuid) {
    return DataOf<Model::ClanRequestModel>(
        _context, {.Key = RouteKeys::GetClanRequest, .Path = PathOf("/clans/{0}/requests/{1}", clanUuid, requestUuid)});
}

Task<ListOf<Model::PlayerRequestDataModel>> GMClanService::GetRequestsByPlayer() {
    // Asks for the context's own player. The entries are PlayerRequestDataModel, which can hold a
    // profile, unlike those of GetRequestsByClan.
    return DataOf<Model::ClanRequestsByPlayerModel>(
        _context,
        {.Key = RouteKeys::GetClanRequestsByPlayer, .Path = PathOf("/clans/requests/{0}", _context.PlayerId())});
}

Task<ListOf<Model::ClanRequestDataModel>> GMClanService::GetRequestsByClan(const std::string& clanUuid) {
    return DataOf<Model::ClanRequestListModel>(
        _context, {.Key = RouteKeys::GetRequestsByClan, .Path = PathOf("/clans/{0}/requests", clanUuid)});
}

Task<OneOf<Model::ClanAssignmentDataModel>> GMClanService::AcceptClanRequest(const std::string& clanUuid,
                                                                             const std::string& requestUuid) {
    // Accepting turns a request into a membership, and that membership is the answer. Its id, not
    // requestUuid, is what KickPlayer and PromotePlayerToOwner take.
    return DataOf<Model::ClanAssignmentModel>(
        _context, {.Key = RouteKeys::PostAcceptClanRequest,
                   .Method = MethodType::POST,
                   .Path = PathOf("/clans/{0}/requests/{1}/accept", clanUuid, requestUuid)});
}

Task<DataResponse<bool>> GMClanService::DeclineClanRequest(const std::string& clanUuid,
                                                           const std::string& requestUuid) {
    // No membership arises from a refusal, so only success is reported.
    return Succeeds(_context, {.Key = RouteKeys::PostDeclineClanRequest,
                               .Method = MethodType::POST,
                               .Path = PathOf("/clans/{0}/requests/{1}/decline", clanUuid, requestUuid)});
}

Task<OneOf<Model::GetGiftRequestModel>> GMClanService::PostGiftRequest(
    const Model::PostGiftRequestModel& giftRequestModel, const std::string& clanUuid) {
    // Returns the stored gift request with its envelope. Its id lies in data and is what
    // PutFulfilGiftRequest expects.
    return WholeOf<Model::GetGiftRequestModel>(_context,
                                               SocialCall{.Key = RouteKeys::PostGiftRequest,
                                                          .Method = MethodType::POST,
                                                          .Path = PathOf("/clans/{0}/gift-requests", clanUuid)}
                                                   .With(giftRequestModel));
}

Task<OneOf<Model::GetListOfGiftRequestsModel>> GMClanService::GetListOfGiftRequests(const std::string& clanUuid) {
    // The list stays inside the envelope, so an empty vector in data means an answer without
    // requests, while an error leaves the outer optional empty.
    return WholeOf<Model::GetListOfGiftRequestsModel>(
        _context, {.Key = RouteKeys::GetListOfGiftRequests, .Path = PathOf("/clans/{0}/gift-requests", clanUuid)});
}

Task<DataResponse<bool>> GMClanService::PutFulfilGiftRequest(const std::string& clanUuid,
                                                             const std::string& giftRequestUuid) {
    // Addresses the contributors of one gift request, yet sends no body and names no contributor.
    return Succeeds(_context, {.Key = RouteKeys::PutFulfilGiftRequest,
                               .Method = MethodType::PUT,
                               .Path = PathOf("/clans/{0}/gift-requests/{1}/contributors", clanUuid, giftRequestUuid)});
}

}  // namespace Veskar::GameManager::Clans
