/*
 * Describes calls to the clan, leaderboard, league, gift, moderation, shared-state and matchmaking
 * services as rows: the request that should travel, a good reply, and what the caller reads back.
 * Nothing is sent here; a call runs only when someone invokes the `Call` of its row. Fragments of
 * JSON are written once and reused in replies, bodies and expected records, so a change to one of
 * them can move several rows. `SocialRows` joins the four groups, and `MultiplayerRows` can also
 * be had alone.
 */
#include "tests/support/gmsdk/SocialRows.h"

#include "gmsdk/social/GMClanService.h"
#include "gmsdk/social/GMClansLeaderboardsService.h"
#include "gmsdk/social/GMGiftService.h"
#include "gmsdk/social/GMLeaderboardService.h"
#include "gmsdk/social/GMLeaguesService.h"
#include "gmsdk/social/GMMatchmakingService.h"
#include "gmsdk/social/GMModerationService.h"
#include "gmsdk/social/GMSharedStateService.h"

namespace Veskar::GameManager {
namespace {

using enum BadAnswer;
using Rows = std::vector<RequestRow>;
using Text = std::string;

// The argument is pasted behind `sdk.` and must pass on the name `done`, which exists only inside
// this macro. Values from the surrounding function are copied into the outer lambda, while the
// inner one refers to those copies, so the row has to outlive its call.
#define CALLED_BACK(call) [=](GameManagerService& sdk) { return CalledBack([&](OnComplete done) { return sdk.call; }); }

// For calls that are given a whole address. Only its path shows in the rows, as "/board", and
// several rows share that path with different replies, so each play has to script the route anew.
const Text k_url = "https://api.veskar.example/board";
const Text k_api = "application/vnd.api+json";
// A bare member without braces, to be joined with a comma inside an object or behind the data of
// an envelope.
const Text k_links = R"("links":[{"rel":"self","href":"h"}])";

// For example, "clans.clan.v1" becomes "application/vnd.veskar.clans.clan.v1+json".
Text Media(const Text& name) {
    return "application/vnd.veskar." + name + "+json";
}
// Closes the object right after `json`, so text that follows the data behind a comma becomes a
// neighbour of "data". Given [1] followed by a comma and `k_links`, it yields an object with the
// two members "data" and "links".
Text InData(const Text& json) {
    return R"({"data":)" + json + "}";
}

Rows ClanRows() {
    // Serves as the reply of the calls that give a clan, as the expected record, and parsed as the
    // model that `UpdateClan` sends. The values in the body of that PATCH row must be kept in step
    // with it.
    const Text clan = R"({"description":"d","flagged":true,"game-code":"g","id":"c1","image":"i","language":"en",
        "locale":"de","max-members":50,"minimum-level":3,"my-clan":true,"name":"n","num-members":2,"owner":"o",
        "player-banned":true,"player-ban-end-time":86400,"require-approval":false,"score":9,"type":"t",
        "weekly-helps":4})";
    const Text member = R"({"id":"a","clan":"c","player":"p","is-owner":true,"is-first-clan":true,"joined-at":5,
        "player-profile":{"data":{"x":1},"flagged":true},"type":"t","weekly-helps":2})";
    const Text request = R"({"id":"r","clan":"c","requester":"p","type":"t"})";
    const Text mine =
        R"({"id":"r","clan":"c","requester":"p","type":"t","requester-profile":{"data":[1],"flagged":true}})";
    const Text gift = R"({"id":"g","type":"t","attributes":{"clan-id":"c","contributor-count":1,"contributors":["p"],
        "created-at":7,"gift-data":{"gem":1},"player-id":"q"},)" +
                      k_links + "}";

    using Call = decltype(RequestRow::Call);
    // The reply wraps `json` in an envelope and the read-back is `json` alone, so the call must
    // have taken the envelope off. A content type is expected only together with a body: the POST
    // that joins a clan has neither. The values fill the fields of `RequestRow` by position, so a
    // new field in the middle of that struct would shift them.
    const auto one = [](Call call, Text line, const Text& type, const Text& json, std::vector<int> expected = {},
                        Text body = {}) {
        return RequestRow{call, line,    Media("clans." + type), body.empty() ? "" : k_api, body, InData(json),
                          json, expected};
    };
    // Puts empty entries before the real one to show that they are dropped. Clans have an envelope
    // for each entry, so their list is [null,{"data":null},{"data":clan}], while other lists are
    // [null,json]. The comparison with `clan` is by text and decides between the two.
    const auto list = [&](Call call, Text line, const Text& type, const Text& json, std::vector<int> expected = {}) {
        RequestRow row = one(call, line, type,
                             "[null," + (json == clan ? InData("null") + "," + InData(json) : json) + "]", expected);
        // Replaces the read-back from `one`, which would still contain the empty entries. Lists
        // are compared at full length, so a null that survived in the record would fail the row.
        row.ReadBack = "[" + json + "]";
        return row;
    };
    // For calls that only say whether they worked. Success must read back as true without any
    // reply to parse, and the entry for a 500 adds to the usual error that the record is then
    // false.
    const auto done = [](Call call, Text line) {
        return RequestRow{.Call = call,
                          .Request = line,
                          .ReadBack = "true",
                          .Otherwise = {{ServerError, {true, 500, "refused", false}}}};
    };

    // Only the name is set, which shows how the rest travels: the texts and the approval flag as
    // null, the minimum level as 0.
    DataModel::Clans::ClanPostModel named;
    named.name = "n";
    const auto record = *FromJson<DataModel::Clans::ClanDataModel>(clan);
    // Sets every value that the search row expects in its query. The numbers 1, 9, 5 and 7 differ
    // so that a swapped pair would show. The two flags travel in different forms, one as
    // "active=1" and the other as "requires_approval=true".
    const Clans::ClansSearchParameters everything{"en", "de-DE", 1, 9, "Köln 1", true, true, 5, 7};
    // Shows the difference between zero and empty: the size of 0 is sent, the empty locale is left
    // out. The level comes before the size in the query although it is set after it here.
    const auto wanted = Clans::RecommendedClansQueryBuilder().WithSize(0).WithPlayerLevel(2).WithLocale("").Build();
    // The nested braces stand for the envelope, its attributes and the gift; the row's body shows
    // the same 3 and the same gem under their names.
    const DataModel::Clans::PostGiftRequestModel wish{{{{{3, JsonValue::Object({{"gem", 1}})}}}}};

    // An id must stay a single segment of the path, so "a/b?c" is expected as "a%2Fb%3Fc"; a bare
    // question mark would also cut off the route in `TargetOf`. Names in a query are escaped by
    // their UTF-8 bytes. Rows that list 404 expect such an answer to be tried once, the others
    // three times. The two rows with gifts have no read-back of their own, so there the record
    // must hold the whole envelope, links included.
    Rows rows = {
        one(ENDED(ClanService->GetClan("a/b?c")), "GET /clans/a%2Fb%3Fc", "clan.v1", clan),
        list(ENDED(ClanService->GetRecommendedClans("en", "de")), "GET /clans/recommend?language=en&locale=de",
             "clan-list.v1", clan),
        list(ENDED(ClanService->GetRecommendedClans("en", "de", 7)),
             "GET /clans/recommend?language=en&locale=de&player_level=7", "clan-list.v1", clan),
        list(ENDED(ClanService->GetRecommendedClans(wanted)), "GET /clans/recommend?player_level=2&size=0",
             "clan-list.v1", clan),
        list(ENDED(ClanService->SearchClans({.Name = "Ян"})), "GET /clans?name=%D0%AF%D0%BD&size=25", "clan-list.v1",
             clan),
        list(ENDED(ClanService->SearchClans(everything)),
             "GET "
             "/clans?locale=de-DE&language=en&active=1&min_members=1&max_members=9&name=K%C3%B6ln%201&size=5&requires_"
             "approval=true&player_level=7",
             "clan-list.v1", clan),
        one(ENDED(ClanService->CreateClan(named)), "POST /clans", "clan.v1", clan, {},
            R"({"name":"n","description":null,"language":null,"locale":null,"image":null,)"
            R"("require-approval":null,"minimum-level":0})"),
        one(ENDED(ClanService->UpdateClan(record)), "PATCH /clans/c1", "clan.v1", clan, {},
            R"({"name":"n","description":"d","language":"en","locale":"de","image":"i",)"
            R"("require-approval":false,"minimum-level":3})"),
        one(ENDED(ClanService->GetClanAssignment("c", "a")), "GET /clans/c/assignments/a", "clan-assignment.v1", member,
            {404}),
        one(ENDED(ClanService->GetClanAssignmentForPlayer("p")), "GET /clans/assignments/p", "clan-assignment.v1",
            member, {404}),
        one(ENDED(ClanService->GetMyClanAssignment()), "GET /clans/assignments/player-1", "clan-assignment.v1", member,
            {404}),
        list(ENDED(ClanService->GetClanAssignmentsForClan("c")), "GET /clans/c/assignments", "clan-assignment-list.v2",
             member, {404}),
        one(ENDED(ClanService->JoinClan("c")), "POST /clans/c/join", "clan-assignment.v1", member),
        one(ENDED(ClanService->RequestToJoinClan("c")), "POST /clans/c/request-to-join", "clan-request.v1", request),
        done(ENDED(ClanService->PromotePlayerToOwner("c", "a")), "PATCH /clans/c/assignments/a/promote"),
        done(ENDED(ClanService->KickPlayer("c", "a", true)), "DELETE /clans/c/assignments/a/kick?permanent=true"),
        done(ENDED(ClanService->LeaveClan("c")), "DELETE /clans/c/leave"),
        one(ENDED(ClanService->GetClanRequest("c", "r")), "GET /clans/c/requests/r", "clan-request.v1", request),
        list(ENDED(ClanService->GetRequestsByPlayer()), "GET /clans/requests/player-1", "player-request-list.v1", mine),
        list(ENDED(ClanService->GetRequestsByClan("c")), "GET /clans/c/requests", "clan-request-list.v1", request),
        one(ENDED(ClanService->AcceptClanRequest("c", "r")), "POST /clans/c/requests/r/accept", "clan-assignment.v1",
            member),
        done(ENDED(ClanService->DeclineClanRequest("c", "r")), "POST /clans/c/requests/r/decline"),
        {ENDED(ClanService->PostGiftRequest(wish, "c")), "POST /clans/c/gift-requests",
         Media("clans.clan-gift-request.v2"), Media("clans.clan-gift-request.v2"),
         R"({"data":{"attributes":{"max_contributors":3,"gift_data":{"gem":1}}}})", InData(gift + "," + k_links)},
        {ENDED(ClanService->GetListOfGiftRequests("c")), "GET /clans/c/gift-requests",
         Media("clans.clan-gift-request-list.v2"), "", "", InData("[" + gift + "]," + k_links)},
        done(ENDED(ClanService->PutFulfilGiftRequest("c", "g")), "PUT /clans/c/gift-requests/g/contributors")};
    // Set for the whole group at the end, so a message given in a single row above would be
    // overwritten.
    for (RequestRow& row : rows) row.OfflineMessage = "Could not perform the request in offline mode";
    return rows;
}

Rows LeaderboardRows() {
    const auto type = [](const Text& name) { return Media("player-scores." + name); };
    const Text scoresType = type("player-scores.v2"), listType = type("leaderboard-list.v1"),
               ranksType = type("leaderboard-rank.v6"), regionalType = type("regional-clan-leaderboard.v2");
    // Shared by the three rows that read ranks. With both flags true the call goes to
    // "/board/ranks" with the number of records, and the bucket "b&c" is escaped as "b%26c". With
    // both false it stays at "/board" and the 10 is not sent. Asking for the ranks around the
    // player has a path of its own.
    const Text ranks = R"({"scores":[{"bucket":"b","currentPlayer":true,"delta":-1,"newEntry":true,"player":"p",
        "playerProfile":{"n":1},"publicScores":[{"type":"t","value":2}],"rank":3,"rankedScore":4}],)" +
                       k_links + "}";
    // Mixes hyphens and underscores in its names. The record is compared under the same names, so
    // they have to survive both reading and writing.
    const Text flushing = R"({"leaderboard-flush-time":"x","score_type":"s","ordering":["o"],"player-rank":{
        "current_player":true,"player":"p","player-profile":{},"public_scores":[{"type":"t","value":2}],"rank":3,
        "rank_delta":-1,"ranked_score":4,"new_entry":true},)" +
                          k_links + "}";
    const Text clan = R"({"bucket":"b","clan":"c","image":"i","name":"n","rank":1,"rankDelta":2,"newEntry":true,
        "score":3,"flagged":true})";
    // One text for the local and the global flushing row; those two differ only in their paths.
    const Text regional = R"({"leaderboard-flush-time":"x","leaderboard-id":"l","ordering":["o"],"clan-rank":)" + clan +
                          "," + k_links + "}";
    // Left without braces so that it can be closed at once for the ranks around a clan, or get
    // links added first for the full ranks.
    const Text around = R"("ordering":["o"],"scoreType":"s","scores":[)" + clan + "]";
    const Text clanRanks = "{" + around + "," + k_links + "}";
    // Holds "b" before "a" on purpose: the body is compared letter for letter, and a map that
    // sorts its keys would send "a" first.
    const OrderedMap<Text, int> scores{{"b", 2}, {"a", 1}};

    // The first reply names the score "a" twice with a null between: the null is skipped and the
    // later value wins, which gives {"a":2}. Likewise the list of leaderboards reads back as a
    // table from id to game code. For these two, an empty, null or hollow reply is a failure as
    // well. An empty clan in `PutPlayerScores` travels as null, and an empty id for the flushing
    // leaderboard becomes "global" in the path.
    return {{.Call = CALLED_BACK(LeaderboardService->GetPlayerScores(done)),
             .Request = "GET /player-scores/player-1",
             .Accept = scoresType,
             .Reply = R"({"scores":[{"type":"a","value":1},null,{"type":"a","value":2}]})",
             .ReadBack = R"({"a":2})",
             .Unreadable = {Empty, NotJson, BareNull, NullMembers}},
            {CALLED_BACK(LeaderboardService->PutPlayerScores(scores, "", done)), "PUT /player-scores/player-1",
             scoresType, scoresType, R"({"scores":[{"type":"b","value":2},{"type":"a","value":1}],"clan":null})"},
            {CALLED_BACK(LeaderboardService->PutPlayerScores({}, "c", done)), "PUT /player-scores/player-1", scoresType,
             scoresType, R"({"scores":[],"clan":"c"})"},
            {.Call = CALLED_BACK(LeaderboardService->GetLeaderboardsList(done)),
             .Request = "GET /player-scores/leaderboards",
             .Accept = listType,
             .ContentType = listType,
             .Reply = R"({"leaderboards":[{"id":"l","game_code":"g"}]})",
             .ReadBack = R"({"l":"g"})",
             .Unreadable = {Empty, NotJson, BareNull, NullMembers}},
            {CALLED_BACK(LeaderboardService->GetLeaderboardMetadata(k_url, done)),
             "GET /board",
             type("leaderboard.v1"),
             type("leaderboard.v1"),
             "",
             R"({"end_at":"e","refresh_rate":"r","score_type":"t","start_at":"s","links":[{"href":"h"}]})",
             {},
             {404}},
            {.Call = CALLED_BACK(LeaderboardService->PostPlayerToLeaderboard(k_url, false, done)),
             .Request = "POST /board/players",
             .ExpectedErrors = {404, 422}},
            {CALLED_BACK(LeaderboardService->GetLeaderboardRanks(k_url, true, done, true, 10, "b&c")),
             "GET /board/ranks?records_size=10&bucket=b%26c",
             ranksType,
             ranksType,
             "",
             ranks,
             {},
             {404}},
            {CALLED_BACK(LeaderboardService->GetLeaderboardRanks(k_url, false, done, false, 10, "b")),
             "GET /board?bucket=b",
             ranksType,
             ranksType,
             "",
             ranks,
             {},
             {404}},
            {CALLED_BACK(LeaderboardService->GetLeaderboardRanksAroundMe(k_url, true, 5, done)),
             "GET /board/ranks_around_me?records_size=5",
             ranksType,
             ranksType,
             "",
             ranks,
             {},
             {404, 422}},
            {CALLED_BACK(LeaderboardService->GetFlushingLeaderboard("", done)),
             "GET /player-scores/leaderboards/flushing/global", type("flushing.leaderboard-rank.v1"), "", "", flushing},
            {.Call = CALLED_BACK(ClansLeaderboardsService->GetAllClanLeaderboards(done)),
             .Request = "GET /player-scores/clan-ranks/leaderboards",
             .Accept = type("clan-leaderboards-list.v1"),
             .Reply = R"({"data":{"global":"u"},"leaderboardFlushTime":"2030-01-02T03:04:05Z"})",
             .Unreadable = {NotJson, NullMembers}},
            {CALLED_BACK(ClansLeaderboardsService->PostLocalFlushing("c", done)),
             "POST /player-scores/clan-ranks/flushing/c", regionalType, "", "", regional},
            {CALLED_BACK(ClansLeaderboardsService->PostGlobalFlushing("c", done)),
             "POST /player-scores/clan-ranks/flushing/global/c", regionalType, "", "", regional},
            {CALLED_BACK(ClansLeaderboardsService->GetClanRanks(k_url, done)), "GET /board", type("clan-ranks.v2"), "",
             "", clanRanks},
            {CALLED_BACK(ClansLeaderboardsService->GetClanRanksAroundMe(k_url, done)), "GET /board",
             type("clan-ranks-around-me.v2"), "", "", "{" + around + "}"},
            {ENDED(ClansLeaderboardsService->GetClansLeaderboardRanks(k_url, 50)), "GET /board?records_size=50",
             type("clan-ranks.v2"), "", "", clanRanks},
            {ENDED(ClansLeaderboardsService->GetClansLeaderboardRanks(k_url, 0)), "GET /board", type("clan-ranks.v2"),
             "", "", clanRanks},
            {ENDED(ClansLeaderboardsService->PostRegisterClanToLeaderboard(k_url)), "POST /board"}};
}

Rows LeagueGiftAndModerationRows() {
    // Adds to the unreadable answers one whose members are all null. Such a reply must then end
    // the call as an error with status 0, where other rows would expect a success with 200.
    const auto strict = [](RequestRow row) {
        row.Unreadable.push_back(NullMembers);
        return row;
    };
    // The reports share route, types and reply, so the body alone tells them apart. For a player
    // or a message the reported data is a text, for a clan an object with name and description.
    const auto report = [&](decltype(RequestRow::Call) call, Text body) {
        return strict({call, "POST /moderation/reports", Media("moderation.report.v1"), k_api, body,
                       InData(R"({"id":"r","type":"t","attributes":{"resource-id":"x"},)" + k_links + "}")});
    };
    // Creating gifts uses this type both for what is sent and what is accepted, and it is v2,
    // while the list of gifts is read as v3.
    const Text created = Media("gifts.assigned-list.v2");
    // Registration is a PUT without a body, so it is not taken as harmless to repeat and a lost
    // answer must be reported after one try. In the reply to created gifts, "b" comes back under
    // "not-found" beside the gift that was made, and both parts must reach the caller.
    return {
        strict({ENDED(LeaguesService->GetLeague(k_url)), "GET /board", Media("teams.league.v2"), "", "",
                R"({"startAt":"a","endAt":"b",)" + k_links + "}"}),
        strict({ENDED(LeaguesService->GetMyTeam(k_url)), "GET /board", Media("teams.team.v2"), "", "",
                R"({"playerRank":2,"participantsAtStartNumber":9,)" + k_links + "}"}),
        {ENDED(LeaguesService->PutRegistration(k_url)), "PUT /board"},
        {ENDED(GiftService->GetGiftAssignments()), "GET /gifts/assignments", Media("gifts.assigned-list.v3"), "", "",
         R"({"assigned":[{"id":"g","collected":true,"gift_data":{"gem":1},"sender":{"id":"s","profile":{
             "player_id":"s","clan_id":"c","clan_name":"n","data":{}}},)" +
             k_links + "}]}"},
        {ENDED(GiftService->DeleteGiftAssignment("g1")), "DELETE /gifts/assignment/g1", "application/json"},
        {ENDED(GiftService->CreateGiftAssignments("p", {"a", "b"}, nullptr)), "POST /gifts/assignments", created,
         created, R"({"recipients":["a","b"],"platform":"p","payload":null})",
         R"({"not-found":["b"],"gifts":[{"id":"g","player-id":"x","collected":true,"links":{"self":"u"}}]})"},
        strict({ENDED(ModerationService->GetBannedWordsAsync()), "GET /moderation/banned-words",
                Media("moderation.profanity-filter-settings.v1"), "", "", InData(R"({"en":["darn"]},)" + k_links)}),
        report(ENDED(ModerationService->PostReportPlayerAsync("p", "darn", "*")),
               R"({"resource_id":"p","resource_type":"player","resource_data":"darn","resource_data_filtered":"*"})"),
        report(ENDED(ModerationService->PostReportChatMessageAsync("m", "darn", "*")),
               R"({"resource_id":"m","resource_type":"message","resource_data":"darn","resource_data_filtered":"*"})"),
        report(ENDED(ModerationService->PostReportClanAsync("c", "n", "N", "d", "D")),
               R"({"resource_id":"c","resource_type":"clan","resource_data":{"name":"n","description":"d"},)"
               R"("resource_data_filtered":{"name":"N","description":"D"}})")};
}

}  // namespace

Rows MultiplayerRows() {
    const Text stateType = Media("player-shared-states.state.v1"), entryType = Media("matchmaking.opponent.v1");
    // The two dates lie a year apart so that a mix-up between them would show.
    const Text dates = R"("createdAt":"2030-01-02T03:04:05Z","updatedAt":"2031-01-02T03:04:05Z")";
    // Carries turn 4, while the row that creates a state sends turn 3. The record can therefore
    // match only if it was read from the reply and not taken from the argument.
    const Text state = R"({"attributes":{"externalId":"e","sharedStateData":{"turn":4}},"id":"s","meta":{)" + dates +
                       R"(},"relationships":{"playerLinks":[{"data":{"type":"t","id":"l","meta":{"playerId":"p",
        "playerExternalID":"x",)" +
                       dates + "}}}]}}";
    // Begins inside an object and ends with its closing brace, so whoever uses it must open the
    // object and put the ids first. The body of `Register` does so with null ids, the reply with
    // real ones.
    const Text values = R"("group":"g","intParam01":1,"intParam02":2,"strParam01":"s","boolParam01":true})";
    const Text entry = InData(R"({"id":"e","playerId":"p",)" + values);
    const Text found = InData(R"({"opponents":[{"id":"e","playerId":"p","playerProfile":{"data":{"n":"Ada"}}}]})");
    // The channel "a%20b" is handed over already escaped and must arrive unchanged, not escaped a
    // second time; the brackets and the comma in the queries stay as they are too. An empty
    // parameter is left out, so "intParam02" is missing from the query for opponents. The body of
    // `UpdateSharedState` is a whole envelope, which is why its own status fields travel along. A
    // 403 ends these calls at the first try.
    return {{ENDED(SharedStateService->CreateSharedState("c", {"p"}, Turn{3})),
             "POST /multiplayer/shared-states/states",
             stateType,
             stateType,
             R"({"channel":"c","externalId":null,"sharedStateData":{"turn":3},"playerLinkExternalIds":null,)"
             R"("linkedPlayers":["p"]})",
             InData(state),
             {},
             {403}},
            {ENDED(SharedStateService->GetSharedStateList<Turn>("a%20b", 20, 10)),
             "GET /multiplayer/shared-states/states?channel=a%20b&page[offset]=20&page[limit]=10",
             Media("player-shared-states.state-list.v1"),
             "",
             "",
             InData("[" + state + R"(],"type":"t","links":{"next":"n"},"meta":{"totalItems":31})"),
             {},
             {403}},
            {ENDED(SharedStateService->UpdateSharedState("s", Turn{4})),
             "PATCH /multiplayer/shared-states/states/s",
             stateType,
             stateType,
             R"({"data":{"attributes":{"externalId":null,"sharedStateData":{"turn":4}},"id":null,"meta":null,)"
             R"("relationships":null},"WasError":false,"StatusCode":0,"ResponseContentType":null,"ErrorMessage":null,)"
             R"("Headers":null})",
             InData(state),
             {},
             {403, 404}},
            {.Call = ENDED(SharedStateService->DeleteSharedState("s")),
             .Request = "DELETE /multiplayer/shared-states/states/s",
             .ExpectedErrors = {403, 404}},
            {ENDED(MatchmakingService->Register("g", 1, 2, "s", true)),
             "PUT /multiplayer/matchmaking/opponents/me",
             entryType,
             entryType,
             InData(R"({"id":null,"playerId":null,)" + values),
             entry,
             {},
             {403}},
            {ENDED(MatchmakingService->Update("e", "add", "intParam01", 5)),
             "PATCH /multiplayer/matchmaking/opponents/e",
             entryType,
             entryType,
             InData(R"({"operations":[{"op":"add","field":"intParam01","value":5}]})"),
             entry,
             {},
             {403, 404}},
            {ENDED(MatchmakingService->GetOpponents("g", 5, "1,9", "", "a%20b", "true")),
             "GET /multiplayer/matchmaking/opponents?group=g&size=5&intParam01=1,9&strParam01=a%20b&boolParam01=true",
             Media("matchmaking.opponent-results.v1"),
             "",
             "",
             found,
             {},
             {403}}};
}

Rows SocialRows() {
    Rows all;
    // The four lists are built in full before the first is copied, and their order becomes the
    // order of the checks. A new group of rows is swept with the others only once it is named
    // here.
    for (const Rows& rows : {ClanRows(), LeaderboardRows(), LeagueGiftAndModerationRows(), MultiplayerRows()})
        all.insert(all.end(), rows.begin(), rows.end());
    return all;
}

}  // namespace Veskar::GameManager
