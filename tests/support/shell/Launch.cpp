/*
 * Starts the game in a world of its own and plays it with scripted answers. The constructor sets
 * up device, network, server, assets and global settings, and loads the scene last, so that the
 * start-up finds them all in place. From then on PlaysUntil steps the game and lets Answer press
 * what stands in the way, and Reaches, WinRun and WinFirstArena build on it. Meanwhile Watch notes
 * scenes and active states in Path and TimeOf.
 */
#include "tests/support/shell/Launch.h"

#include <filesystem>

#include "app/AllTypes.h"
#include "app/AutomatedPlay.h"
#include "app/Extensions.h"
#include "app/TestersTools.h"
#include "engine/assets/Require.h"
#include "engine/device/Device.h"
#include "engine/device/Lifecycle.h"
#include "framework/flow/FlowStack.h"
#include "framework/flow/mono/AppMono.h"
#include "framework/flow/mono/SceneMono.h"
#include "framework/flow/views/FIButton.h"
#include "game/arena/timeline/data/ArenaData.h"
#include "game/economy/account/ArenaAccountProgression.h"
#include "game/economy/saving/GameAccountService.h"
#include "game/shell/AppExtensions.h"
#include "game/shell/StartupSettings.h"
#include "services/buildmanager/GmBaseUrl.h"

namespace Veskar::Mirel::Game {
namespace {

using Framework::Flow::FlowStateFSMStateEnum;
using Framework::Flow::Mono::SceneMono;

WorldSettings WorldOf(const LaunchSettings& launch) {
    WorldSettings world{.Registrations = {RegisterAllTypes}};
    world.Seed = launch.Seed;
    world.Time.FrameLength = launch.FrameLength;
    // The phone's date holds both shifts, the server's only Later. With Later at one hour and
    // ClockAhead at two, the phone starts at 15:00 and the server at 13:00.
    world.Time.Date = DateTime::Parse("2030-01-01T12:00:00Z")->ToUtc() + launch.Later + launch.ClockAhead;
    return world;
}

double UptimeAtStart(const LaunchSettings& launch) {
    // Without a given uptime it counts from the Unix epoch to the true time. ClockAhead is taken
    // out, so setting the clock does not change the uptime.
    return launch.Uptime.value_or(Clock::UtcNow() - launch.ClockAhead - DateTime::UnixEpoch()).TotalSeconds();
}

}  // namespace

// Cloud and LiveOps are shared with the first phone, so both see later changes there. Data is
// copied once, and the two go separate ways afterwards.
Phone::Phone(const Phone& first) : Cloud(first.Cloud), LiveOps(first.LiveOps) {
    std::filesystem::copy(first.Data.Path(), Data.Path(), std::filesystem::copy_options::recursive);
}

Launch::Launch(const Phone& phone, const LaunchSettings& settings) : UiWorld(WorldOf(settings)) {
    Device::Settings().DataFolder = settings.Folder.empty() ? phone.Data.Path() : settings.Folder;
    Device::Settings().Version = "1.2.0";
    if (!settings.Language.empty()) Device::Settings().Languages = {settings.Language};
    // The start value is fixed once and the running time is added at each call: 60 seconds at the
    // start and 5.5 of running give 65, as the fraction is cut off.
    Device::Settings().UptimeSeconds = [atStart = UptimeAtStart(settings)] {
        return static_cast<std::int64_t>(atStart + Clock::RunningTime());
    };
    if (!settings.HasNetwork) Network::Settings().ForcedReachability = Reachability::None;
    if (settings.HasServer)
        Server.emplace(StandIns::GameServerSettings{.Domain = GameManager::GmBaseUrl::Domain(),
                                                    .Folder = phone.Cloud->Path(),
                                                    .LiveOpsFolder = phone.LiveOps->Path()});
    if (Server) Server->SetDate(Clock::UtcNow() - settings.ClockAhead);
    for (const auto& [name, content] : settings.Files) Assets::AddFile(name, content);
    App::FillAppExtensions({}, phone.LiveOps->Path());
    if (settings.HasDebugMenu) App::EnableTestersTools();
    Global<Veskar::Game::AppExtensions>().Disk = settings.Disk;
    Global<StartupSettings>() = {.ArenaPath = settings.Arena, .SkipsMenu = !settings.HasMenu};

    // Subscribed before the load, so that the first scene is noted too.
    Scenes::OnLoaded().Subscribe([this](const std::string& scene) { Watch(scene); });
    Scenes::LoadNow(settings.Scene);
}

Launch::~Launch() {
    Quit();  // what still waits goes before the server
}

bool Launch::Reaches(std::string_view state, double seconds) {
    return PlaysUntil([&] { return TopState() == state; }, seconds);
}

// The top state is read once, before any press. A press takes the first button whose own name or
// object name matches, and does nothing when there is none.
void Launch::Answer() {
    const std::string top = TopState();
    const auto press = [](std::string_view name) {
        for (auto* button : Scenes::FindComponents<Framework::Flow::FIButton>()) {
            if (button->Name() == name || button->GetObject().Name() == name) return button->ForcePress();
        }
    };
    if (top == "FSSkillUpgradePopup") press("SkillCard_Button");
    if (top == "FSSkillLotteryPopup") press("ButtonResume");
    if (top == "FSWinScreen" || top == "FSLoseScreen") press("Continue");
    if (Scenes::ActiveName() == StartupSceneName) App::PressAccept();
    App::PressOn();
}

bool Launch::PlaysUntil(const std::function<bool()>& isDone, double seconds) {
    return RunUntil(
        [&] {
            // Asked before answering, so the awaited screen is left untouched: Reaches on
            // FSWinScreen returns before Continue is pressed.
            if (isDone()) return true;
            Answer();
            return false;
        },
        seconds);
}

std::string Launch::TopState() const {
    const auto* scene = SceneMono::Instance();
    const auto* top = scene ? scene->Stack().Top() : nullptr;
    // A state that is still on its way in or out counts as none, like an empty stack or a missing
    // scene, so nothing is pressed on it by name.
    return top && top->CurrentState() == FlowStateFSMStateEnum::Active ? top->Name() : "";
}

GameAccount& Launch::Account() {
    return *AppService<GameAccountService>()->ActiveAccount();
}

// Waits for a state of the start-up before it touches the account. The save is awaited, so that
// another Launch on the same phone can find the arena won.
void Launch::WinFirstArena() {
    ASSERT_TRUE(Reaches("FSFtueTransition"));
    Account().ArenaAccountProgression.CompleteArena(GameTransitionData::FirstArenaIndex);
    ASSERT_TRUE(Await(Account().RequestSave(true, true)));
}

void Launch::WinRun() {
    // One second to win keeps the run well within the 15 seconds that Reaches allows by default.
    Assets::Require<GameTransitionData>(GameTransitionData::ResourcePath).ArenaData->WinTimeSeconds = 1;
    ASSERT_TRUE(Reaches("FSWinScreen"));
}

// Path grows with each pass, while TimeOf keeps the latest: a state active at 3 and again at 9
// seconds stands twice in Path, and with 9 in TimeOf.
void Launch::Passes(const std::string& name) {
    Path.push_back(name);
    TimeOf[name] = Clock::RunningTime();
}

void Launch::Watch(const std::string& scene) {
    Passes(scene);
    auto* root = SceneMono::Instance();
    if (!root) return;  // the application could not be created, or the scene's file is spoilt
    // The stack is that of the current scene's root, so this subscription is made anew for each
    // scene loaded.
    root->Stack().FlowStateFSMChangedEvent.Subscribe(
        [this](const Framework::Flow::IFlowState& state, FlowStateFSMStateEnum stage) {
            if (stage == FlowStateFSMStateEnum::Active) Passes(state.Name());
        });
}

}  // namespace Veskar::Mirel::Game
