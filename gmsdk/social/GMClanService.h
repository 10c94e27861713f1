/*
 * Declares the calls through which a game reads and changes clans, grouped by clans, memberships,
 * join requests and gift requests. Each returns a task for a DataResponse, whose Data is a record,
 * a list or a success flag. Ids link the calls: a clan's id opens most paths, while a membership
 * or a request is named by its own id, taken from an earlier answer. The service keeps no clan
 * data between calls, so a change shows in a record only after it is fetched again or returned by
 * the call.
 */
#pragma once

// Clans, their members, and their requests to join and for gifts. Each call is one request; after an error, being
// offline too, its `Data` is none, empty or false.

#include "gmsdk/social/ClanModels.h"
#include "gmsdk/social/ClanQueries.h"
#include "gmsdk/social/SocialContext.h"

namespace Veskar::GameManager::Clans {

namespace Model = DataModel::Clans;

// Data is an optional, so test it before use.
template <class T>
using OneOf = DataResponse<std::optional<T>>;
// Data is a plain vector, so an empty list alone does not tell an error from an answer with no
// entries; look at the response's error for that.
template <class T>
using ListOf = DataResponse<std::vector<T>>;

class GMClanService {
public:
    explicit GMClanService(SocialContext context) : _context(context) {}

    Task<OneOf<Model::ClanDataModel>> GetClan(const std::string& clanUuid);
    // Takes the map from RecommendedClansQueryBuilder::Build, or one with other keys; the keys are
    // not checked.
    Task<ListOf<Model::ClanDataModel>> GetRecommendedClans(const OrderedMap<std::string, std::string>& parameters);
    Task<ListOf<Model::ClanDataModel>> GetRecommendedClans(const std::string& language, const std::string& locale);
    Task<ListOf<Model::ClanDataModel>> GetRecommendedClans(const std::string& language, const std::string& locale,
                                                           int playerLevel);
    Task<ListOf<Model::ClanDataModel>> SearchClans(const ClansSearchParameters& parameters);
    Task<OneOf<Model::ClanDataModel>> CreateClan(const Model::ClanPostModel& clan);
    Task<OneOf<Model::ClanDataModel>> UpdateClan(const Model::ClanPostModel& clan, const std::string& clanUuid);
    // Suits a clan that was fetched and then edited; the other overload suits a body built by
    // hand.
    Task<OneOf<Model::ClanDataModel>> UpdateClan(const Model::ClanDataModel& clan);

    // Both ids are texts, so the compiler does not notice if they are swapped: the clan comes
    // first, then the membership.
    Task<OneOf<Model::ClanAssignmentDataModel>> GetClanAssignment(const std::string& clanUuid,
                                                                  const std::string& assignmentUuid);
    /// A player without a clan is an error with status 404.
    Task<OneOf<Model::ClanAssignmentDataModel>> GetClanAssignmentForPlayer(const std::string& playerUuid);
    Task<OneOf<Model::ClanAssignmentDataModel>> GetMyClanAssignment();
    Task<ListOf<Model::ClanAssignmentDataModel>> GetClanAssignmentsForClan(const std::string& clanUuid);
    Task<OneOf<Model::ClanAssignmentDataModel>> JoinClan(const std::string& clanUuid);
    Task<DataResponse<bool>> PromotePlayerToOwner(const std::string& clanUuid, const std::string& assignmentUuid);
    Task<DataResponse<bool>> KickPlayer(const std::string& clanUuid, const std::string& assignmentUuid,
                                        bool isPermanent);
    Task<DataResponse<bool>> LeaveClan(const std::string& clanUuid);

    Task<OneOf<Model::ClanRequestDataModel>> RequestToJoinClan(const std::string& clanUuid);
    Task<OneOf<Model::ClanRequestDataModel>> GetClanRequest(const std::string& clanUuid,
                                                            const std::string& requestUuid);
    Task<ListOf<Model::PlayerRequestDataModel>> GetRequestsByPlayer();
    Task<ListOf<Model::ClanRequestDataModel>> GetRequestsByClan(const std::string& clanUuid);
    Task<OneOf<Model::ClanAssignmentDataModel>> AcceptClanRequest(const std::string& clanUuid,
                                                                  const std::string& requestUuid);
    Task<DataResponse<bool>> DeclineClanRequest(const std::string& clanUuid, const std::string& requestUuid);

    // Here the body comes first and the clan second, as in UpdateClan.
    Task<OneOf<Model::GetGiftRequestModel>> PostGiftRequest(const Model::PostGiftRequestModel& giftRequestModel,
                                                            const std::string& clanUuid);
    Task<OneOf<Model::GetListOfGiftRequestsModel>> GetListOfGiftRequests(const std::string& clanUuid);
    Task<DataResponse<bool>> PutFulfilGiftRequest(const std::string& clanUuid, const std::string& giftRequestUuid);

private:
    // The only state. It is handed to the helpers with each call and supplies the player id for
    // the calls about the player's own membership and requests.
    SocialContext _context;
};

}  // namespace Veskar::GameManager::Clans
