#include "app/AllTypes.h"
#include "engine/device/Lifecycle.h"
#include "engine/reflect/TypeOf.h"
#include "game/economy/adverts/AdWatcher.h"
#include "game/economy/adverts/AdsService.h"
#include "gmsdk/remotesettings/RemoteSettingsService.h"
#include "player/adverts/AdService.h"
#include "player/adverts/AdServiceSettingsDataModel.h"
#include "standins/adverts/AdvertNetwork.h"
#include "tests/support/FixedConnectivity.h"
#include "tests/support/Follows.h"
#include "tests/support/SilentNetwork.h"
#include "tests/support/UiWorld.h"
#include "tests/support/game/KeptEvents.h"
#include "tests/support/gmsdk/RemoteContent.h"

namespace Veskar::Game::Services::Ads {
namespace {

namespace Settings = Core::RemoteSettingsService;
using enum Core::AdService::MediationEventType;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

struct LocatorTick : Component {
    void OnFrame() override { Core::Services::ServiceManager::Update(0); }
};

/// The shipped placements and the stand-in network.
struct Adverts : testing::Test {
    Adverts() {
        World.Add<LocatorTick>("Locator");
        Service.Initialise("p1");
    }

    void Ask(const std::string& offer, const std::string& placement = "Play On") {
        Watcher.WatchRewardAd(
            placement, [this, offer] { Answers.push_back(offer + " paid"); },
            [this, offer](const std::string& failed) { Answers.push_back(offer + " failed at " + failed); });
    }
    /// Whatever went before, the next advert pays its own offer, once.
    void ExpectTheNextIsPaidAlone() {
        World.Run(6);
        std::vector<std::string> expected = Answers;
        expected.push_back("next paid");
        Ask("next", "Refill Energy");
        World.Run(12);
        EXPECT_EQ(Answers, expected);
    }

    UiWorld World{{.Registrations = {RegisterAllTypes}}};
    Core::ConnectivityService::FixedConnectivity Connectivity;
    Settings::RemoteSettingsService RemoteSettings{
        std::make_shared<Settings::RemoteContent>(),
        Settings::SettingsTypesOf<Core::AdService::AdServiceSettingsDataModel>(), "Settings/GameSettings"};
    Mirel::Game::KeptEvents Events;
    std::shared_ptr<StandIns::AdvertNetwork> Network = std::make_shared<StandIns::AdvertNetwork>();
    AdsService Service{Network, Connectivity, RemoteSettings, Events};
    AdWatcher Watcher{Service};
    std::vector<std::string> Answers;
};

TEST_F(Adverts, OneThatIsWatchedPaysAtItsEnd) {
    Ask("offer");
    World.Run(4.9);
    EXPECT_THAT(Answers, IsEmpty());
    EXPECT_THAT(Events.Names, ElementsAre("ad_watched"));

    World.Run(0.2);
    EXPECT_THAT(Answers, ElementsAre("offer paid"));
    EXPECT_THAT(Events.Names, ElementsAre("ad_watched", "ad_returned"));
    EXPECT_THAT(Events.Session.AdsShown, ElementsAre(Pair("local", 1)));
    EXPECT_THAT(Events.Session.AdsSeen, ElementsAre(Pair("Play On", 1)));
    ExpectTheNextIsPaidAlone();
}

TEST_F(Adverts, OneThatIsClosedEarlyFailsThoughTheLastWasPaid) {
    World.ExpectWarning("onAdCompletionHandler(`Play On`) completed unsuccessfully");
    ExpectTheNextIsPaidAlone();
    Ask("offer");
    World.Run(4);
    ASSERT_TRUE(Follows(World, "tap CloseAdvert"));
    World.Run(5.2);
    EXPECT_THAT(Answers, ElementsAre("next paid", "offer failed at Play On"));
    ExpectTheNextIsPaidAlone();
}

TEST_F(Adverts, OneThatCannotBeShownFails) {
    World.ExpectWarning("onShowFailureHandler(`Play On`) with failure reason`NoInternetConnection`");
    Network->FailureCode = 520;
    Ask("offer");
    World.Run(6);
    EXPECT_THAT(Answers, ElementsAre("offer failed at Play On"));
    EXPECT_THAT(Events.Names, IsEmpty());

    Network->FailureCode.reset();
    ExpectTheNextIsPaidAlone();
}

TEST_F(Adverts, AnUnmappedPlacementFails) {
    World.ExpectWarning("Unmapped placement id(`Nowhere`)");
    Ask("offer", "Nowhere");
    EXPECT_THAT(Answers, ElementsAre("offer failed at Nowhere"));
    ExpectTheNextIsPaidAlone();
}

TEST_F(Adverts, OfflineNobodyIsAnswered) {
    Connectivity.IsOnline = false;
    Ask("offer");
    World.Run(6);
    EXPECT_THAT(Answers, IsEmpty());

    Connectivity.IsOnline = true;
    ExpectTheNextIsPaidAlone();
}

TEST_F(Adverts, WithNoneAvailableNobodyIsAnswered) {
    World.ExpectWarning("ShowWhenUnavailable");
    Core::Services::ServiceManager::Remove<Core::AdService::AdService>();
    AdsService uninitialised(std::make_shared<StandIns::AdvertNetwork>(), Connectivity, RemoteSettings, Events);
    const auto answer = [this](auto&&...) { Answers.push_back("answered"); };
    uninitialised.RequestAndShowAd("Play On", answer, answer);
    uninitialised.RequestAndShowAd("Play On", answer, answer);
    World.Run(6);
    EXPECT_THAT(Answers, IsEmpty());
    EXPECT_EQ(Events.Session.AdsUnfilled, 2);
}

TEST_F(Adverts, AskedForTwiceOnlyTheFirstOfferIsAnswered) {
    Ask("first");
    Ask("second");
    World.Run(2);
    Ask("third", "Nowhere");
    World.Run(12);
    EXPECT_THAT(Answers, ElementsAre("first paid"));
    ExpectTheNextIsPaidAlone();
}

/// A network that says only what the test has it say.
struct SilentAdverts : Adverts {
    SilentAdverts() {
        Core::Services::ServiceManager::Remove<Core::AdService::AdService>();
        Quiet.emplace(Silent, Connectivity, RemoteSettings, Events);
        Quiet->Initialise("p1");
    }

    /// False for a request that is held back.
    bool TryToShow(const std::string& offer) {
        const int shows = Silent->Shows;
        Quiet->RequestAndShowAd("Play On", [this, offer] { Answers.push_back(offer + " paid"); }, {});
        return Silent->Shows > shows;
    }

    std::shared_ptr<Core::AdService::SilentNetwork> Silent = std::make_shared<Core::AdService::SilentNetwork>();
    std::optional<AdsService> Quiet;
};

TEST_F(SilentAdverts, OneThatIsNeverAnsweredGivesWayToTheNext) {
    EXPECT_TRUE(TryToShow("lost"));
    World.Run(9);
    EXPECT_FALSE(TryToShow("too early"));
    World.Run(2);
    EXPECT_TRUE(TryToShow("next"));

    Silent->Report({RewardedAdOpened});
    World.Run(30);
    Silent->Report({RewardedAdClosed});
    World.Run(4.5);
    EXPECT_FALSE(TryToShow("before the reward has come"));
    for (const auto type : {RewardedAdRewarded, RewardedAdClosed}) Silent->Report({type});
    World.Run(6);
    EXPECT_THAT(Answers, ElementsAre("next paid"));
}

TEST_F(SilentAdverts, OneThatPausedTheGameIsPaidThoughTheNextIsAskedForBeforeItsEndIsTold) {
    EXPECT_TRUE(TryToShow("first"));
    Silent->Report({RewardedAdOpened});
    World.Run(0.5);
    Lifecycle::SetPaused(true);
    World.Run(30);
    Lifecycle::SetPaused(false);
    World.Run(0.5);
    EXPECT_FALSE(TryToShow("impatient"));
    for (const auto type : {RewardedAdClosed, RewardedAdRewarded}) Silent->Report({type});
    World.Run(0.1);
    EXPECT_THAT(Answers, ElementsAre("first paid"));
}

TEST_F(Adverts, AnAnswerMayAskForTheNext) {
    Watcher.WatchRewardAd("Shop Gems", [this] { Ask("second", "Shop Chest"); }, {});
    World.Run(9);
    EXPECT_THAT(Answers, IsEmpty());
    World.Run(2);
    EXPECT_THAT(Answers, ElementsAre("second paid"));
    EXPECT_THAT(Events.Session.AdsSeen, ElementsAre(Pair("Shop Gems", 1), Pair("Shop Chest", 1)));
}

TEST_F(Adverts, AnInterstitialShowsOnceForEachRequest) {
    World.ExpectWarning("Interstitial Ad watch failed: Play On");
    const auto note = [this](std::string answer) { return [this, answer](auto&&...) { Answers.push_back(answer); }; };
    AdRequester(Service).RequestInterstitialAd(note("available"), note("no fill"));
    World.Run(0.1);
    for (int show = 0; show < 2; ++show) {
        Watcher.WatchInterstitialAd("Play On", note("shown"), note("failed"));
        World.Run(6);
    }
    EXPECT_THAT(Answers, ElementsAre("available", "shown", "failed"));
    EXPECT_THAT(Events.Names, IsEmpty());
}

}  // namespace
}  // namespace Veskar::Game::Services::Ads
