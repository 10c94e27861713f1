#include "app/AllTypes.h"
#include "engine/device/Device.h"
#include "framework/flow/FlowService.h"
#include "framework/flow/mono/AppMono.h"
#include "game/arena/sceneservices/SettingsData.h"
#include "game/economy/account/ArenaAccountProgression.h"
#include "game/economy/account/RateAppAccountState.h"
#include "game/progress/rating/RateAppGameService.h"
#include "game/progress/rating/RatingPopups.h"
#include "game/shell/QORVFileSystems.h"
#include "player/review/RateUsService.h"
#include "standins/store/DeviceStore.h"
#include "tests/support/AccountWorld.h"
#include "tests/support/Follows.h"
#include "tests/support/UiWorld.h"
#include "tests/support/game/KeptEvents.h"

namespace Veskar::Mirel::Game {
namespace {

class Rating : public testing::Test {
protected:
    bool AsksAfterAWinIn(int days) {
        _time.Now += TimeSpan::FromDays(days);
        _rating.ArenaWon(0);
        return _rating.CanShowRateUsPopup();
    }
    std::vector<std::string> Results() const {
        std::vector<std::string> results;
        for (const JsonValue& told : _events.Properties) results.push_back(told["result_action"].Text());
        return results;
    }

    UiWorld _world{{.Registrations = {RegisterAllTypes}}};
    Veskar::Game::QORVFileSystems _files{Device::SaveFolder()};
    Core::RateUs::RateUsService _review{std::make_shared<StandIns::DeviceStore>(), _files.Unencrypted,
                                        _files.Encrypted};
    MemoryAccountService _accounts;
    TestTime _time;
    KeptEvents _events;
    RateAppGameService _rating{_review, _accounts, *Assets::Load<RateAppData>("Data/Settings/RateAppData"), _time,
                               _events};
};

TEST_F(Rating, IsAskedForAfterWinsWithLongPausesAndOnlyThreeTimes) {
    _accounts.Link().ArenaAccountProgression.CompleteArena(-1);
    EXPECT_FALSE(AsksAfterAWinIn(0));
    _accounts.ActiveAccount()->ArenaAccountProgression.CompleteArena(0);
    EXPECT_TRUE(AsksAfterAWinIn(0));

    _rating.RateAppDeclined();
    _accounts.Link(_accounts.SavedJson);  // the pause outlasts a restart
    EXPECT_FALSE(AsksAfterAWinIn(6));
    EXPECT_TRUE(AsksAfterAWinIn(1));

    _rating.OpenStorePage();
    EXPECT_FALSE(AsksAfterAWinIn(121));
    EXPECT_TRUE(AsksAfterAWinIn(1));
    EXPECT_TRUE(AsksAfterAWinIn(-1000)) << "the clock was ahead";
    _accounts.ActiveAccount()->RateAppAccountState.SetHasWonLastArena(false);
    EXPECT_FALSE(_rating.CanShowRateUsPopup());

    _rating.RateAppFeedback();
    EXPECT_FALSE(AsksAfterAWinIn(1000));
    EXPECT_EQ(_accounts.Saves, 3);
    EXPECT_EQ(_accounts.RemoteSaves, 0);

    _accounts.ActiveAccount()->RateAppAccountState.Reset();
    EXPECT_FALSE(_rating.CanShowRateUsPopup());
    EXPECT_TRUE(AsksAfterAWinIn(0));
}

TEST_F(Rating, TheWayToTheStoreIsOpenBeforeAnAccountIsLoaded) {
    _rating.OpenStorePage();
    EXPECT_THAT(Results(), testing::ElementsAre("rated"));
    EXPECT_FALSE(_rating.CanShowRateUsPopup());
}

TEST_F(Rating, EachAnswerOfThePopupLeadsItsOwnWay) {
    _accounts.Link();
    std::vector<std::string> shown;
    Device::Settings().OpenLink = [&](const std::string& address) { shown.push_back(address); };
    Device::Settings().RequestReview = [&] { shown.push_back("review"); };
    _world.Add<Framework::Flow::Mono::AppMono>("Application");
    _world.Place(R"({"Template": "Prefabs/UI/RateUsPopup"})");
    _world.Place(R"({"Template": "Prefabs/UI/FeedbackPopup"})");
    const SettingsData& pages = *Assets::Load<SettingsData>(SettingsData::ResourcePath);
    auto& stack = AppService<Framework::Flow::FlowService>()->Stack();

    for (const char* script : {"tap Close", "tap ContinueRate", "tap ContinueFeedback \n tap SendFeedback"}) {
        stack.Push(std::make_shared<FSRateUsPopup>(_rating, pages));
        ASSERT_TRUE(Follows(_world, script));
        _world.Run(1);
        EXPECT_FALSE(stack.Top()) << script;
    }
    EXPECT_THAT(Results(), testing::ElementsAre("declined", "rated", "feedback"));
    EXPECT_THAT(shown, testing::ElementsAre("review", pages.CommunitySupportLink()));
}

}  // namespace
}  // namespace Veskar::Mirel::Game
