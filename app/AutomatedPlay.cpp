/*
 * Lets the game play without a person, either by a task list from the start arguments or through a
 * single arena. A press happens only when the wanted popup is there, so the helpers can be called
 * every frame. `PressOn` is the shared step: the endless loop behind `StartTaskList` and the loop
 * of `PlayOneArena` both use it to get past popups. Results leave the process as its exit code.
 */
#include "app/AutomatedPlay.h"

#include "app/Program.h"
#include "engine/assets/Assets.h"
#include "engine/base/Casts.h"
#include "engine/base/Random.h"
#include "engine/base/Tasks.h"
#include "engine/device/Device.h"
#include "engine/device/Lifecycle.h"
#include "engine/scene/Scenes.h"
#include "framework/flow/FlowStack.h"
#include "framework/flow/mono/SceneMono.h"
#include "framework/flow/views/FIButton.h"
#include "game/progress/run/RunRecord.h"
#include "game/screens/choices/FMSquadSelectPopup.h"
#include "game/screens/choices/FSSquadSelectPopup.h"
#include "game/screens/menu/FSMainMenu.h"
#include "game/screens/run/ArenaEntrancePopup.h"
#include "game/screens/run/EndScreens.h"
#include "game/screens/run/PlayOnPopup.h"
#include "player/consent/ConsentPopups.h"
#include "qa/autoplayer/AutobotService.h"
#include "qa/autoplayer/GameTasks.h"

namespace Veskar::App {
namespace {

namespace Rules = Mirel::Game;
using Framework::Flow::FIButton;

constexpr double k_secondsOnTheEndScreen = 1;  // in which the cloud takes the save

/// For the player, on top of the scene's stack.
template <class State>
bool IsWaiting() {
    // There may be no scene yet, and a stack that is not ready for a request counts as not
    // waiting.
    const auto* scene = Framework::Flow::Mono::SceneMono::Instance();
    return scene && scene->Stack().ReadyForRequest() && As<State>(scene->Stack().Top());
}

/// None while it is hidden.
template <class Popup>
std::vector<FIButton*> ButtonsOf() {
    const Component* popup = Scenes::FindComponent<Popup>();
    return popup ? popup->GetObject().GetComponentsInChildren<FIButton>() : std::vector<FIButton*>();
}

template <class Popup>
void Press(std::string_view input) {
    // Only the first button of that name is pressed. A hidden popup or an unknown name leaves
    // nothing to press, which is no error.
    for (FIButton* button : ButtonsOf<Popup>()) {
        if (button->Name() == input) return button->ForcePress();
    }
}

/// These popups stop the clock, and with it every time-out; and no list can know when they come.
Task<> PressOnForTheAutomaticPlayer() {
    for (;; co_await NextFrame()) {
        // Looked up anew each frame, since the service may be missing now and present later.
        const auto* player = Core::Services::ServiceManager::Get<Rules::Autobot::AutobotService>();
        if (player && player->Enabled) PressOn();
    }
}

}  // namespace

bool StartTaskList() {
    namespace Autoplay = AutoplayFramework;
    const auto arguments = Autoplay::AutoplayArgumentProvider::TryGetAutoplayArguments();
    // False means an ordinary start without a task list. True means only that arguments were
    // given, even if the start then failed.
    if (!arguments) return false;

    auto& controller = Autoplay::AutoplayControllerBase::Create<TestAutomation::AutoplayController>();
    const auto* data = Assets::Load<Autoplay::AutoplayData>(Autoplay::AutoplayConsts::AUTOPLAY_DATA_RESOURCES_PATH);
    const bool hasStarted = controller.StartAutomatedTestingWithArguments(*arguments, data);
    // Nobody is watching, and the report would never come.
    if (!hasStarted && (arguments->ExitOnComplete || Device::IsHeadless())) Lifecycle::Quit(ExitFailed);
    // Not waited for, as the loop has no end and runs on beside the task list.
    PressOnForTheAutomaticPlayer();
    return true;
}

void PressAccept() {
    Press<Framework::Consent::FMConsentPopup>("Accept");
}

Task<> AcceptConsent() {
    // The popup may appear late or not at all, so the press is repeated each frame until the scene
    // offers a `RunRecord`.
    for (; !SceneService<Rules::RunRecord>(); co_await NextFrame()) PressAccept();
}

void PressOn() {
    // The state class tells whether the popup waits, the component class holds its buttons. At
    // most one popup is answered in a call.
    if (IsWaiting<Rules::FSArenaEntrancePopup>()) {
        Press<Rules::FMArenaEntrancePopup>("Enter");
    } else if (IsWaiting<Rules::UI::FSPlayOnPopup>()) {
        Press<Rules::UI::FMPlayOnPopup>("Close");
    } else if (IsWaiting<Rules::Squads::FSSquadSelectPopup>()) {
        const std::vector<FIButton*> troopers = ButtonsOf<Rules::Squads::FMSquadSelectPopup>();
        // Any button of this popup will do. The check for an empty list comes first because there
        // would be no index to draw.
        if (!troopers.empty()) troopers[Random::Index(troopers.size())]->ForcePress();
    }
}

Task<> PlayOneArena() {
    // To be called once the main menu no longer waits: the loop below takes a waiting menu as
    // failure, from its first round on.
    auto& player = Rules::Autobot::AutobotService::Launch(/*autoPickRandomSkills=*/true);
    player.CallsTroopers = player.IsBold = true;
    for (; !IsWaiting<Rules::FSEndScreen>(); co_await NextFrame()) {
        if (IsWaiting<Rules::FSMainMenu>()) co_return Lifecycle::Quit(ExitFailed);  // the arena would not open
        PressOn();
    }
    co_await Delay(k_secondsOnTheEndScreen);
    Lifecycle::Quit();
}

}  // namespace Veskar::App
