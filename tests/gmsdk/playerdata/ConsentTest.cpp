/*
 * Checks how a player's answers to consent questions are kept on the device and brought into step
 * with the server. Saving stores an answer and sends it once there is a connection. Loading,
 * connecting and updating compare what is stored with the server's list, and a merge decides
 * category by category which side holds. The tests of the Consent fixture share one world, whose
 * server is told beforehand which request to spoil, and then look at the store and at the server
 * separately. The last test covers the secret and the consent link of the same player.
 */
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/json/Json.h"
#include "gmsdk/playerdata/GMConsentService.h"
#include "gmsdk/playerdata/PlayerSummary.h"
#include "services/files/IFileSystem.h"
#include "standins/http/Faults.h"
#include "tests/support/FaultyDisk.h"
#include "tests/support/gmsdk/SdkWorld.h"

namespace Veskar::GameManager::PlayerConsent {
namespace {

using ConsentCategory::PUSH_NOTIFICATIONS;
using ConsentCategory::TARGETED_ADS;
using ConsentCategory::TARGETED_SALES;
using ConsentCategory::TERMS_OF_SERVICE;
using enum ConsentType;

constexpr const char* k_consentPath = "/player-summary/{id}/consent/{category}";

struct Consent : testing::Test {
    // Does not wait for the call itself, so the world is run on afterwards; otherwise a request
    // could still be under way when a test looks at the server.
    void Save(const char* category, ConsentType answer) {
        Consents.Save(category, answer, true);
        World.Run(3);
    }
    // The answer is taken before the extra run, which gives requests set off by the loading time
    // to arrive. ARefusalWhoseWriteFailsDoesNotTurnIntoConsent needs that: it expects the unsent
    // refusal on the server right after a Load.
    ConsentType Load(const char* category) {
        const ConsentType answer = World.Await(Consents.Load(category)).ConsentType;
        World.Run(3);
        return answer;
    }
    // Has three outcomes: nullopt while the server holds no answer for the category, else true or
    // false. A fresh world's first player is player-1.
    std::optional<bool> OnServer(const char* category) const { return World.Server->ConsentOf("player-1", category); }
    // Needs at least one request to have been served, since back() of an empty list is undefined.
    const ServedRequest& LastRequest() const { return World.Server->Requests().back(); }

    SdkWorld World;
    // Must follow World: members are initialised in the order of their declaration, and this one
    // reaches into World.
    GMConsentService& Consents = *World.Sdk->ConsentService;
};

TEST_F(Consent, AnAnswerGivenOfflineArrivesWithTheNextConnectAndFollowsThePlayer) {
    // Nothing is stored before the service is initialised, so even a local load reports an error.
    EXPECT_TRUE(Consents.LoadLocal(TERMS_OF_SERVICE).Error);
    Consents.Initialise().Result();
    // A category without an answer is stored as well, with time 0 and version "unset". Just the
    // start of the file is compared, as the entries behind it are not the matter here.
    EXPECT_THAT(World.EncryptedFiles->LoadFile("Datastores/Veskar.GameManager.PlayerConsent.ConsentDataStore.ds"),
                testing::StartsWith(R"({"PlayerConsents":{"targeted-sales":{"ConsentTimestamp":0,"ConsentType":0,)"
                                    R"("ConsentVersion":"unset","SavedOffline":true},"terms-of-service":)"));
    Save(TERMS_OF_SERVICE, Given);
    World.Connect();
    World.Run(3);
    EXPECT_EQ(OnServer(TERMS_OF_SERVICE), true);
    EXPECT_EQ(Load(TERMS_OF_SERVICE), Given);
    EXPECT_EQ(Load(TARGETED_ADS), Unset);
    // One PUT in all: neither the two loads nor the categories without an answer caused another.
    EXPECT_EQ(World.Server->RequestCount("PUT", k_consentPath), 1);
    EXPECT_THAT(Consents.GetChangesLinkByCategory(TARGETED_ADS), testing::EndsWith("/targeted-ads/changes"));

    // The answer must still be in the local store after the switch, together with its version.
    World.Await(Consents.SwitchPlayer());
    EXPECT_EQ(Consents.LoadAllLocal().at(TERMS_OF_SERVICE), ConsentTypeDataStoreResponse({Given, "v1"}));
}

TEST_F(Consent, WhatTheServersListLacksIsSentOnceTheListIsKnown) {
    Consents.Initialise().Result();
    // Replaces the reply to the next request for the list, so it has to be called before the
    // Connect that asks for it.
    const auto lists = [&](const Answer& answer) {
        World.Server->Spoil("GET", "/player-summary/{id}/consent", Faults::Instead(answer));
    };
    // With the list refused, the service can't know what the server lacks, so the offline answer
    // must stay on the device and the server still has none.
    lists({403});
    Save(PUSH_NOTIFICATIONS, Denied);
    World.Connect();
    World.Run(3);
    EXPECT_EQ(OnServer(PUSH_NOTIFICATIONS), std::nullopt);

    for (const char* listed : {"", R"({"service":"terms-of-service","consent-version":"v1"})"}) {
        World.Sdk->EnterOfflineMode();
        // In the first round the server holds nothing, and an empty optional does not equal false,
        // so Denied is saved. In the second it holds false, so Given is saved. Each round thus
        // expects a value that the server did not have before, and a leftover can't pass for a
        // success.
        const bool isGiven = OnServer(PUSH_NOTIFICATIONS) == false;
        Save(PUSH_NOTIFICATIONS, isGiven ? Given : Denied);
        // Doubled braces are literal ones to Format. The first round gives a list with no entries,
        // the second one that names just the terms of service; push notifications are missing from
        // both.
        lists({.Body = Format(R"({{"required-consents":[{0}]}})", listed),
               .ContentType = ConsentsListModel::AcceptHeader});
        World.Connect();
        World.Run(3);
        EXPECT_EQ(OnServer(PUSH_NOTIFICATIONS), isGiven);
    }
}

TEST_F(Consent, ARefusalGivenOfflineOutweighsWhatItFollowsOnThoughTheClockWentBack) {
    World.Connect();
    World.Await(Consents.Initialise());
    Save(TARGETED_ADS, Given);
    World.Sdk->EnterOfflineMode();
    // By the clock the refusal is now two days older than the consent it replaces. The merge table
    // further down lets a later server time win even over an unsent refusal, so the clock's time
    // alone would bring the consent back.
    Clock::SetUtcNow(Clock::UtcNow().AddDays(-2));
    Save(TARGETED_ADS, Denied);
    World.Connect();
    World.Run(3);
    EXPECT_EQ(OnServer(TARGETED_ADS), false);
    EXPECT_EQ(Load(TARGETED_ADS), Denied);
}

TEST_F(Consent, AVersionThatTheServerHasNotToldIsADefaultOne) {
    // Without the list the service is told no versions, so each PUT must carry a default one.
    World.Server->Spoil("GET", "/player-summary/{id}/consent", Faults::Status(403));
    Consents.Initialise().Result();
    World.Connect();
    // Replaces the default of this category alone; the other two rows show the defaults that apply
    // without such a call.
    Consents.SetDefaultConsentVersionForCategory(TARGETED_SALES, "7");
    for (const auto& [category, version] :
         {std::pair(TERMS_OF_SERVICE, "https://terms-of-service.veskar.example/versioned/1.html"),
          {TARGETED_ADS, "v1"},
          {TARGETED_SALES, "7"}}) {
        // Read before the save, which may fall into the next second; hence the tolerance of 1
        // below. A missing timestamp becomes 0 there and fails the comparison.
        const std::int64_t now = Clock::UtcNow().UnixSeconds();
        Save(category, Denied);
        const JsonValue body = JsonValue::Parse(LastRequest().Body);
        EXPECT_EQ(body["consent-version"], version);
        EXPECT_EQ(body["consent-given"], false);
        EXPECT_NEAR(body["consent-timestamp"].AsDouble().value_or(0), now, 1);
        EXPECT_EQ(LastRequest().Headers.Find("Content-Type"), ConsentPutModel::ContentType);
    }
}

TEST_F(Consent, ARefusalWhoseWriteFailsDoesNotTurnIntoConsent) {
    World.Connect();
    World.Await(Consents.Initialise());
    // The second round puts a successful save of another category between the failure and the
    // load; that success must not make the failed refusal count as sent.
    for (const bool savesAnother : {false, true}) {
        Save(TARGETED_ADS, Given);
        World.Server->Spoil("PUT", k_consentPath, Faults::Status(403));
        Save(TARGETED_ADS, Denied);
        if (savesAnother) Save(PUSH_NOTIFICATIONS, Given);
        // Makes sure that the server really missed the refusal, without which the two checks below
        // would prove nothing.
        ASSERT_EQ(OnServer(TARGETED_ADS), true);

        // The load must prefer the unsent refusal to the server's consent, and send it again.
        EXPECT_EQ(Load(TARGETED_ADS), Denied);
        EXPECT_EQ(OnServer(TARGETED_ADS), false);
    }
}

TEST(ConsentOnAFullDisk, ReachesTheServerAndThenTheDisk) {
    // Declared before the world, which keeps a pointer to it and so has to be destroyed first.
    FaultyDisk disk;
    SdkWorld world({.Data = disk.Folder(), .Disk = &disk});
    world.ExpectError("No space left");
    GMConsentService& consents = *world.Sdk->ConsentService;
    world.Connect();
    world.Await(consents.Initialise());
    consents.Save(TARGETED_ADS, Given, true);
    world.Run(3);

    // The disk fails from here on, so Given has already been stored and the refusal is the save
    // that finds no room.
    disk.GoWrongAt(0, DiskFault::RunsFull);
    Guarded([&] { consents.Save(TARGETED_ADS, Denied, true); });
    world.Run(3);
    EXPECT_EQ(world.Server->ConsentOf("player-1", TARGETED_ADS), false);
    // The disk is still full here; that must not keep the player from connecting.
    EXPECT_EQ(world.Connect(), ResponseType::Success);
    disk.Recover();
    // The refusal has to win over the Given that was saved while the disk still worked.
    EXPECT_EQ(world.Await(consents.Load(TARGETED_ADS)).ConsentType, Denied);
}

TEST_F(Consent, NeitherARetriedAnswerNorASlowListOvertakesALaterAnswer) {
    World.Connect();
    World.Await(Consents.Initialise());
    World.Server->Spoil("PUT", k_consentPath, Faults::Status(408));
    // Neither this save nor the update is awaited, so the retry of Given and the list are both
    // still under way when Denied is saved. If either were applied last, the refusal would be
    // lost.
    Consents.Save(TARGETED_ADS, Given, false);
    Consents.Update();
    Save(TARGETED_ADS, Denied);
    EXPECT_EQ(OnServer(TARGETED_ADS), false);
    EXPECT_EQ(Load(TARGETED_ADS), Denied);
}

TEST_F(Consent, AListUnderWayAtAResetIsNotTheNextPlayers) {
    World.Connect();
    World.Await(Consents.Initialise());
    Save(TARGETED_ADS, Given);
    Consents.Uninitialise();
    // Both are begun before the reset and awaited after it, so a late list gets its chance to
    // arrive. Whatever it brings belongs to the former player and must leave no answer, no link
    // and no initialised state behind.
    const Task<> calls[] = {Consents.Initialise(), Consents.Update()};
    Consents.Reset();
    for (const Task<>& call : calls) World.Await(call);
    EXPECT_TRUE(Consents.LoadLocal(TARGETED_ADS).Error);
    EXPECT_FALSE(Consents.Initialised());
    EXPECT_EQ(Consents.GetChangesLinkByCategory(TARGETED_ADS), "");
}

TEST_F(Consent, AManualMergeStoresNothingUntilItIsPerformed) {
    World.Connect();
    World.Await(Consents.Initialise());
    Save(TERMS_OF_SERVICE, Given);
    // The server asks for v2 while the device holds consent to v1, so there is something to
    // decide.
    World.Server->Spoil("GET", "*",
                        Faults::Instead({.Body = R"({"required-consents":[{"service":"terms-of-service",
        "consent-version":"v2","consent-given":"false","timestamp":"5"}]})",
                                         .ContentType = ConsentsListModel::AcceptHeader}));

    std::optional<MergeOperation> decision;
    // With true as the first argument the outcome is handed to the callback instead of being
    // stored; the local answer checked below is still Given for v1.
    World.Await(Consents.Update(true, [&](const MergeOperation& operation) { decision = operation; }));
    ASSERT_TRUE(decision);
    EXPECT_EQ(decision->consents.at(TERMS_OF_SERVICE).Data.ConsentType, Expired);
    EXPECT_EQ(Consents.LoadLocal(TERMS_OF_SERVICE), ConsentTypeDataStoreResponse({Given, "v1"}));
    Consents.PerformMerge(*decision);
    // Performing the merge stores the server's own answer, "false", under v2, not the Expired that
    // the proposal showed.
    EXPECT_EQ(Consents.LoadLocal(TERMS_OF_SERVICE), ConsentTypeDataStoreResponse({Denied, "v2"}));
}

TEST(ConsentMerge, GoesByTimesAndStopsAfterAChangedAnswer) {
    using enum MergeType;
    // The fourth and fifth rows differ just in the last field of Local, SavedOffline. A refusal at
    // 10 that was not yet sent beats the server's consent of 9, and the player is asked; one that
    // was already sent gives way without a question. At equal times the unsent refusal wins too,
    // but a server time of 11 beats it.
    const struct {
        ConsentTypeData Local;
        const char* ServerTime;
        const char* ServerSays;
        MergeType Decision;
        bool Asks;
        MergeType OfTheNext;  // a category that is in step but for the times
    } cases[] = {
        {{10, Given, "v1", false}, "10", "true", None, false, None},
        {{10, Given, "v1", false}, "10", "false", LocalOutdated, true, None},
        {{10, Denied, "v1", true}, "10", "true", RemoteOutdated, true, None},
        {{10, Denied, "v1", true}, "9", "true", RemoteOutdated, true, LocalOutdated},
        {{10, Denied, "v1", false}, "9", "true", LocalOutdated, false, LocalOutdated},
        {{10, Denied, "v1", true}, "11", "true", LocalOutdated, true, LocalOutdated},
        {{10, Given, "v0", false}, "11", "false", LocalOutdated, true, None},
        {{0, Unset, "unset", false}, "never", "true", LocalOutdated, false, LocalOutdated},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(&row - cases);
        // "b" has neither a local answer nor a server time, so its outcome shows what the decision
        // on "a" does to the next category. "c" is known to the server alone and has to be
        // tolerated.
        const MergeOperation merge(
            {{"a", row.Local}, {"b", {}}},
            {{row.ServerTime, "v1", {}, "a", row.ServerSays}, {.service = "b"}, {.service = "c"}});
        EXPECT_EQ(merge.consents.at("a").Type, row.Decision);
        EXPECT_EQ(merge.consents.at("a").AskPlayer, row.Asks);
        EXPECT_EQ(merge.consents.at("b").Type, row.OfTheNext);
    }
}

TEST_F(Consent, ARemovalRequestIsFiled) {
    World.Connect();
    World.Server->On("POST", "/gdpr-service/removal-requests",
                     Answer{.Body = R"({"data":{"id":"r-1"}})", .ContentType = GDPRRemovalResponse::ContentType});
    EXPECT_EQ(World.Await(Consents.StartGDPRDeletionRequest("hunter2", "ext")).data.id, "r-1");
    EXPECT_EQ(LastRequest().Body, R"({"data":{"removalToken":"hunter2","externalId":"ext"}})");
    // The token has to travel in the body but must not appear in the log.
    EXPECT_EQ(World.CountLogged("hunter2"), 0);
}

TEST(PlayerSummary, EachTextIsFetchedUntilItHasComeAndGoesWithItsPlayer) {
    SdkWorld world;
    ISecretProvider& secrets = *world.Sdk->SecretService;
    world.Sdk->Refresh().Result();
    // Spoils the secret alone, so that after connecting one text has come and the other is still
    // missing.
    world.Server->Spoil("GET", "/player-summary/{id}/secret", Faults::Status(403));
    world.Connect();
    EXPECT_EQ(secrets.Secret(), "");
    EXPECT_THAT(world.Sdk->ConsentUrlService->Url(), testing::EndsWith("/consent/player-1"));

    const std::size_t requests = world.Server->RequestCount();
    for (int time = 0; time < 2; ++time) world.Await(world.Sdk->Refresh());
    // Two refreshes cost one request: the first fetches the missing secret but not the link again,
    // and the second finds both present.
    EXPECT_EQ(world.Server->RequestCount(), requests + 1);
    EXPECT_EQ(secrets.Secret(), world.Server->SecretsTold().back());

    const Task<> underWay = world.Sdk->InvalidateAndRefresh();
    world.Sdk->Reset();
    world.Await(underWay);
    // Joined so that one comparison proves both texts empty, though the refresh ended after the
    // reset.
    EXPECT_EQ(secrets.Secret() + world.Sdk->ConsentUrlService->Url(), "");
    world.Connect();
    EXPECT_THAT(world.Sdk->ConsentUrlService->Url(), testing::EndsWith("/consent/player-2"));
}

}  // namespace
}  // namespace Veskar::GameManager::PlayerConsent
