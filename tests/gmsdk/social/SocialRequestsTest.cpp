#include "gmsdk/social/GMClanService.h"
#include "gmsdk/social/GMClansLeaderboardsService.h"
#include "gmsdk/social/GMGiftService.h"
#include "gmsdk/social/GMLeaderboardService.h"
#include "gmsdk/social/GMLeaguesService.h"
#include "gmsdk/social/GMMatchmakingService.h"
#include "gmsdk/social/GMModerationService.h"
#include "gmsdk/social/GMSharedStateService.h"
#include "services/connectivityservice/ConnectivityService.h"
#include "tests/support/gmsdk/SocialRows.h"

namespace Veskar::GameManager {
namespace {

using Rows = std::vector<RequestRow>;
using Text = std::string;

const Text k_url = "https://api.veskar.example/board";

/// With a null at the head of every list of records.
JsonValue WithNullRecords(const JsonValue& json) {
    JsonValue changed = json;
    if (json.IsObject()) {
        // Reads from json while writing to changed, so the walk is not disturbed by its own edits.
        // For example {"links":[{"a":1}]} becomes {"links":[null,{"a":1}]}.
        for (const auto& [name, value] : json.Members()) changed.Set(name, WithNullRecords(value));
    } else if (json.IsArray() && !json.Elements().empty() && json.Elements().front().IsObject()) {
        // Only a list that starts with an object gets here; empty lists and lists of plain values
        // such as [1,2] stay as they were, since a null there would not stand for a record.
        Text list = "[null";
        for (const JsonValue& record : json.Elements()) list += "," + WithNullRecords(record).ToJson();
        changed = JsonValue::Parse(list + "]");
    }
    return changed;
}

struct SocialRequests : testing::Test {
    SocialRequests() { EXPECT_EQ(world.Connect(), ResponseType::Success); }

    SdkWorld world;
};

}  // namespace

TEST_F(SocialRequests, EachGoesOutAndIsReadBack) {
    world.ExpectWarning("Dropped a null record");
    CheckRequests(world, SocialRows());
}

TEST_F(SocialRequests, EachEndsWithAValueWhateverTheAnswer) {
    SweepBadAnswers(world, SocialRows());
}

TEST_F(SocialRequests, NullRecordsAreDroppedFromEveryList) {
    Rows rows = SocialRows();
    for (RequestRow& row : rows) {
        if (row.Reply.empty()) continue;
        // Must come before Reply is changed. A row without its own ReadBack expects its reply
        // back, and that has to be the text without the added nulls.
        row.ReadBack = row.ReadBack.value_or(row.Reply);
        row.Reply = WithNullRecords(JsonValue::Parse(row.Reply)).ToJson();
    }
    world.ExpectWarning("Dropped a null record");
    CheckRequests(world, rows);
}

TEST_F(SocialRequests, MultiplayerCallsGiveNoEnvelopeWhenOffline) {
    world.Connectivity->ConnectivityOverrideState =
        Core::ConnectivityService::ConnectivityOverrideStates::OverrideToUnconnected;
    for (const RequestRow& row : MultiplayerRows())
        EXPECT_EQ(world.Await(row.Call(*world.Sdk)).Message, std::nullopt) << row.Request;
}

TEST(SocialRecords, TheOrderOfAMapsKeysDoesNotCount) {
    const auto check = []<class Record>(const Record&, const Text& member) {
        // For the member "data" this parses {"data":{"a":"1","b":"2"}}. Swapping the order of the
        // keys must leave the records equal, swapping their values must not.
        const auto with = [&](const Text& map) { return *FromJson<Record>("{\"" + member + "\":" + map + "}"); };
        EXPECT_TRUE(with(R"({"a":"1","b":"2"})") == with(R"({"b":"2","a":"1"})")) << member;
        EXPECT_FALSE(with(R"({"a":"1","b":"2"})") == with(R"({"b":"1","a":"2"})")) << member;
    };
    check(DataModel::ClanLeaderboardsModel(), "data");
    check(ResponseTypes::SharedStateListResponse<int>(), "links");
}

TEST_F(SocialRequests, OnlyAnActiveLeaderboardIsEnteredWithTheCheck) {
    const Text past = "2001-01-01T00:00:00Z", future = "2201-01-01T00:00:00+02:00";
    // Start, end and whether entry is allowed. A missing end counts as open-ended, while a missing
    // start, an unreadable end or a window outside the present keeps the player out.
    const std::tuple<Text, Text, bool> cases[] = {{past, "", true},    {past, future, true},  {future, "", false},
                                                  {past, past, false}, {past, "soon", false}, {"", "", false}};
    world.Server->On("POST", "/board/players", Answer{});
    int entered = 0;
    for (const auto& [start, end, isActive] : cases) {
        world.Server->On("GET", "/board",
                         Answer{.Body = JsonValue::Object({{"start_at", start}, {"end_at", end}}).ToJson(),
                                .ContentType = "application/vnd.veskar.player-scores.leaderboard.v1+json"});
        const CallEnd result = world.Await(CalledBack([&](OnComplete done) {
            return world.Sdk->LeaderboardService->PostPlayerToLeaderboard(k_url, true, done);
        }));
        EXPECT_EQ(result.StatusCode, isActive ? 200 : -1) << start << " to " << end;
        // The server counts over the whole test, so the expected total runs along: 1 after the
        // first case, 2 after the second, and still 2 after the four that are refused.
        EXPECT_EQ(world.Server->RequestCount("POST", "/board/players"), entered += isActive);
    }
}

TEST_F(SocialRequests, ARefusedRegistrationTellsWhetherTheLeagueHasEnded) {
    using enum ResponseTypes::LeagueRegistrationStatus;
    const auto statusAfter = [&](Answer answer) {
        world.Server->On("PUT", "/board", answer);
        return world.Await(world.Sdk->LeaguesService->PutRegistration(k_url)).GetStatus();
    };
    EXPECT_EQ(statusAfter({}), Success);
    EXPECT_EQ(statusAfter({409, R"({"errors":[{"clientCode":2000}]})"}), FailedLeaderboardEnded);
    // Same status 409 as above with another client code, which shows that 2000 rather than the
    // status selects FailedLeaderboardEnded.
    EXPECT_EQ(statusAfter({409, R"({"errors":[{"clientCode":1999}]})"}), Failed);
}

TEST_F(SocialRequests, WhatMakesNoAddressIsRefusedAndLeavesTheSdkOnline) {
    EXPECT_THROW(world.Await(world.Sdk->LeaguesService->PutRegistration("/board")), ArgumentError);
    EXPECT_THROW(world.Await(world.Sdk->SharedStateService->GetSharedStateList<Turn>("a\r\nb", 0, 9)), ArgumentError);
    EXPECT_TRUE(world.Sdk->AuthenticatedAndOnline());
}

}  // namespace Veskar::GameManager
