/*
 * Drives the advert service through a scripted network or the editor's fake provider and checks
 * what its subscribers are told. A test calls Serve, asks for an advert, lets the network report
 * events and then calls HandleUpdate, which is when the service passes them on; the outcomes
 * gather as short texts in Heard. Time moves only through World, so waits and loading times can be
 * tested to a tenth of a second. Further tests cover how remote settings and the store choose the
 * advert ids, and how the advertising id of the device is delivered.
 */
#include "engine/device/Device.h"
#include "engine/device/Lifecycle.h"
#include "engine/reflect/Enums.h"
#include "gmsdk/remotesettings/RemoteSettingsService.h"
#include "player/adverts/AdService.h"
#include "player/adverts/AdServiceSettingsDataModel.h"
#include "player/adverts/AdvertisingIdProviders.h"
#include "player/adverts/EditorAdProvider.h"
#include "player/adverts/MediationProvider.h"
#include "services/buildmanager/BuildData.h"
#include "services/buildmanager/Types.h"
#include "tests/support/FixedConnectivity.h"
#include "tests/support/SilentNetwork.h"
#include "tests/support/TestWorld.h"
#include "tests/support/gmsdk/RemoteContent.h"

namespace Veskar::Core::AdService {
namespace {

namespace Settings = RemoteSettingsService;
using BuildManager::StoreVendor;
using testing::ElementsAre;
using testing::IsEmpty;
using Text = const std::string&;

struct SharedAds : testing::Test {
    // Subscribes before it initialises the service, so that nothing told during the start is
    // missed. The returned reference points into Service and ends with the next call of Serve or
    // with the fixture.
    AdService& Serve(std::shared_ptr<IAdProvider> provider) {
        AdService& ads = Service.emplace(std::move(provider), Placements, Connectivity);
        ads.OnAvailable.Subscribe([this](Text name) { Heard.push_back("available " + name); });
        ads.OnShow.Subscribe([this](Text, IAdImpressionData& it) { Heard.push_back("show " + it.GamePlacementId()); });
        ads.OnCompletion.Subscribe(
            [this](Text name, bool paid) { Heard.push_back((paid ? "paid " : "unpaid ") + name); });
        ads.OnShowFailure.Subscribe([this](Text, AdFailure failure) { Heard.push_back(EnumName(failure)); });
        ads.Initialise();
        return ads;
    }
    // Replaces the whole remote content, so settings from an earlier call cannot compete at the
    // same priority. The data is pasted into the JSON as it stands and must itself be valid JSON;
    // null is allowed.
    void Publish(Text data) {
        Content->WithdrawAll();
        Content->Add(AdServiceSettingsDataModel::Key, R"({"Priority": 1, "data": )" + data + "}");
        RemoteSettings.RefreshSettingsFromContentEngine();
    }

    TestWorld World{{.Registrations = {BuildManager::RegisterTypes}}};
    ConnectivityService::FixedConnectivity Connectivity;
    // Members are built in the order they are declared: RemoteSettings takes Content, and
    // Placements takes RemoteSettings, so these must keep their order.
    std::shared_ptr<Settings::RemoteContent> Content = std::make_shared<Settings::RemoteContent>();
    Settings::RemoteSettingsService RemoteSettings{Content, Settings::SettingsTypesOf<AdServiceSettingsDataModel>(),
                                                   "Settings/GameSettings"};
    std::shared_ptr<AdPlacementsProvider> Placements = std::make_shared<AdPlacementsProvider>(RemoteSettings, nullptr);
    std::shared_ptr<SilentNetwork> Network = std::make_shared<SilentNetwork>();
    // Stays empty in tests that only look at placements or at the advertising id.
    std::optional<AdService> Service;
    std::vector<std::string> Heard;
};

TEST_F(SharedAds, EachShippedPlacementHasAnIdOfItsOwn) {
    for (const char* name : {"Refill Energy", "Play On", "Shop Chest", "Shop Gems"}) {
        const std::string adId = Placements->GetAdIdFromPlacementId(name);
        // The lookup back by id works for each name only if no two placements share an id.
        EXPECT_NE(adId, "") << name;
        EXPECT_EQ(Placements->GetPlacementIdFromAdId(adId), name);
    }
}

TEST_F(SharedAds, PlacementsFollowTheRemoteSettingsAndTheStore) {
    AdIds told;
    Placements->OnPlacementsUpdate.Subscribe([&told](const AdIds& ids) { told = ids; });
    // The ids come in the order of the settings, Z before A. A placement without an id for the
    // current store keeps its place with an empty text, while an undefined store gives an empty
    // list.
    const std::pair<StoreVendor, AdIds> cases[] = {{StoreVendor::GooglePlay, {"g", ""}},
                                                   {StoreVendor::Undefined, {}},
                                                   {StoreVendor::Amazon, {"a", ""}},
                                                   {StoreVendor::Apple, {"i", "i"}}};
    for (const auto& [store, ids] : cases) {
        BuildManager::Build::Data().StoreVendor = store;
        Publish(R"({"placements": {"Z": {"iosAdId": "i", "googlePlayAdId": "g", "amazonAdId": "a"},
                                   "A": {"iosAdId": "i"}}})");
        EXPECT_EQ(told, ids);
    }
    // Apple was the last store, where Z and A share the id i; the placement listed first wins.
    EXPECT_EQ(Placements->GetPlacementIdFromAdId("i"), "Z");

    Publish("null");
    EXPECT_THAT(told, IsEmpty());
}

TEST_F(SharedAds, TheReportsOfOneFrameAreHandledInTheirTrueOrder) {
    using enum MediationEventType;
    AdService& ads = Serve(std::make_shared<MediationProvider>(Network));
    // The first case reports closing, reward and opening in reverse, as a network may deliver
    // them, and must still end as one paid advert. The next two turn error codes into failures,
    // with an unlisted code becoming Unknown. The last shows that the placement told comes from
    // the impression data, not from the one asked for.
    const std::pair<std::vector<MediationProviderEvent>, std::string> cases[] = {
        {{{RewardedAdClosed}, {RewardedAdRewarded}, {RewardedAdOpened}}, "paid Play On"},
        {{{RewardedAdShowFailed, "", 526}}, "ReachedDailyCapPerSession"},
        {{{RewardedAdShowFailed, "", 9999}}, "Unknown"},
        {{{ImpressionDataReady, "", 0, {.Placement = "refill_energy"}}}, "show Refill Energy"},
    };
    for (const auto& [reports, heard] : cases) {
        Heard.clear();
        ads.TryRequestAndShow("Play On", {});
        for (const MediationProviderEvent& report : reports) Network->Report(report);
        // Reports wait until the next update; telling them at once would make it impossible to
        // sort those of one frame.
        EXPECT_THAT(Heard, IsEmpty());
        ads.HandleUpdate(0);
        EXPECT_THAT(Heard, ElementsAre(heard));
    }
}

TEST_F(SharedAds, ARewardCountsForFiveSecondsAfterItsAdvertHasClosedAndNeverForTheNext) {
    using enum MediationEventType;
    using Reports = std::vector<MediationProviderEvent>;
    // The auction id ties a report to one advert, which lets a case mix in reports of another.
    const auto of = [](const char* auction, MediationEventType type) {
        return MediationProviderEvent{.Type = type, .AuctionId = auction};
    };
    struct Case {
        Reports First;
        double Pause;
        Reports Then;
        std::string Heard;
    };
    // A reward 4.9 s after closing still pays, one after 5.1 s does not. Closing without an
    // opening also starts the wait. In the last two cases reports with a different auction id than
    // the opened advert have no effect: they neither pay it nor close it.
    const Case cases[] = {
        {{{RewardedAdOpened}, {RewardedAdClosed}}, 4.9, {{RewardedAdRewarded}}, "paid Play On"},
        {{{RewardedAdOpened}, {RewardedAdClosed}}, 5.1, {{RewardedAdRewarded}}, "unpaid Play On"},
        {{{RewardedAdClosed}}, 5.1, {}, "unpaid Play On"},
        {{of("first", RewardedAdOpened), of("first", RewardedAdClosed)}, 5.1, {}, "unpaid Play On"},
        {{of("next", RewardedAdOpened), of("first", RewardedAdRewarded), of("first", RewardedAdClosed)},
         5.1,
         {of("next", RewardedAdRewarded), of("next", RewardedAdClosed)},
         "paid Play On"},
        {{of("last", RewardedAdOpened), of("next", RewardedAdRewarded), of("last", RewardedAdClosed)},
         5.1,
         {},
         "unpaid Play On"},
    };
    AdService& ads = Serve(std::make_shared<MediationProvider>(Network));
    for (const Case& it : cases) {
        SCOPED_TRACE(&it - cases);
        Heard.clear();
        ads.TryRequestAndShow("Play On", {});
        const auto tell = [&](const Reports& reports) {
            for (const MediationProviderEvent& report : reports) Network->Report(report);
            // The updates are passed 0 throughout, so the five seconds must be counted by the time
            // that World.Run lets pass.
            ads.HandleUpdate(0);
        };
        tell(it.First);
        EXPECT_THAT(Heard, IsEmpty());
        World.Run(it.Pause);
        // An update without reports lets the wait run out first, so that a reward told next is
        // truly late and does not share its update.
        tell({});
        tell(it.Then);
        // Two more seconds carry the 4.9 s case past the limit as well. A wait that was not ended
        // by the reward would now add an unpaid outcome, and the exact match below would fail.
        World.Run(2);
        tell({});
        EXPECT_THAT(Heard, ElementsAre(it.Heard));
    }
}

TEST_F(SharedAds, AClosingIsToldThoughTheNextAdvertIsAskedForMeanwhile) {
    using enum MediationEventType;
    AdService& ads = Serve(std::make_shared<MediationProvider>(Network));
    for (const char* placement : {"Play On", "Shop Gems"}) {
        // On the second round Play On is still waiting for its reward. Asking for Shop Gems ends
        // that wait as unpaid, so the first closing is not lost.
        ads.TryRequestAndShow(placement, {});
        for (const auto type : {RewardedAdOpened, RewardedAdClosed}) Network->Report({type});
        ads.HandleUpdate(0);
        EXPECT_TRUE(ads.IsAwaitingReward());
    }
    EXPECT_THAT(Heard, ElementsAre("unpaid Play On"));
    // This report names no auction, and it pays the advert that is waiting now, not the one
    // already settled.
    Network->Report({RewardedAdRewarded});
    ads.HandleUpdate(0);
    EXPECT_THAT(Heard, ElementsAre("unpaid Play On", "paid Shop Gems"));
}

TEST_F(SharedAds, TheWaitForARewardBeginsAnewWhenThePlayerComesBackToTheGame) {
    using enum MediationEventType;
    AdService& ads = Serve(std::make_shared<MediationProvider>(Network));
    ads.TryRequestAndShow("Play On", {});
    for (const auto type : {RewardedAdOpened, RewardedAdClosed}) Network->Report({type});
    ads.HandleUpdate(0);

    Lifecycle::SetPaused(true);
    // A minute away is far more than five seconds, yet the wait must not run out, because a reward
    // may only arrive once the game is back in front.
    World.Run(60);
    Lifecycle::SetPaused(false);
    World.Run(4.9);
    ads.HandleUpdate(0);
    EXPECT_THAT(Heard, IsEmpty());
    // Together with the 4.9 s above this makes 5.1 s since the return, just over the limit.
    World.Run(0.2);
    ads.HandleUpdate(0);
    EXPECT_THAT(Heard, ElementsAre("unpaid Play On"));
}

TEST_F(SharedAds, TheNetworkIsInitialisedOnce) {
    AdService& ads = Serve(std::make_shared<MediationProvider>(Network));
    // Serve has already initialised the service, so this second call is refused and does not reach
    // the network.
    EXPECT_EQ(ads.Initialise(), AdFailure::Unknown);
    EXPECT_EQ(Network->Initialisations, 1);
}

TEST_F(SharedAds, TheFakeTakesThreeSecondsToLoadAndTwoToShow) {
    AdService& ads = Serve(std::make_shared<EditorAdProvider>());
    EXPECT_FALSE(ads.CheckAndShowAd("Play On"));
    ads.RequestAndShowAd("Play On");
    // Loading ends at 3 s and showing at 5 s, so at 4.9 s only the first has been told; the 0.3 s
    // below go past the second.
    World.Run(4.9);
    EXPECT_THAT(Heard, ElementsAre("available Play On"));
    World.Run(0.3);
    EXPECT_THAT(Heard, ElementsAre("available Play On", "show Play On"));
    EXPECT_FALSE(ads.IsAvailable("Play On"));
}

TEST_F(SharedAds, AnInterstitialShowsOnlyAfterARequestThatWasFilled) {
    const auto fake = std::make_shared<EditorAdProvider>(EditorAdProvider::Requester::Delaying);
    AdService& ads = Serve(fake);
    // Makes a callback that writes down a fixed text, so the order of calls can be read from
    // Heard.
    const auto note = [this](std::string what) { return [this, what] { Heard.push_back(what); }; };
    const InterstitialCallbacks callbacks{
        .Shown = [this](IAdImpressionData& it) { Heard.push_back("shown " + it.GamePlacementId()); },
        .ShowFailed = note("not shown"),
        .Clicked = [this](Text name, Text) { Heard.push_back("clicked " + name); },
        .Closed = [this](Text name, Text) { Heard.push_back("closed " + name); }};

    ads.RequestInterstitialAd(note("filled"), note("no fill"));
    // The first request is still loading, so this one fails at once, and "busy" is heard before
    // the outcome of the first.
    ads.RequestInterstitialAd(note("filled"), note("busy"));
    World.Run(3.1);
    ads.ShowInterstitial("Play On", callbacks);
    // Taking the texts out also empties Heard for the second half.
    EXPECT_THAT(std::exchange(Heard, {}), ElementsAre("busy", "no fill", "not shown"));

    fake->AvailableAdForRequest = fake->PlayerClickedOnInterstitial = true;
    ads.RequestInterstitialAd(note("filled"), note("no fill"));
    World.Run(3.1);
    // Fails although an interstitial is loaded, and does not use it up: the next call can still
    // show it.
    ads.ShowInterstitial("Nowhere", callbacks);
    ads.ShowInterstitial("Play On", callbacks);
    // The fake stays open until it is closed by hand, so "closed" comes last. The click is told
    // before the showing.
    fake->CloseInterstitialAd();
    EXPECT_THAT(Heard, ElementsAre("filled", "not shown", "clicked Play On", "shown Play On", "closed Play On"));
}

TEST_F(SharedAds, TheAdvertisingIdComesAtOnceOnlyInTheStoreWithAPlugInOfItsOwn) {
    const auto ask = [this] {
        return AdvertisingIdProviderFactory::GetProvider()->RequestAdvertisingIdentifier(
            [this](Text id, bool, Text) { Heard.push_back(id); });
    };
    // With no id on the device the request is turned down and the callback is not called.
    EXPECT_FALSE(ask());
    Device::Settings().AdvertisingId = "later";
    EXPECT_TRUE(ask());
    // The provider is chosen anew by each ask, so changing the store here affects the next request
    // only.
    BuildManager::Build::Data().StoreVendor = StoreVendor::Amazon;
    Device::Settings().AdvertisingId = "at once";
    EXPECT_TRUE(ask());
    World.RunFrames();
    // The second request was made first but answers only when frames run. It still gives "later"
    // although the setting has changed since, so the id was taken when it was asked for.
    EXPECT_THAT(Heard, ElementsAre("at once", "later"));
}

}  // namespace
}  // namespace Veskar::Core::AdService
