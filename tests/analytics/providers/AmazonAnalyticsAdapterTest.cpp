/*
 * Tests the path of an event from SendEvent through a stored queue to an HTTP endpoint and out of
 * the queue again. The server in the fixture notes the name of each event it accepts, and Waiting
 * shows what the adapter still holds, so the tests compare the two sides. An upload needs the
 * player's consent, the host's permission and no cool-off in progress. Tests start uploads by hand
 * with Upload or leave them to the worker, and they move time with the test clock.
 */
#include "analytics/providers/AmazonAnalyticsAdapter.h"
#include "analytics/providers/AmazonAnalyticsSettings.h"
#include "analytics/providers/Types.h"
#include "engine/assets/Assets.h"
#include "engine/device/TemporaryFolder.h"
#include "services/datastore/DataStoreManager.h"
#include "services/files/EncryptedFileSystem.h"
#include "standins/http/Faults.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Core::Analytics {
namespace {

using testing::ElementsAre;
using testing::ElementsAreArray;
using testing::IsEmpty;
using Names = std::vector<std::string>;

/// The adapter on real files, and an endpoint that accepts all. Batches of 3, room for 5, a cool-off of a minute;
/// the worker uploads from 4 events on, or when one is 30 s old.
struct BatchedUpload : testing::Test {
    // The capacity of 0 in the settings still leaves room for 5 events, as the test of the full
    // store shows. The two keys differ, so a mix-up would be seen in the Authorization header.
    BatchedUpload() {
        Assets::AddFile("VeskarPlugins/AmazonAnalyticsSettings.json", R"({
            "$type": "AmazonAnalyticsSettings", "prodUrl": "https://events.example.com", "prodApplicationId": "mirel",
            "prodKey": "open-sesame", "devKey": "wrong", "cacheCapacity": 0, "uploadBatchSize": 3,
            "uploadCooloffSeconds": 60, "automatedUploadThresholdSeconds": 30, "automatedUploadThresholdCount": 4})");
        server.Embed();
        server.On("POST", "/applications/mirel/events", [this](const ServedRequest& request) {
            const JsonValue body = JsonValue::Parse(request.Body);
            JsonValue results = JsonValue::Array();
            // One result is due for each event sent, in the same order, because the adapter
            // matches results to events by their place.
            for (const JsonValue& event : body["events"].Elements()) {
                arrived.push_back(event["event_name"].Text());
                results.Add(JsonValue::Object({{"Result", "Ok"}}));
            }
            return Answer{.Body = JsonValue::Object({{"Events", results}}).ToJson()};
        });
        Restart();
    }

    // Replaces the adapter by a new one on the same folder, as a new launch would. What was stored
    // survives; what was held in memory is gone.
    void Restart() {
        adapter.emplace(AmazonAnalyticsSettingsConfiguration(),
                        std::make_shared<DataStore::DataStoreManager>(
                            std::make_shared<FileManagement::UnencryptedFileSystem>(folder.Path()), encrypted));
    }
    // Two separate conditions: consent is stored and outlasts a restart, while the permission to
    // upload has to be given to every new adapter.
    void Permit() {
        adapter->GrantConsent();
        adapter->AllowUploads();
    }
    void Send(const Names& names) {
        for (const std::string& name : names) {
            NamedEvent event(name.c_str());
            adapter->SendEvent(event);
        }
    }
    // Sends one batch at most. It is false if an upload is not allowed, has failed or finds
    // nothing to send, which is what ends the loop in the test of the answers.
    bool Upload() { return world.Await(adapter->TriggerUpload()); }
    Names Waiting() const {
        Names names;
        for (const CachedEventData& event : adapter->GetCachedEvents()) names.push_back(event.EventName);
        return names;
    }

    TestWorld world{{.Registrations = {RegisterTypes}}};
    TemporaryFolder folder;
    std::shared_ptr<FileManagement::EncryptedFileSystem> encrypted =
        std::make_shared<FileManagement::EncryptedFileSystem>(folder.Path());
    StandInServer server{"events.example.com"};
    Names arrived;
    // Declared last and therefore destroyed first, while the server and the folder still exist. It
    // is optional so that Restart can build it anew.
    std::optional<AmazonAnalyticsAdapter> adapter;
};

TEST_F(BatchedUpload, AnEventOutlastsARestartAndArrivesWithItsTimeIdAndProperties) {
    Clock::SetUtcNow(DateTime::FromUnixSeconds(1'700'000'000));
    adapter->SetUserProperties(PropertyTable::Object({{"level", 9}, {"store", "play"}}));
    NamedEvent won("won");
    // The event's own level of 2 stands against the user's 9, and the expected texts below show
    // that the event wins.
    won.EventProperties.Set("level", 2);
    // Sent before consent is given: the event is stored at once and merely waits.
    adapter->SendEvent(won);
    adapter->GrantConsent();
    const std::string id = adapter->GetCachedEvents().at(0).UniqueID;
    // The user's properties are merged into the event that was passed in, so the caller sees them
    // too.
    EXPECT_EQ(won.EventProperties["store"].Text(), "play");
    EXPECT_EQ(encrypted->LoadFile("Datastores/Veskar.Core.Analytics.DataCollectionPreferenceDataStore.ds"),
              R"({"Preference":2})");
    // The time is stored as text but sent as Unix seconds: 2023-11-14T22:13:20Z is 1'700'000'000.
    EXPECT_EQ(encrypted->LoadFile("Datastores/Veskar.Core.Analytics.AmazonAnalyticsEventCacheDataStore.ds"),
              R"({"EventCache":[{"EventName":"won","Properties":{"level":2,"store":"play"},)"
              R"("TimeStamp":"2023-11-14T22:13:20Z","UniqueID":")" +
                  id + R"("}]})");

    Restart();
    EXPECT_FALSE(Upload());  // the host's permission is not stored
    adapter->AllowUploads();
    const Task<bool> upload = adapter->TriggerUpload();
    // The upload begins with the call and not with the wait, so it is in flight before the world
    // runs.
    EXPECT_TRUE(adapter->IsUploadInFlight());
    EXPECT_TRUE(world.Await(upload));
    EXPECT_FALSE(adapter->IsUploadInFlight());

    ASSERT_EQ(server.Requests().size(), 1u);
    EXPECT_EQ(server.Requests()[0].Headers.Find("Authorization"), "open-sesame");
    EXPECT_EQ(server.Requests()[0].Body,
              R"({"events":[{"event_id":")" + id +
                  R"(","event_type":"won","event_name":"won",)"
                  R"("event_timestamp":1700000000,"event_data":{"level":2,"store":"play"}}]})");
    // A new adapter reads the store from disk, so this shows that the sent event was removed there
    // and not just in memory.
    Restart();
    EXPECT_THAT(Waiting(), IsEmpty());
}

TEST_F(BatchedUpload, EventsWaitForConsentAndGoWithARefusal) {
    adapter->AllowUploads();
    Send({"a"});
    EXPECT_FALSE(Upload());
    EXPECT_THAT(Waiting(), ElementsAre("a"));

    // A refusal discards what is waiting. It is stored as well, so the new adapter does not keep
    // "b" either.
    adapter->DeclineConsent();
    Restart();
    Send({"b"});
    EXPECT_THAT(Waiting(), IsEmpty());

    // Back to undecided: events are collected again, and "c" waits through the restart until
    // consent is given.
    adapter->ResetPermissions();
    Send({"c"});
    Restart();
    EXPECT_TRUE(adapter->IsConsentPending());
    Permit();
    EXPECT_TRUE(Upload());
    EXPECT_THAT(arrived, ElementsAre("c"));
}

TEST_F(BatchedUpload, AFullStoreDropsItsOldestEvenWhileTheyAreOnTheirWay) {
    Permit();
    Send({"a", "b", "c", "d", "e", "f"});
    EXPECT_THAT(Waiting(), ElementsAre("b", "c", "d", "e", "f"));

    const Task<bool> upload = adapter->TriggerUpload();
    // The store is full with b to f, so "g" pushes out "b" while it is being sent. The answer must
    // then remove events by their identity: taking the first three of c, d, e, f, g would lose
    // "e", which was not sent.
    Send({"g"});
    EXPECT_TRUE(world.Await(upload));
    EXPECT_THAT(arrived, ElementsAre("b", "c", "d"));
    EXPECT_THAT(Waiting(), ElementsAre("e", "f", "g"));
}

TEST_F(BatchedUpload, TheAnswerDecidesWhatStaysAndWhetherToCoolOff) {
    // The list is called "events" here and "Events" in the answer of the fixture, and the adapter
    // has to read both.
    const auto results = [](const std::string& list) {
        return Faults::Instead({.Body = "{\"events\":[" + list + "]}"});
    };
    // Answers a batch of a, b, c: the first is accepted, the second fails with the given code and
    // the third is refused for good.
    const auto secondFails = [&](const std::string& code) {
        return results(R"({"Result":"Ok"},{"Result":"Error","ErrorCode":")" + code +
                       R"("},{"Result":"Error","ErrorCode":"ValidationError"})");
    };
    // The batch is a, b, c, so "d" is left in every case. A 400 gives up the batch, while a 500 or
    // no answer keeps it and cools off. With single results, "a" is done, "c" is dropped, and "b"
    // stays only if its code speaks of a limit. One result for three events cannot be matched, so
    // nothing is removed.
    const struct {
        const char* What;
        Fault Spoils;
        bool Result;
        Names Left;
        bool CoolsOff;
    } cases[] = {
        {"400", Faults::Status(400), false, {"d"}, false},
        {"500", Faults::Status(500), false, {"a", "b", "c", "d"}, true},
        {"no answer", Faults::HangUpBefore(), false, {"a", "b", "c", "d"}, true},
        {"throttled", secondFails("KMSThrottlingException"), true, {"b", "d"}, true},
        {"over the limit", secondFails("ProvisionedThroughputExceededException"), true, {"b", "d"}, true},
        {"refused for good", secondFails("Unheard"), true, {"d"}, false},
        {"too few results", results(R"({"Result":"Ok"})"), false, {"a", "b", "c", "d"}, false},
    };
    Permit();
    for (const auto& each : cases) {
        SCOPED_TRACE(each.What);
        arrived.clear();
        Send({"a", "b", "c", "d"});
        // The count of requests so far is the index of the next one, so the fault hits this upload
        // and none of the later ones.
        server.Spoil(server.RequestCount(), each.Spoils);
        EXPECT_EQ(Upload(), each.Result);
        EXPECT_EQ(Waiting(), each.Left);

        if (each.CoolsOff) {
            // The cool-off lasts 60 seconds: after 59 an upload is still refused, and after 61 it
            // goes through.
            world.Run(59);
            EXPECT_FALSE(Upload());
            world.Run(2);
        }
        while (Upload()) continue;
        // A spoiled request does not reach the handler, so this list holds the later uploads
        // alone. If a case cooled off against expectation, the list would be empty.
        EXPECT_THAT(arrived, ElementsAreArray(each.Left));
    }
}

TEST_F(BatchedUpload, TheWorkerEmptiesAStoreThatIsFullOrOldEnoughUntilItIsDisabled) {
    Permit();
    adapter->EnableAutomaticUploads();
    Send({"a", "b", "c"});
    // Three events are below the threshold of four, and five seconds are below the age of 30.
    world.Run(5);
    EXPECT_THAT(arrived, IsEmpty());
    Send({"d"});
    world.Run(2);
    // A batch holds three, so "d" needs a second one: once started, the worker goes on until the
    // store is empty.
    EXPECT_THAT(arrived, ElementsAre("a", "b", "c", "d"));

    Send({"e"});
    // A single event is sent for its age: after 29 seconds it still waits, after 32 it has gone.
    world.Run(29);
    EXPECT_THAT(Waiting(), ElementsAre("e"));
    world.Run(3);
    EXPECT_THAT(Waiting(), IsEmpty());

    adapter->DisableAutomaticUploads();
    Send({"f"});
    world.Run(40);
    EXPECT_THAT(Waiting(), ElementsAre("f"));
}

TEST_F(BatchedUpload, AnUnreadableAnswerEndsTheWorkerAndTheNextEventStartsAnother) {
    Permit();
    Send({"a", "b", "c", "d"});
    server.Spoil(0, Faults::Instead({.Body = "{}"}));
    adapter->EnableAutomaticUploads();
    // By now the events are older than 30 seconds, and a living worker would have sent a second
    // request.
    world.Run(40);
    EXPECT_EQ(server.RequestCount(), 1u);

    world.ExpectError("has no \"Events\"");
    // The event starts a new worker, which finds five waiting and sends them as three and two. No
    // cool-off stands in its way, although less than 60 seconds have passed.
    Send({"e"});
    world.Run(1);
    EXPECT_THAT(arrived, ElementsAre("a", "b", "c", "d", "e"));
}

TEST_F(BatchedUpload, AnAdapterThatEndsDuringAnUploadLeavesItsEventsToTheNext) {
    Permit();
    Send({"a", "b", "c", "d"});
    adapter->EnableAutomaticUploads();
    ASSERT_TRUE(adapter->IsUploadInFlight());
    // Destroys the adapter while its request is under way. The events were not yet removed from
    // the store, so the new adapter finds all four.
    Restart();
    world.Run(3);
    // The new adapter was given neither permission nor a worker, so no second request follows.
    EXPECT_EQ(server.RequestCount(), 1u);
    EXPECT_THAT(Waiting(), ElementsAre("a", "b", "c", "d"));
}

}  // namespace
}  // namespace Veskar::Core::Analytics
