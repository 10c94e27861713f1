/*
 * Drives the main menu: paging through arenas, taking the entry price and starting the run.
 * SetupArenaIndex is the single place where the chosen arena changes; it updates the account, the
 * transition data and the screen together. Two optional timers steer the rest: one covers the
 * slide between arenas, the other the wait between paying and loading the game scene. While either
 * runs, messages are ignored, and StateUpdate_Active counts both down.
 */
#include "game/screens/menu/FSMainMenu.h"

#include "engine/assets/Assets.h"
#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/device/Lifecycle.h"
#include "engine/render/Sprite.h"
#include "framework/flow/views/ViewProviders.h"
#include "framework/logging/LogUtils.h"
#include "game/arena/sceneservices/SettingsService.h"
#include "game/arena/timeline/data/ArenaData.h"
#include "game/economy/account/ArenaAccountProgression.h"
#include "game/economy/account/GameAccount.h"
#include "game/economy/energy/EnergyService.h"
#include "game/progress/unlocks/UnlockFeatureService.h"
#include "game/screens/menu/ComingSoonPopup.h"
#include "game/screens/menu/FMMainMenu.h"
#include "game/screens/menu/MainSceneCameraController.h"
#include "game/screens/run/StartRun.h"
#include "game/screens/run/TransitionScreen.h"
#include "game/screens/widgets/BannerResponse.h"

namespace Veskar::Mirel::Game {
namespace {

using Framework::Logging::LogUtils;

constexpr const char* k_play = "Play";
constexpr const char* k_quit = "Quit";
constexpr const char* k_settings = "Settings";
// The two arrow names serve twice: as the message of the button, and as the animation state that
// SwitchArena plays.
constexpr const char* k_nextArena = "NextArena";
constexpr const char* k_previousArena = "PreviousArena";
constexpr const char* k_ComingSoon = "ComingSoon";
constexpr const char* k_brokenArena = "This arena will not open";
constexpr const char* k_tooDear = "You cannot afford that";

/// Counts a running timer down by this frame. True as it ends.
bool RunsOut(std::optional<float>& secondsLeft) {
    // An empty timer never ends, so true comes once per run. With 0.02 seconds left and frames of
    // 0.016, the first call leaves 0.004 and returns false; the second falls below zero, clears
    // the timer and returns true.
    if (!secondsLeft || (*secondsLeft -= Clock::FrameTime()) > 0) return false;
    secondsLeft.reset();
    return true;
}

}  // namespace

// The settings data are dereferenced here, so they must exist before this state is made.
FSMainMenu::FSMainMenu(const MainMenuSceneServices& services,
                       Game::MainSceneCameraController& mainSceneCameraController)
    : FSMenuScreen(MenuScreen::Arena, services, mainSceneCameraController),
      _screenSequencer({.Rating = services.RateAppGameService,
                        .Unlocks = services.UnlockFeatureService,
                        .Settings = *services.SettingsService.GetSettingsData(),
                        .Tutorials = services.TutorialService,
                        .Order = services.PriorityPopupOrderData}) {
    _viewProvider = std::make_shared<Framework::Flow::FindMonoInSceneViewProvider<FMMainMenu>>();
}

// The order matters. The hero is chosen before Setup, which relies on it, and the unlocks are
// checked before the badges are drawn. The arena comes from the account, so the menu reopens on
// the one last shown.
void FSMainMenu::StateEntry_Attaching() {
    SelectHeroAndFirstWave(Services.GameTransitionData);
    Screen<FMMainMenu>().Setup();
    Services.UnlockFeatureService.CheckAll();
    RefreshBadges();  // gear may just have been unlocked
    SetupArenaIndex(Account().ArenaAccountProgression.GetCurrentlySelectedArena(),
                    ArenaSelectionDisplay::k_defaultArena);
    _screenSequencer.Schedule(*_stack);
    FSMenuScreen::StateEntry_Attaching();
}

void FSMainMenu::StateEntry_Attached() {
    // Reads the flag and clears it in one step, so a refused run is reported once and not at each
    // return to the menu.
    if (std::exchange(Services.GameTransitionData.WasRefused, false)) RefuseToPlay(k_brokenArena);
    _screenSequencer.Process();
    FSMenuScreen::StateEntry_Attached();
}

void FSMainMenu::StateUpdate_Active() {
    // Leaves at once, since the swap to the transition screen ends this state's work.
    if (RunsOut(_arenaWaitTimerSeconds)) return LoadGameScene();
    RunsOut(_arenaTransitionTimerSeconds);
    // Not during the wait, when the price is already paid: a player who held 5 and paid 5 would
    // see the cost marked as missing.
    if (!_arenaWaitTimerSeconds) ShowEntryCost();  // energy comes back, and popups sell and take
    FSMenuScreen::StateUpdate_Active();
}

FSMainMenu::ProcessResult FSMainMenu::ProcessMessage(const Framework::Flow::IFlowMessage& message) {
    // Blocks every button, Quit and the tabs included. A second press on Play cannot pay twice,
    // and the arena cannot change once it has been paid for.
    if (_arenaWaitTimerSeconds || _arenaTransitionTimerSeconds) return ProcessResult::OK_Ignored;

    const std::string name = message.AsString();
    if (name == k_nextArena) {
        const bool isUnlocked = _currentArenaIndex <= Account().ArenaAccountProgression.GetMaxUnlockedArena();
        return isUnlocked ? SwitchArena(_currentArenaIndex + 1, name) : ProcessResult::OK_Ignored;
    }
    if (name == k_previousArena)
        return _currentArenaIndex > 0 ? SwitchArena(_currentArenaIndex - 1, name) : ProcessResult::OK_Ignored;

    if (name == k_play) {
        HandleArenaPlayButtonPress();
    } else if (name == k_energy) {
        ShowEnergyPopup();
    } else if (name == k_settings) {
        ShowSettingsPopup();
    } else if (name == k_ComingSoon) {
        _stack->Push(std::make_shared<FSComingSoonPopup>());
    } else if (name == k_quit) {
        Lifecycle::Quit();
    } else if (!TryFollowTab(message)) {
        return FSMenuScreen::ProcessMessage(message);
    }
    return ProcessResult::OK_ActionedExclusive;
}

// Shows the arena at this index and makes it the chosen one. The index may lie outside the list,
// as it is clamped first.
void FSMainMenu::SetupArenaIndex(int arenaIndex, std::string_view animationState) {
    const ArenaProgressionDataModel& arenas = Services.ArenaProgressionData.DataModel;
    ArenaAccountProgression& progression = Account().ArenaAccountProgression;
    const int count = static_cast<int>(arenas.ArenaEntryList.size());
    // The upper bound is the count itself, one past the last arena, and stands for the "coming
    // soon" page. With 10 arenas, 0 to 9 are playable, 10 and above give that page, and -1 gives
    // 0. An empty list leaves only that page.
    const int index = std::clamp(arenaIndex, 0, count);
    const bool isAvailable = index < count;

    _currentArenaIndex = index;
    _selectedArenaEntry = isAvailable ? arenas.ArenaEntryList[index] : arenas.ComingSoonArenaDisplay;
    // May be null. The page is still shown then, without an aim, and the Play button refuses it.
    _selectedArena = Assets::Load<ArenaData>(_selectedArenaEntry.ArenaDataPath);
    // Written on each change, so paging back from the last page clears it again.
    // HandleArenaPlayButtonPress relies on it.
    progression.SetReachedEOC(!isAvailable);
    progression.SetCurrentlySelectedArena(index);
    if (_selectedArena) SelectArena(*_selectedArena, Services.GameTransitionData);
    Services.GameTransitionData.ArenaProgressionIndex = index;

    const ArenaDisplayValues values{.DisplayName = _selectedArenaEntry.DisplayName,
                                    .BannerSprite = Assets::Load<Sprite>(_selectedArenaEntry.MenuBannerPath),
                                    .BadgeSprite = Assets::Load<Sprite>(_selectedArenaEntry.MenuBadgePath),
                                    .WinTimeSeconds = _selectedArena ? _selectedArena->WinTimeSeconds : 0,
                                    .IsNew = isAvailable && progression.IsNewArena(index),
                                    .HasNextArena = isAvailable && index < progression.GetMaxUnlockedArena(),
                                    .IsFirstArena = index == 0,
                                    .IsAvailableArena = isAvailable};
    Screen<FMMainMenu>().TransitionArenaDisplay(animationState, values);
    // Entries can differ in price and currency, so the button is refreshed along with the banner.
    ShowEntryCost();
}

void FSMainMenu::ShowEntryCost() {
    const EntryCost cost = GetCurrencyTypeAndQuantityForArenaEntry();
    Screen<FMMainMenu>().ShowEntryCost(cost, Account().Inventory.GetQuantity(cost.Currency));
}

FSMainMenu::ProcessResult FSMainMenu::SwitchArena(int arenaIndex, std::string_view animationState) {
    SetupArenaIndex(arenaIndex, animationState);
    // Takes the length of the same state that was just started, so input returns when the slide
    // ends. A state without a duration gives 0, which runs out at the next update.
    _arenaTransitionTimerSeconds = Screen<FMMainMenu>().GetArenaTransitionDuration(animationState);
    return ProcessResult::OK_ActionedExclusive;
}

// Checks come first, payment next and the start last, so nothing is taken for an arena that cannot
// open.
void FSMainMenu::HandleArenaPlayButtonPress() {
    // The button may outlast the slide to "coming soon" by a frame.
    if (Account().ArenaAccountProgression.ReachedEOC()) return;

    const EntryCost cost = GetCurrencyTypeAndQuantityForArenaEntry();
    // A cost of 0 is valid and means free entry; only a negative one counts as broken. The log
    // names the cause, while the player gets the same banner for both.
    if (!_selectedArena || cost.Quantity < 0) {
        LogUtils::ErrorLog(_selectedArena ? Format("{0} has a negative entry cost", _selectedArenaEntry.DisplayName)
                                          : Format("No arena found at \"{0}\"", _selectedArenaEntry.ArenaDataPath));
        return RefuseToPlay(k_brokenArena);
    }
    // Missing energy can be refilled in the popup, so that is opened; for other currencies a
    // banner has to do.
    if (!TryConsumeCurrencyForArenaEntry(cost))
        return cost.Currency == CurrencyType::Energy ? ShowEnergyPopup() : RefuseToPlay(k_tooDear);

    // From here on input is blocked, and the scene loads when this runs out. The run itself is
    // prepared right away, below.
    _arenaWaitTimerSeconds = k_arenaWaitTimerSeconds;
    MainSceneCameraController.TriggerEnterArena();
    StartSelectedRun(cost, {.Account = Account(),
                            .Arenas = Services.ArenaProgressionData,
                            .Squad = Services.SquadUpgradeService,
                            .Analytics = Services.AnalyticsService,
                            .TransitionData = Services.GameTransitionData});
}

void FSMainMenu::RefuseToPlay(std::string_view reason) {
    Services.BannerResponseHandler->ShowBanner(reason, Screen<FMMainMenu>().RefusalRoot());
}

// Returns either the energy service's default price or the entry's own currency and amount. Both
// the label and the payment use it, so they agree on the price.
EntryCost FSMainMenu::GetCurrencyTypeAndQuantityForArenaEntry() const {
    if (_selectedArenaEntry.UseGlobalEntryCost)
        return {CurrencyType::Energy, Services.EnergyService.DefaultArenaEntryCost()};
    return {_selectedArenaEntry.EntryCurrencyType, _selectedArenaEntry.EntryCurrencyCost};
}

// Takes the price and does not just test it, so call it once per run. A negative amount has to be
// ruled out beforehand.
bool FSMainMenu::TryConsumeCurrencyForArenaEntry(const EntryCost& cost) {
    if (cost.Quantity == 0) return true;  // the energy service refuses to take nothing
    if (cost.Currency == CurrencyType::Energy) return Services.EnergyService.TryConsumeEnergy(cost.Quantity);
    return Account().Inventory.TrySpendQuantity(cost.Currency, cost.Quantity, {CurrencyChangeReason::Spend});
}

// Swaps rather than pushes, so the menu does not stay on the stack beneath the run. The transition
// data were filled when the arena was chosen and the run started.
void FSMainMenu::LoadGameScene() {
    _stack->Swap(std::make_shared<FSTransitionScreen>(GameSceneName, Services.GameTransitionData));
}

}  // namespace Veskar::Mirel::Game
