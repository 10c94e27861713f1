/*
 * Tests how the adapter translates the calls of the analytics layer into calls of the attribution
 * SDK. The SDK is replaced by one that writes each command it receives as a line of text, so a
 * test compares a whole sequence, with its order and its arguments, in one expectation. The
 * adapter is built before a test adds its settings, and the test decides whether to initialise it
 * at all.
 */
#include "analytics/providers/AppsFlyerAdapter.h"
#include "analytics/providers/Types.h"
#include "engine/assets/Assets.h"
#include "engine/base/Format.h"
#include "services/buildmanager/Types.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Core::Analytics {
namespace {

using testing::ElementsAre;

// Keeps the order of the table and puts a space before each pair, so it can follow a name directly
// and an empty table adds nothing.
std::string PairsOf(const TextTable& table) {
    std::string text;
    for (const auto& [key, value] : table) text += Format(" {0}={1}", key, value);
    return text;
}

struct NotingSdk : IAppsFlyerSdk {
    // Both kinds of answer share one event, as no test here raises it.
    Event<int, const std::string&>& OnRequestResponse() override { return Answered; }
    Event<int, const std::string&>& OnInAppResponse() override { return Answered; }
    void SetDebugLogging(bool isOn) override { Note("debug {0}", isOn); }
    void Initialise(const std::string& devKey) override { Note("key {0}", devKey); }
    void EnableTcfDataCollection() override { Note("tcf"); }
    void Start() override { Note("start"); }
    void StartAdRevenue() override { Note("start revenue"); }
    void SetConsentData(const AttributionConsent& it) override {
        Note("consent {0} {1} {2}", it.IsSubjectToGdpr, it.HasDataUsageConsent, it.HasAdsPersonalisation);
    }
    void SetCustomerUserId(const std::string& userId) override { Note("user {0}", userId); }
    void SetSharingFilter(const std::vector<std::string>& partners) override { Note("not {0}", Join(partners, ",")); }
    void SendEvent(const std::string& name, const TextTable& table) override { Note("{0}{1}", name, PairsOf(table)); }
    void LogAdRevenue(const std::string& network, MediationNetwork mediation, double price, const std::string& currency,
                      const TextTable& more) override {
        Note("{0} {1} {2} {3}{4}", network, mediation == MediationNetwork::Custom ? "custom" : "known", price, currency,
             PairsOf(more));
    }
    // Booleans come out as "True" and "False", which is how the expectations below spell them.
    void Note(std::string_view text, const auto&... values) { Calls.push_back(Format(text, values...)); }

    Event<int, const std::string&> Answered;
    std::vector<std::string> Calls;
};

struct AppsFlyerAdapterTest : testing::Test {
    TestWorld world{{.Registrations = {RegisterTypes, BuildManager::RegisterTypes}}};
    std::shared_ptr<NotingSdk> sdk = std::make_shared<NotingSdk>();
    AppsFlyerAdapter adapter{sdk};
};

TEST_F(AppsFlyerAdapterTest, StartsTheServiceOnceWithTheKeyOfItsStore) {
    Assets::AddFile("BuildData.json", R"({"$type": "BuildData", "StoreVendor": "Amazon"})");
    Assets::AddFile("VeskarPlugins/AppsFlyerSettings.json",
                    R"({"$type": "AppsFlyerSettings", "androidDevKey": "play", "amazonDevKey": "other"})");
    // A second adapter on the same SDK: it adds no calls of its own below, so the start happens
    // once for both and not once for each.
    AppsFlyerAdapter second(sdk);

    // The fixture's adapter was built before the two files were added and still finds the key, so
    // the settings are not read before this call. The store is Amazon, hence "other" and not
    // "play".
    for (AppsFlyerAdapter* each : {&adapter, &second}) each->Initialise();
    EXPECT_THAT(sdk->Calls, ElementsAre("debug False", "key other", "tcf"));

    sdk->Calls.clear();
    for (AppsFlyerAdapter* each : {&adapter, &second}) each->PostConsentInitialise();
    // The service is not started by Initialise but here, after consent, and its revenue part
    // follows it.
    EXPECT_THAT(sdk->Calls, ElementsAre("start", "start revenue"));
}

TEST_F(AppsFlyerAdapterTest, SendsMarkedEventsAsTextsOverTheLatestUserProperties) {
    adapter.SetUserProperties(JsonValue::Parse(R"({"stale": 1})"));
    // Replaces the earlier properties as a whole, so "stale" must not appear in the event.
    adapter.SetUserProperties(JsonValue::Parse(R"({"store": "user's", "ram": 8})"));
    NamedEvent event("purchase");
    event.EventProperties = JsonValue::Parse(
        R"({"store": "event's", "list": ["a", "b"], "empty": [], "counts": {"x": 1, "y": 2}, "flag": true, "none": null})");

    // Not marked for this service, so it leaves no call behind. The same event goes through once
    // the mark is set.
    adapter.SendEvent(event);
    event.ShouldSendToAppsFlyer = true;
    adapter.SendEvent(event);

    // The adapter was not initialised in this test. It warns of that but sends the event all the
    // same.
    world.ExpectWarning("not fully initialised, sending purchase event may fail.");
    // The event's own properties come first and win over the user's, so "store" is the event's and
    // just "ram" is added. Lists and objects become JSON text, true becomes "True" and null an
    // empty text.
    EXPECT_THAT(sdk->Calls, ElementsAre(R"(purchase store=event's list=["a","b"] empty=[] counts={"x":1,"y":2})"
                                        " flag=True none= ram=8"));
}

TEST_F(AppsFlyerAdapterTest, PassesOnConsentIdentityAndRevenue) {
    // Opting out and in again keeps the player subject to GDPR and switches both consents
    // together. The two flags set them one by one, and the last call lifts GDPR with everything
    // else.
    adapter.GdprOptOut(true);
    adapter.GdprOptOut(false);
    adapter.SetGdprConsentFlags(true, false);
    adapter.SetNoGdprConsentFlags();
    // An empty id is not passed on, so "user p1" is the first the SDK hears of a user.
    adapter.OnUserIdChanged("", GameManager::UserIdEventType::UserIdUpdated);
    adapter.OnUserIdChanged("p1", GameManager::UserIdEventType::UserIdUpdated);
    // For a child the sharing filter names "all", which shuts out every partner.
    adapter.SetUserIsChild();
    // An unknown source is reported as custom mediation, and the unit and placement travel as
    // additional parameters.
    adapter.TrackAdRevenue({AdRevenueSource::Unknown, 0.25, "USD", "net", "unit", "Shop"});

    EXPECT_THAT(sdk->Calls, ElementsAre("consent True False False", "consent True True True", "consent True True False",
                                        "consent False False False", "user p1", "not all",
                                        "net custom 0.25 USD ad_unit=unit placement=Shop"));
}

}  // namespace
}  // namespace Veskar::Core::Analytics
