/*
 * Sends the league requests and sets how two of their answers are read. The service methods pair
 * an address with a route key and a response type, and the caller of PutRegistration can then use
 * GetStatus to tell one kind of failure from the rest.
 */
#include "gmsdk/social/GMLeaguesService.h"

#include "gmsdk/social/SocialCall.h"
#include "gmsdk/transport/StrictRecord.h"

namespace Veskar::GameManager::ResponseTypes {

void LeagueResponse::Describe(RulesOf<LeagueResponse>& rules) {
    PlainRecord::Describe(rules);
    StrictRecord::Describe(rules);
}

void MyTeamResponse::Describe(RulesOf<MyTeamResponse>& rules) {
    PlainRecord::Describe(rules);
    // Links are marked as required, while the rank and the number of participants are optionals.
    rules.Member(&MyTeamResponse::links).Required();
}

LeagueRegistrationStatus LeagueRegistrationResponse::GetStatus() const {
    constexpr int leaderboardEnded = 2000;
    if (!WasError) return LeagueRegistrationStatus::Success;

    // The pointer may be null, hence the test before clientCode. Just this one error is looked at:
    // a code of 2000 gives FailedLeaderboardEnded, while another code or no error entry gives
    // Failed.
    const Error* error = GetFirstError();
    return error && error->clientCode == leaderboardEnded ? LeagueRegistrationStatus::FailedLeaderboardEnded
                                                          : LeagueRegistrationStatus::Failed;
}

}  // namespace Veskar::GameManager::ResponseTypes

namespace Veskar::GameManager::Leagues {

Task<ResponseTypes::LeagueResponse> GMLeaguesService::GetLeague(const std::string& url) {
    return CallForEnvelope<ResponseTypes::LeagueResponse>(_context, {.Key = RouteKeys::GetLeague, .Url = url});
}

Task<ResponseTypes::MyTeamResponse> GMLeaguesService::GetMyTeam(const std::string& url) {
    return CallForEnvelope<ResponseTypes::MyTeamResponse>(_context, {.Key = RouteKeys::GetLeagueMyTeam, .Url = url});
}

Task<ResponseTypes::LeagueRegistrationResponse> GMLeaguesService::PutRegistration(const std::string& url) {
    return CallForEnvelope<ResponseTypes::LeagueRegistrationResponse>(
        _context, {.Key = RouteKeys::PutLeagueRegistration, .Method = MethodType::PUT, .Url = url});
}

}  // namespace Veskar::GameManager::Leagues
