#include "app/AllTypes.h"
#include "engine/device/Device.h"
#include "framework/flow/FlowService.h"
#include "framework/flow/mono/AppMono.h"
#include "game/arena/sceneservices/SettingsData.h"
#include "game/economy/events/IGameEvents.h"
#include "game/progress/rating/RateAppGameService.h"
#include "game/progress/rating/RatingPopups.h"
#include "game/shell/QORVFileSystems.h"
#include "player/review/RateUsService.h"
#include "services/timeservice/ITimeProvider.h"
#include "standins/store/DeviceStore.h"
#include "tests/support/Follows.h"
#include "tests/support/UiWorld.h"

namespace Veskar::Mirel::Game {
namespace {

/// The account, the clock and the analytics of one player.
struct RatingPlayer final : IRateAppAccount,
                            Core::TimeService::ITimeProvider,
                            Veskar::Game::Services::Analytics::IGameEvents {
    DateTime Now = DateTime::Utc(2030, 1, 1);
    DateTime Next;
    bool HasWon = true;
    int Answers = 0;
    int Arena = 1;
    int Saves = 0;
    std::vector<std::string> Results;

    DateTime NextTriggerDate() const override { return Next; }
    void SetNextTriggerDate(DateTime date) override { Next = date; }
    bool HasWonLastArena() const override { return HasWon; }
    void SetHasWonLastArena(bool hasWon) override { HasWon = hasWon; }
    int PopupShownCounter() const override { return Answers; }
    void SetPopupShownCounter(int count) override { Answers = count; }
    int MaxUnlockedArenaIndex() const override { return Arena; }
    void RequestLocalSave() override { ++Saves; }

    DateTime UtcNow() override { return Now; }
    void SendEvent(const Core::Analytics::EventBase& event) override {
        Results.push_back(event.EventProperties["result_action"].Text());
    }
    Veskar::Game::Services::Analytics::SessionTelemetry* GetSessionTelemetry() override { return nullptr; }
};

class Rating : public testing::Test {
protected:
    bool AsksAfterAWinIn(int days) {
        _player.Now += TimeSpan::FromDays(days);
        _player.HasWon = true;
        return _rating.CanShowRateUsPopup();
    }

    UiWorld _world{{.Registrations = {RegisterAllTypes}}};
    Veskar::Game::QORVFileSystems _files{Device::SaveFolder()};
    Core::RateUs::RateUsService _review{std::make_shared<StandIns::DeviceStore>(), _files.Unencrypted,
                                        _files.Encrypted};
    RatingPlayer _player;
    RateAppData _data;
    RateAppGameService _rating{_review, _player, _data, _player, _player};
};

TEST_F(Rating, IsAskedForAfterWinsWithLongPausesAndOnlyThreeTimes) {
    _player.Arena = 0;
    EXPECT_FALSE(AsksAfterAWinIn(0));
    _player.Arena = 1;
    EXPECT_TRUE(AsksAfterAWinIn(0));

    _rating.RateAppDeclined();
    EXPECT_FALSE(AsksAfterAWinIn(6));
    EXPECT_TRUE(AsksAfterAWinIn(1));

    _rating.OpenStorePage();
    EXPECT_FALSE(AsksAfterAWinIn(121));
    EXPECT_TRUE(AsksAfterAWinIn(1));
    _player.HasWon = false;
    EXPECT_FALSE(_rating.CanShowRateUsPopup());

    _rating.RateAppFeedback();
    EXPECT_FALSE(AsksAfterAWinIn(1000));
    EXPECT_EQ(_player.Saves, 3);
}

TEST_F(Rating, EachAnswerOfThePopupLeadsItsOwnWay) {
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
    EXPECT_THAT(_player.Results, testing::ElementsAre("declined", "rated", "feedback"));
    EXPECT_THAT(shown, testing::ElementsAre("review", pages.CommunitySupportLink()));
}

}  // namespace
}  // namespace Veskar::Mirel::Game
