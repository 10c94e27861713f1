/*
 * Describes the answers to the league requests and the service that makes them. The caller passes
 * an address and awaits a record; the league and team records carry links. Registration has an
 * answer type of its own, whose GetStatus sums up the outcome as one enum value.
 */
#pragma once

// Leagues. Each `url` is a whole address: the "league" link of a live event, or a link of an earlier answer.

#include "gmsdk/social/SocialContext.h"
#include "gmsdk/transport/Responses.h"
#include "gmsdk/transport/WireRecord.h"

namespace Veskar::GameManager::ResponseTypes {

struct LeagueResponse : BaseResponse<LeagueResponse> {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.teams.league.v2+json";

    // Both times are kept as text, so code that compares them has to parse them first.
    std::string startAt;
    std::string endAt;
    std::vector<GenericLink> links;

    static void Describe(RulesOf<LeagueResponse>& rules);
    ORVANE_MEMBERS(LeagueResponse, (), startAt, endAt, links)
};

struct MyTeamResponse : BaseResponse<MyTeamResponse> {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.teams.team.v2+json";

    // An optional keeps a missing number apart from a real 0, so test it before use.
    std::optional<int> playerRank;
    std::optional<int> participantsAtStartNumber;
    std::vector<GenericLink> links;

    static void Describe(RulesOf<MyTeamResponse>& rules);
    ORVANE_MEMBERS(MyTeamResponse, (), playerRank, participantsAtStartNumber, links)
};

enum class LeagueRegistrationStatus { Success, Failed, FailedLeaderboardEnded };

// Has no fields of its own. GetStatus works from the error flag and the first error, both of which
// come from the base.
struct LeagueRegistrationResponse : BaseResponseWithErrors<LeagueRegistrationResponse> {
    LeagueRegistrationStatus GetStatus() const;
    ORVANE_MEMBERS(LeagueRegistrationResponse, ())
};

}  // namespace Veskar::GameManager::ResponseTypes

namespace Veskar::GameManager::Leagues {

class GMLeaguesService {
public:
    explicit GMLeaguesService(SocialContext context) : _context(context) {}

    Task<ResponseTypes::LeagueResponse> GetLeague(const std::string& url);
    Task<ResponseTypes::MyTeamResponse> GetMyTeam(const std::string& url);
    Task<ResponseTypes::LeagueRegistrationResponse> PutRegistration(const std::string& url);

private:
    SocialContext _context;
};

}  // namespace Veskar::GameManager::Leagues
