/*
 * Checks how a player's profile is saved, loaded, merged and deleted, both in the requests sent
 * and in what stays on the device. Most tests first save offline, which leaves an unsent copy with
 * a chosen time, then connect and script the server's replies. The time of that copy against the
 * server's updated_at decides which of them a merge keeps. The remaining tests cover overlapping
 * saves, a deletion that failed and a reset during a save.
 */
#include "engine/base/Format.h"
#include "gmsdk/playerdata/GMPlayerProfileService.h"
#include "services/files/IFileSystem.h"
#include "standins/http/Faults.h"
#include "tests/support/gmsdk/RequestTable.h"

namespace Veskar::GameManager::PlayerProfile {
namespace {

constexpr const char* k_ownProfile = "/player-profiles/profiles/player-1";
constexpr const char* k_profileType = "application/vnd.veskar.player-profiles.profile.v3+json";

Answer ServersCopy(int time) {
    return {200, Format(R"({{"data":["server"],"updated_at":{0}}})", time), k_profileType};
}

struct Profile : testing::Test {
    // Each accepted save is thus reported with time 300, which lets a test tell an uploaded copy
    // from one that still bears its own time.
    Profile() { World.Server->On("PUT", k_ownProfile, Answer{.Body = R"({"updated-at":300})"}); }

    /// Leaves the world connected.
    void SaveOfflineAt(std::uint64_t time) {
        // Fails because the world is not connected yet, and so leaves ["device"] behind as a copy
        // that still has to be sent. Its time is set before Connect, so that later comparisons
        // don't depend on the clock.
        EXPECT_FALSE(World.Await(Service.TrySaveRemoteAsync(JsonValue::Array({"device"}))));
        Service.SetLocalUpdatedAt(time);
        World.Connect();
    }
    int Puts() const { return World.Server->RequestCount("PUT", k_ownProfile); }

    SdkWorld World;
    GMPlayerProfileService& Service = *World.Sdk->PlayerProfileService;
};

TEST_F(Profile, RequestsTravelAsAgreedAndEndWhateverTheAnswer) {
    using enum BadAnswer;
    // One table serves two checks: that each call sends exactly the request described, and that it
    // ends whatever the reply. Unreadable names the kinds of reply that the call can't make sense
    // of.
    const std::vector<RequestRow> rows = {
        {.Call = [&](auto&) { return Ended(Service.GetPlayerProfileById("a")); },
         .Request = "GET /player-profiles/profiles/a",
         .Accept = k_profileType,
         .Reply = R"({"chat-ban":{"expire-at":"e","id":"1","updated-at":"u"},"custom-name-ban":{"id":"2"},
             "clan-name-changed":{"clan-id":"c","id":"3","updated-at":"u"},"data":{"x":1},"flagged":true,
             "player-name-changed":{"id":"4","updated-at":"u"},"report-ban":{"id":"5"},"updated_at":7,
             "clan-id":"c","clan-name":"n"})",
         .ExpectedErrors = {404, 408},
         .Unreadable = {NotJson, NullMembers}},
        {.Call =
             [&](auto&) {
                 return Ended(Service.PutRemoteAsync(JsonValue::Object({{"x", 1}})));
             },
         .Request = "PUT /player-profiles/profiles/player-1",
         .ContentType = "application/vnd.veskar.player-profiles.profile.v1+json",
         .Body = R"({"data":{"x":1}})",
         .Reply = R"({"updated-at":7})",
         .Unreadable = {NotJson, NullMembers}},
        {.Call = [&](auto&) { return Ended(Service.DeleteRemoteAsync()); },
         .Request = "DELETE /player-profiles/profiles/player-1",
         .Reply = "{}",
         .ExpectedErrors = {404}}};
    World.Connect();
    CheckRequests(World, rows);
    SweepBadAnswers(World, rows);

    // The id contains a question mark; an empty query shows that it was escaped rather than taken
    // as the start of one.
    World.Await(Service.GetPlayerProfileById("../a?b"));
    EXPECT_EQ(World.Server->Requests().back().Query, "");
}

TEST(ProfileMerge, AnUnsentCopyGoesUpOnlyOverOneThatIsKnownToBeOlder) {
    struct Case {
        Answer Read;
        bool Asks;
        int Puts;
        std::string Kept;
        std::uint64_t Time;
    };
    // The device's copy bears time 200. A server copy of 201 or 200 replaces it, with a question
    // just for 201, where the times differ. One of 199, or a 404, lets the device's copy go up,
    // after which its time is the 300 of the reply. After a 500 or a broken connection the
    // server's state is unknown, so nothing is sent and the copy keeps its 200.
    const Case cases[] = {
        {ServersCopy(201), true, 0, R"(["server"])", 201}, {ServersCopy(200), false, 0, R"(["server"])", 200},
        {ServersCopy(199), true, 1, R"(["device"])", 300}, {{404}, true, 1, R"(["device"])", 300},
        {{500}, false, 0, R"(["device"])", 200},           {Answer::HangUp(), false, 0, R"(["device"])", 200}};
    for (const Case& test : cases) {
        SCOPED_TRACE(Format("{0} {1}", test.Read.Status, test.Read.Body));
        SdkWorld world;
        world.AllowAnyLog();
        GMPlayerProfileService& service = *world.Sdk->PlayerProfileService;
        world.Await(service.TrySaveRemoteAsync(JsonValue::Array({"device"})));
        service.SetLocalUpdatedAt(200);
        world.Connect();
        world.Server->On("GET", k_ownProfile, test.Read);
        world.Server->On("PUT", k_ownProfile, Answer{.Body = R"({"updated-at":300})"});

        EXPECT_EQ(world.Await(service.MergeAsync()).AskPlayer, test.Asks);
        EXPECT_EQ(world.Server->RequestCount("PUT", k_ownProfile), test.Puts);
        // Looks at the last request just where a PUT is expected; otherwise that would be the GET.
        if (test.Puts > 0) EXPECT_EQ(world.Server->Requests().back().Body, R"({"data":["device"]})");
        EXPECT_EQ(service.GetData().Text(), test.Kept);
        EXPECT_EQ(service.GetLocalUpdatedAt(), test.Time);
    }
}

TEST_F(Profile, AConflictWaitsForThePlayerAndLoadingDoesNotAgeTheUnsentCopy) {
    SaveOfflineAt(200);
    World.Server->On("GET", k_ownProfile, ServersCopy(100));
    std::vector<MergeOperation> asked;
    // The manual merge hands the conflict to the callback and sends nothing, which the count of
    // PUTs below confirms.
    World.Await(Service.InitialiseAsync(true, [&](const MergeOperation& operation) { asked.push_back(operation); }));
    EXPECT_TRUE(Service.Initialised());
    EXPECT_EQ(World.Await(Service.InitialiseAsync()).ErrorMessage, "Player Profile service already initialised");
    EXPECT_EQ(World.Await(Service.TryLoadRemoteAsync(true)).data.ToJson(), R"(["server"])");
    // Loading returned the server's copy of time 100. Had that time been taken over, the unsent
    // copy would no longer count as newer and a later merge would drop it.
    EXPECT_EQ(Service.GetLocalUpdatedAt(), 200u);
    EXPECT_EQ(Puts(), 0);

    ASSERT_EQ(asked.size(), 1u);
    // Gives no updated-at in the body, so the time has to come from the date header: 08:12:31 on
    // 15 November 1994 is 784887151 in Unix seconds, as stored below.
    World.Server->On("PUT", k_ownProfile, Answer{.Headers = {{"date", "Tue, 15 Nov 1994 08:12:31 GMT"}}});
    World.Await(Service.PerformMergeAsync(asked[0]));
    EXPECT_EQ(World.EncryptedFiles->LoadFile("Datastores/Veskar.GameManager.PlayerProfile.PlayerProfileDataStore.ds"),
              R"({"PlayerProfile":{"SavedWhileOffline":false,"Data":"[\"device\"]","UpdatedAt":784887151,)"
              R"("DeleteRequested":false}})");
}

TEST_F(Profile, TheLatestOfSeveralSavesIsTheOneThatStays) {
    World.AllowAnyLog();
    std::string onServer = R"({"data":["server"]})";
    World.Server->On("PUT", k_ownProfile, [&onServer](const ServedRequest& request) {
        onServer = request.Body;
        return Answer{.Body = R"({"updated-at":300})"};
    });
    World.Server->On("GET", k_ownProfile, [&onServer](const ServedRequest&) {
        // Cuts off the closing brace and appends the time: {"data":["c"]} is served as
        // {"data":["c"],"updated_at":300}.
        return Answer{200, Format(R"({0},"updated_at":300}})", onServer.substr(0, onServer.size() - 1)), k_profileType};
    });
    const auto save = [&](const char* name) { return Service.TrySaveRemoteAsync(JsonValue::Array({name})); };
    World.Connect();
    // The first PUT fails, so a retry of an older save could arrive after a newer one.
    World.Server->Spoil("PUT", k_ownProfile, Faults::Status(500));
    // All four are begun before any is awaited, so they overlap; the last save must win on both
    // sides.
    const AnyTask calls[] = {save("a"), save("b"), Service.MergeAsync(), save("c")};
    EXPECT_EQ(Service.GetData().Text(), R"(["c"])");  // at once, should the game end here
    for (const AnyTask& call : calls) World.Await(WhenAny({call}));
    EXPECT_EQ(onServer, R"({"data":["c"]})");
    EXPECT_EQ(Service.GetData().Text(), R"(["c"])");

    // Offline, by a clock that is behind the server's.
    World.Sdk->EnterOfflineMode();
    Service.SetLocalUpdatedAt(300);
    // The clock now stands at 0 while the server's copy is of 300. By the cases of the merge test
    // above, a copy marked with 0 would lose, yet "d" is the newer save and has to go up.
    Clock::SetUtcNow(DateTime::UnixEpoch());
    World.Await(save("d"));
    World.Connect();
    World.Await(Service.MergeAsync());
    EXPECT_EQ(onServer, R"({"data":["d"]})");
}

TEST_F(Profile, ADeletionIsOwedUntilTheProfileIsGone) {
    SaveOfflineAt(200);
    // The first attempt is refused, so the deletion stays owed; the second finds no profile, which
    // counts as done.
    World.Server->Script("DELETE", k_ownProfile, {{400}, {404}});
    World.Server->On("GET", k_ownProfile, ServersCopy(900));
    World.Await(Service.TryDeleteRemoteAsync());
    EXPECT_FALSE(Service.ProfileExist());

    // Initialising sends the owed DELETE again and must not bring back the server's copy, however
    // new its time of 900 is.
    EXPECT_EQ(World.Await(Service.InitialiseAsync()).ErrorMessage, "Unknown error");
    EXPECT_EQ(World.Server->RequestCount("DELETE", k_ownProfile), 2);
    EXPECT_TRUE(Service.GetData().IsNull());
}

TEST_F(Profile, ASaveThatOutlivesItsPlayerStoresNothing) {
    SaveOfflineAt(200);
    const Task<bool> saving = Service.TrySaveRemoteAsync(7);
    // Resets while the save is under way. Afterwards neither the copy saved offline nor the one
    // being sent may be left for the next player.
    World.Sdk->Reset();
    World.Await(saving);
    EXPECT_FALSE(Service.ProfileExist());
}

}  // namespace
}  // namespace Veskar::GameManager::PlayerProfile
