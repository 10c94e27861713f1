#include "app/AllTypes.h"
#include "engine/device/Device.h"
#include "engine/ui/Label.h"
#include "game/shell/startup/FMLoadingScreen.h"
#include "game/shell/startup/FSLoadingScreen.h"
#include "tests/support/Follows.h"
#include "tests/support/SceneStack.h"
#include "tests/support/Screens.h"
#include "tests/support/UiWorld.h"

namespace Veskar::Mirel::Game {
namespace {

namespace Flow = Framework::Flow;

struct ScriptedVersionProvider final : IRemoteForceVersionProvider {
    ConfigRequestStatus Status = ConfigRequestStatus::Pending;

    Task<> FetchRemoteSettingsAsync() override { co_return; }
    ConfigRequestStatus RequestStatus() const override { return Status; }
};

struct FSFirstArena final : Flow::FSBase {};

class LoadingScreen : public testing::Test {
protected:
    LoadingScreen() {
        _world.Place(R"({"Name": "Sea", "Template": "Prefabs/UI/StartupBackground"})");
        _screen = _world.Place(R"({"Template": "Prefabs/UI/LoadingScreen"})");
        _world.Place(R"({"Template": "Prefabs/UI/ForceUpdatePopup"})");
        _stack.Push(std::make_shared<FSLoadingScreen>(LoadingScreenServices{
            .VersionProvider = _provider,
            .HasDataFromRemote = [this] { return _hasSettings; },
            .IsFtueDue = [] { return true; },
            .OpenStorePage = [this] { ++_storeVisits; },
            .MakeFtueTransition = [] { return std::make_shared<FSFirstArena>(); },
            .TransitionData = &_transition,
        }));
    }

    std::string Percentage() { return _screen->FindChild("Progress/Percentage")->GetComponent<Label>()->Text(); }
    std::string Top() { return _stack.Top()->Name(); }

    UiWorld _world{{.Registrations = {RegisterAllTypes}}};
    Flow::FlowStack& _stack = _world.Add<SceneStack>("Stack").Stack;
    Ref<SceneObject> _screen;
    std::shared_ptr<ScriptedVersionProvider> _provider = std::make_shared<ScriptedVersionProvider>();
    bool _hasSettings = false;
    int _storeVisits = 0;
    GameTransitionData _transition;
};

TEST_F(LoadingScreen, WaitsAtEachHoldAndThenCoversTheFirstArena) {
    EXPECT_EQ(Percentage(), "0%");
    _world.Run(5);
    EXPECT_EQ(Percentage(), "70%");
    ExpectTidyAtEverySize(_world, "loading");

    _provider->Status = ConfigRequestStatus::Success;
    _world.Run(5);
    EXPECT_EQ(Percentage(), "75%");

    _hasSettings = true;
    _world.Run(0.4);
    EXPECT_EQ(Top(), "FSLoadingScreen");
    _world.Run(0.2);
    EXPECT_EQ(Top(), "FSFirstArena");
    EXPECT_EQ(_world.CountLogged("Config Request Status"), 2);

    Scenes::Load("SmallWorld");
    _world.RunFrames(2);
    ASSERT_TRUE(_screen && _screen->IsActive());
    _transition.TransitionView->DestroyView();
    _world.RunFrames();
    EXPECT_FALSE(_screen);
}

TEST_F(LoadingScreen, WithNothingToWaitForItTakesTwoSeconds) {
    _hasSettings = true;
    _provider->Status = ConfigRequestStatus::Failed;
    _world.Run(1.9);
    EXPECT_EQ(Top(), "FSLoadingScreen");
    _world.Run(0.2);
    EXPECT_EQ(Top(), "FSFirstArena");
}

struct VersionCase {
    const char* Minimum;
    bool HasFetchFailed;
    bool IsTooOld;
};

class ForcedUpdate : public LoadingScreen, public testing::WithParamInterface<VersionCase> {};

TEST_P(ForcedUpdate, StopsOnlyABuildBelowTheMinimum) {
    const auto [minimum, hasFetchFailed, isTooOld] = GetParam();
    Device::Settings().Version = "1.2.0";
    const VersionSettings settings{Version::Parse(minimum)};
    if (hasFetchFailed) _world.ExpectWarning("Unable to fetch remote config data");
    (hasFetchFailed ? _provider->OnFetchFailed : _provider->OnConfigFetched).Raise(settings);
    _provider->Status = hasFetchFailed ? ConfigRequestStatus::Failed : ConfigRequestStatus::Success;
    _hasSettings = true;
    _world.Run(3);

    if (isTooOld) {
        ASSERT_TRUE(Follows(_world, "check \n picture forced-update \n tap ForceUpdate"));
        _world.Strike(Key::Escape);
        _world.Run(3);
        EXPECT_EQ(_storeVisits, 1);
    }
    EXPECT_EQ(Top(), isTooOld ? "FSForceUpdatePopup" : "FSFirstArena");
}

INSTANTIATE_TEST_SUITE_P(Versions, ForcedUpdate,
                         testing::Values(VersionCase{"1.10.0", false, true}, VersionCase{"1.3.0", true, true},
                                         VersionCase{"1.2.0", false, false}, VersionCase{"", false, false}));

}  // namespace
}  // namespace Veskar::Mirel::Game
