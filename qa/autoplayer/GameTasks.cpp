/*
 * Drives the game through the steps of an automated session, each a coroutine that ends by
 * reporting success or failure. A task checks what it needs, acts through services, buttons or
 * scene objects, and yields to the end of a frame where the game must go on meanwhile. The tasks
 * hold no links to one another, but their order counts, as several expect a certain scene to be
 * active. The choice of arena passes through one shared asset, which one task reads and another
 * hands on to be changed.
 */
#include "qa/autoplayer/GameTasks.h"

#include "engine/assets/Require.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include "engine/reflect/TypeInfo.h"
#include "engine/ui/controls/TextInput.h"
#include "game/arena/timeline/GameplaySequencer.h"
#include "game/arena/timeline/data/ArenaData.h"
#include "game/combat/enemies/EnemySpawner.h"
#include "game/combat/enemies/data/EnemyData.h"
#include "game/combat/hero/Player.h"
#include "game/economy/account/GameAccount.h"
#include "game/economy/energy/EnergyService.h"
#include "game/economy/saving/GameAccountService.h"
#include "game/progress/run/GameTransitionData.h"
#include "game/progress/tutorial/TutorialService.h"
#include "game/screens/menu/FMMainMenu.h"
#include "game/screens/menu/MainMenuDebugPanel.h"
#include "game/screens/run/StartRun.h"
#include "game/screens/run/TransitionScreen.h"
#include "game/shell/startup/FMLoadingScreen.h"
#include "gmsdk/container/GameManagerService.h"
#include "player/consent/ConsentPopups.h"
#include "player/joystick/InputHandler.h"
#include "qa/autoplayer/AutobotService.h"
#include "qa/autoplayer/AutoplayUtility.h"

namespace {

namespace Game = Veskar::Mirel::Game;
namespace Log = Orvane::Log;
namespace Scenes = Orvane::Scenes;
namespace Utility = TestAutomation::AutoplayUtility;
using Orvane::Format;
using Orvane::Routine;
using Orvane::Vector3;
using Orvane::Wait;
using Veskar::AutoplayFramework::AutoplayTask;
using Veskar::AutoplayFramework::AutoplayTaskResult;

// The position in this list is the number that a task asks for; a longer list widens the accepted
// range by itself.
constexpr const char* k_automationArenas[] = {"Data/Arena/AutomationArena/ArenaAutomated1"};
constexpr float k_spawnDistance = 10;

constexpr const char* k_notInStartup = "Not starting task in StartupScene scene, so task cannot be handled.";
constexpr const char* k_noMainMenu = "Cannot acquire FMMainMenu in scene";
constexpr const char* k_noAccount = "Failed to acquire Active Game Account";

void Complete(AutoplayTask& task) {
    task.CompleteTask(AutoplayTaskResult::Complete);
}

// Returns nothing, so that co_return Fail(...) logs, reports and ends the routine in one
// statement.
void Fail(AutoplayTask& task, const std::string& reason) {
    Log::Error(reason);
    task.CompleteTask(AutoplayTaskResult::Failed);
}

template <class T>
std::string UnableToAcquire() {
    return Format("Unable to acquire {0}", Orvane::DottedName(typeid(T)));
}

// The popup is looked for first, so that a button with the same ID on some other screen is not
// pressed.
bool TryAcceptConsent() {
    return Utility::IsFlowViewOfTypeInScene<Veskar::Framework::Consent::FMConsentPopup>() &&
           Utility::TryPressFIButtonInSceneByID("Accept");
}

/// Null until the start-up has one.
Game::GameAccount* ActiveAccount() {
    // The service itself may be missing too. The raw pointer keeps nothing alive, so fetch it
    // afresh after a wait.
    const auto* accounts = Utility::GetServiceOfType<Game::GameAccountService>();
    return accounts ? accounts->ActiveAccount().get() : nullptr;
}

Game::GameTransitionData& NextRun() {
    return Orvane::Assets::Require<Game::GameTransitionData>();
}

}  // namespace

namespace TestAutomation::Tasks {

Routine HandleBootFlowIntoFirstLevel::Execute() {
    if (!Utility::IsSceneActive(Game::StartupSceneName)) co_return Fail(*this, k_notInStartup);

    while (!Utility::IsSceneActive(Game::GameSceneName)) {
        // After a press the popup gets one frame more than usual before it is looked for again.
        if (TryAcceptConsent()) co_yield Wait::EndOfFrame();
        co_yield Wait::EndOfFrame();
    }
    Complete(*this);
}

Routine HandleBootFlowWithProgress::Execute() {
    if (!Utility::IsSceneActive(Game::StartupSceneName)) co_return Fail(*this, k_notInStartup);

    bool arenaSet = false;
    while (!Utility::IsSceneActive(Game::MainSceneName)) {
        if (TryAcceptConsent()) co_yield Wait::EndOfFrame();
        // In every frame: the start-up loads a stored account again once it has asked the cloud.
        if (Utility::TrySetArena(ArenaToMarkComplete)) arenaSet = true;
        co_yield Wait::EndOfFrame();
    }
    if (!arenaSet) co_return Fail(*this, "Loading finishing before arena progress could be set.");
    Complete(*this);
}

Routine NavigateMainMenuToSwitchToArenaTask::Execute() {
    // The checks run again in every frame, since scene or menu can go while the banners slide. If
    // the arena is already shown, the task ends without a wait or a press.
    for (;; co_yield Wait::EndOfFrame()) {
        if (!Utility::IsSceneActive(Game::MainSceneName))
            co_return Fail(*this, "Cannot execute NavigateMainMenuToSwitchToArenaTask, not in MainScene");
        if (!Utility::GetFlowViewOfTypeInScene<Game::FMMainMenu>()) co_return Fail(*this, k_noMainMenu);

        const int shown = NextRun().ArenaProgressionIndex;
        if (shown == ArenaIndex) co_return Complete(*this);
        // One try per frame, with no count kept: from 1 to 3 it presses Next until the index reads
        // 3, and presses that the menu ignores are simply repeated.
        Utility::TryPressFIButtonInSceneByID(shown < ArenaIndex ? NextButtonID : PreviousButtonID);
    }
}

std::string NavigateMainMenuToSwitchToArenaTask::GetDescription() const {
    return Format("Uses the next & previous buttons to change to arena {0}", ArenaIndex);
}

// The first try comes at once; later ones follow frame by frame until a press is taken.
Routine PressFIButtonAutoplayTask::Execute() {
    while (!Utility::TryPressFIButtonInSceneByID(ButtonID)) co_yield Wait::EndOfFrame();
    Complete(*this);
}

Routine WaitForNamedFlowViewMonoActive::Execute() {
    using Veskar::Framework::Flow::FlowViewMono;
    // Compares the name of the scene object, letter for letter, and not the class of the view.
    const auto isIt = [this](const FlowViewMono* view) { return view->GetObject().Name() == Name; };
    while (std::ranges::none_of(Scenes::FindComponents<FlowViewMono>(), isIt)) co_yield Wait::EndOfFrame();
    Complete(*this);
}

Routine SetEnergyValueTask::Execute() {
    // The only wait comes before the look-ups, so the pointers found below are used within one
    // frame.
    co_yield Wait::EndOfFrame();
    auto* energy = Utility::GetServiceOfType<Game::Energy::EnergyService>();
    if (!energy) co_return Fail(*this, "Failed to acquire EnergyService");
    if (!ActiveAccount()) co_return Fail(*this, k_noAccount);

    energy->SetEnergy(Value);
    // Read back, because the service may settle on another value than the one asked for.
    if (const int current = energy->GetCurrentEnergy(); current != Value)
        co_return Fail(*this, Format("Failed to set Energy to {0}, currently: {1}", Value, current));
    Complete(*this);
}

std::string SetEnergyValueTask::GetDescription() const {
    return Format("Sets Energy to {0}", Value);
}

Routine CheckPlayerCanMoveTask::Execute() {
    using Veskar::Core::Template::Joystick::InputHandler;
    // They add up to (-1, 1, 0), not to nothing: a round trip would end at the start and look like
    // no movement.
    static constexpr Vector3 directions[] = {{1, 0, 0}, {0, 1, 0}, {-1, 1, 0}, {-1, -1, 0}};

    // Held as references and tested again in each pass, because either object can go during the
    // second of waiting.
    const Orvane::Ref<Game::Player> player = Scenes::FindComponent<Game::Player>();
    const Orvane::Ref<InputHandler> joystick = Scenes::FindComponent<InputHandler>();
    if (!player) co_return Fail(*this, UnableToAcquire<Game::Player>());

    const Vector3 start = player->GetTransform().Position();
    for (const Vector3 direction : directions) {
        if (!joystick) co_return Fail(*this, UnableToAcquire<InputHandler>());
        joystick->SetDebugInputDirection(direction);
        co_yield Wait::Seconds(1);
        if (!player) co_return Fail(*this, UnableToAcquire<Game::Player>());  // the run is over
    }
    // Only the first and last positions are compared, so a player held up in some directions still
    // passes if he ends elsewhere.
    if ((player->GetTransform().Position() - start).IsZero()) co_return Fail(*this, "Player failed to move");
    Complete(*this);
}

Routine SpawnEnemyAutoplayTask::Execute() {
    if (!Utility::IsSceneActive(Game::GameSceneName))
        co_return Fail(*this, "Not in Game Scene, unable to spawn " + EnemyDataPathInResources);

    // Until the entry ceremony is over it is disabled, and would spawn nothing.
    auto* sequencer = Scenes::FindComponent<Game::GameplaySequencer>();
    if (!sequencer || !sequencer->IsEnabled()) co_return Fail(*this, "Unable to acquire GameplaySequencer");

    auto* enemy = Orvane::Assets::Load<Game::Enemies::EnemyData>(EnemyDataPathInResources);
    if (!enemy) co_return Fail(*this, "Unable to load EnemyData from " + EnemyDataPathInResources);

    sequencer->SpawnEnemy(*enemy, k_spawnDistance);
    Complete(*this);
}

Routine LaunchAutobotTask::Execute() {
    co_yield Wait::EndOfFrame();
    if (!Utility::IsSceneActive(Game::GameSceneName))
        co_return Fail(*this, "Not currently in the game scene, Autobot will not be launched.");

    // The task ends with the launch and does not follow the run, so any waiting for its outcome
    // belongs to another task.
    Game::Autobot::AutobotService::Launch(/*autoPickRandomSkills=*/true);
    Complete(*this);
}

}  // namespace TestAutomation::Tasks

// Ends at once if the screen is not there yet, so it belongs after the step that brings the screen
// up.
Routine WaitForLoadingScreenRemoval::Execute() {
    while (Utility::IsFlowViewOfTypeInScene<Game::FMLoadingScreen>()) co_yield Wait::EndOfFrame();
    Complete(*this);
}

Routine WaitForTransitionScreenRemoval::Execute() {
    while (Utility::IsFlowViewOfTypeInScene<Game::FMTransitionScreen>()) co_yield Wait::EndOfFrame();
    Complete(*this);
}

Routine ConfirmGMIDOnClipboardTask::Execute() {
    co_yield Wait::EndOfFrame();
    const auto* sdk = Veskar::Core::Services::ServiceManager::Get<Veskar::GameManager::GameManagerService>();
    if (!sdk) co_return Fail(*this, "Failed to acquire GameManagerService");

    const std::optional<std::string> id = sdk->Id();
    // An optional without a value equals no string, so a missing id gets past this test and is
    // caught by the next.
    if (id == "") co_return Fail(*this, "Game Manager ID is missing or empty");

    // No id at all matches nothing, not even an empty clipboard.
    if (const std::string clipboard = Orvane::Device::ClipboardText(); id != clipboard)
        co_return Fail(*this, "GameManager ID: " + id.value_or("") + " does not match cliboard contents: " + clipboard);
    Complete(*this);
}

Routine MarkGearTutorialCompleteTask::Execute() {
    auto* unlocks = Utility::GetServiceOfType<Game::UnlockFeatureService>();
    if (!unlocks) co_return Fail(*this, "Failed to acquire UnlockFeatureService");
    // Checked before either change, so a failure here leaves the flag and the feature as they
    // were.
    if (!ActiveAccount()) co_return Fail(*this, k_noAccount);

    // The flag comes first, so that the save holds it too.
    ActiveAccount()->Bools().Set(Game::TutorialService::SeenKey(Game::FeatureType::Gear), true);
    unlocks->SetFeatureSeen(Game::FeatureType::Gear, Game::ShouldSave::Yes);
    co_yield Wait::EndOfFrame();
    Complete(*this);
}

Routine SetArenaIndexTask::Execute() {
    const auto* menu = Utility::GetFlowViewOfTypeInScene<Game::FMMainMenu>();
    if (!menu) co_return Fail(*this, k_noMainMenu);

    // Goes in as text, as if typed: 3 becomes "3". No range is checked here.
    menu->DebugPanel().WaveIndexInput().SetText(std::to_string(Value));
    co_yield Wait::EndOfFrame();
    Complete(*this);
}

std::string SetArenaIndexTask::GetDescription() const {
    return Format("Sets starting wave index to {0}", Value);
}

Routine SubstituteAutomationArenaTask::Execute() {
    // With one arena in the list only 0 is valid, so -1 and 1 both become 0. The member itself is
    // changed, so the description then names the arena in use.
    if (AutomationArena < 0 || AutomationArena >= std::ssize(k_automationArenas)) AutomationArena = 0;
    if (!Utility::GetFlowViewOfTypeInScene<Game::FMMainMenu>()) co_return Fail(*this, k_noMainMenu);

    auto* arena = Orvane::Assets::Load<Game::ArenaData>(k_automationArenas[AutomationArena]);
    if (!arena) co_return Fail(*this, Format("{0} will not open", k_automationArenas[AutomationArena]));
    // Handed the same asset from which the arena switch reads its index, so a switch made
    // afterwards can replace this choice.
    Game::SelectArena(*arena, NextRun());
    co_yield Wait::EndOfFrame();
    Complete(*this);
}

std::string SubstituteAutomationArenaTask::GetDescription() const {
    return Format("Will replace arena 2 with automation arena {0}", AutomationArena);
}
