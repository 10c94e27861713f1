/*
 * Runs the fight frame by frame and decides when it stops. Events from the health variable, the
 * timeline and the pause service lead to a direct call or set a flag, and `StateUpdate_Active`
 * looks at the flags and the health again each frame, so that an event at a bad moment is not
 * lost. `IsInCharge` guards the steps that interrupt or end the fight. A win and a final fall meet
 * in `EndRun`, which closes the run, swaps in the outro and goes on in `ShowEndScreen`.
 */
#include "game/screens/run/FSGame.h"

#include <utility>

#include "engine/assets/Require.h"
#include "engine/base/Clock.h"
#include "engine/device/Lifecycle.h"
#include "engine/input/Input.h"
#include "framework/flow/views/ViewProviders.h"
#include "game/arena/skills/SkillSystem.h"
#include "game/arena/squad/SquadService.h"
#include "game/arena/timeline/GameplaySequencer.h"
#include "game/combat/hero/CharacterHealthController.h"
#include "game/combat/hero/Player.h"
#include "game/economy/account/ActiveAccountService.h"
#include "game/economy/account/ArenaAccountProgression.h"
#include "game/economy/gear/GearService.h"
#include "game/economy/playon/PlayOnService.h"
#include "game/progress/rating/RateAppGameService.h"
#include "game/progress/telemetry/ArenaTelemetry.h"
#include "game/progress/unlocks/UnlockFeatureService.h"
#include "game/screens/hud/FMGame.h"
#include "game/screens/run/ArenaOutro.h"
#include "game/screens/run/EndScreens.h"
#include "game/screens/run/PlayOnPopup.h"
#include "player/joystick/InputHandler.h"

namespace Veskar::Mirel::Game {
namespace {

namespace Analytics = Veskar::Game::Services::Analytics;
using Framework::Flow::FlowStackFSMStateEnum;
using Variables::FloatVariable;
using Variables::UIntVariable;

constexpr const char* k_PauseArena = "PauseArena";
constexpr const char* k_GameUI = "GameUI";
constexpr const char* k_ObjectiveUI = "ObjectiveUI";
constexpr float k_healthGivenBack = 0.5f;  // of the maximum

std::vector<Analytics::HeldSkill> AsHeld(const SkillEntries& loadout) {
    std::vector<Analytics::HeldSkill> held;
    for (const SkillEntry& skill : loadout) held.push_back({skill.Data->Name, skill.State->StarLevel});
    return held;
}

}  // namespace

FSGame::FSGame(const GameSceneServices& services, InputHandler& inputHandler, Player& player,
               const PriorityPopupOrderData& priorityPopupOrderData)
    : _services(services),
      _player(player),
      _playerHealth(Assets::Require<FloatVariable>(Variables::PlayerHealthPath)),
      _inputHandler(inputHandler),
      _priorityPopupOrderData(priorityPopupOrderData),
      _playerXp(Assets::Require<FloatVariable>(Variables::PlayerXpPath)),
      _playerLevel(Assets::Require<UIntVariable>(Variables::PlayerLevelPath)),
      _arenaTimer(Assets::Require<FloatVariable>(Variables::ArenaTimerPath)),
      _trooperArrivals(*services.GameTransitionData.ArenaData) {
    _viewProvider = std::make_shared<Framework::Flow::FindMonoInSceneViewProvider<FMGame>>();
}

SceneObject* FSGame::GetToastParent() {
    auto* view = ViewAs<FVGame>();
    return view ? view->GetToastParent() : nullptr;
}

// The sequencer needs the skill system, so it is built here, once that has been found on the
// player. He must have his `CharacterSkillsController` by now.
void FSGame::StateEntry_Initializing() {
    FSBase::StateEntry_Initializing();
    _skillSystem = As<SkillSystem>(_player->GetComponent<CharacterSkillsController>()->SkillSystem());
    _gameScreenSequencer.emplace(Sequencing::GameSequencerSetting{.Skills = *_skillSystem,
                                                                  .Squad = _services.SquadService,
                                                                  .Rewards = _services.ArenaRewardsService,
                                                                  .TimeScale = _services.TimeScaleService,
                                                                  .Input = *_inputHandler,
                                                                  .PlayerLevel = _playerLevel,
                                                                  .Order = _priorityPopupOrderData,
                                                                  .Unlocks = _services.UnlockFeatureService,
                                                                  .Tutorials = _services.TutorialService});
    Reset();
}

void FSGame::Reset() {
    // These variables are assets found by path, not members of this state, so what an earlier run
    // left in them has to be cleared.
    _arenaTimer.Set(0);
    _playerLevel.Set(0);
    _playerXp.Set(0);
    _services.PlayOnService.Reset(/*requestSave=*/false);
}

void FSGame::OnViewProvided() {
    ViewAs<FVGame>()->SetCoinCurrencyDisplay(_services.ArenaRewardsService);
    ViewAs<FVGame>()->SetWinTime(_services.GameTransitionData.ArenaData->WinTimeSeconds);
    FSBase::OnViewProvided();
}

void FSGame::StateEntry_Attaching() {
    FSBase::StateEntry_Attaching();
    _gameScreenSequencer->Schedule(*_stack);
    _gameScreenSequencer->Subscribe();
    _services.ApplicationPauseService.OnAppPaused.Subscribe(this, &FSGame::TriggerPause);
    GameplaySequencer::OnArenaOutro().Subscribe(this, &FSGame::TriggerArenaOutro);
    // Also under a popup, whose choice may bring a trooper. The toast then waits with the game.
    _services.ToastTrigger.OnSequenceToastTriggered.Subscribe(this, &FSGame::TriggerSequenceToast);
    _services.ToastTrigger.OnObjectiveToastTriggered.Subscribe(this, &FSGame::TriggerObjectiveToast);
}

// Undoes the subscriptions made in `StateEntry_Attaching`. An event added there needs its
// counterpart here, or it would go on calling a state that has left the stack.
void FSGame::StateExit_Detaching() {
    FSBase::StateExit_Detaching();
    _gameScreenSequencer->Unsubscribe();
    _services.ApplicationPauseService.OnAppPaused.UnsubscribeAll(this);
    GameplaySequencer::OnArenaOutro().UnsubscribeAll(this);
    _services.ToastTrigger.OnSequenceToastTriggered.UnsubscribeAll(this);
    _services.ToastTrigger.OnObjectiveToastTriggered.UnsubscribeAll(this);
}

void FSGame::StateEntry_Active() {
    FSBase::StateEntry_Active();
    _services.FPSMonitorService.StartMonitoring();
    _playerHealth.OnChanged.Subscribe(this, &FSGame::OnHealthChanged);

    ViewAs<FVGame>()->RefreshArenaUI();
    Input::RenewTouches();
    // Not at first, when a press from the entry ceremony simply goes on.
    if (std::exchange(_hasBeenActive, true)) _inputHandler->Resume();
    // `_mayBeAway` starts as true, so the first entry looks at the focus as well. If the player is
    // back by now, the flag is simply dropped; if not, the pause popup is left to the coming
    // updates.
    if (std::exchange(_mayBeAway, false) && !Lifecycle::HasFocus()) _isPauseDue = true;
}

void FSGame::StateExit_Deactivated() {
    FSBase::StateExit_Deactivated();
    _playerHealth.OnChanged.UnsubscribeAll(this);
}

void FSGame::StateUpdate_Active() {
    FSBase::StateUpdate_Active();
    // Each of these three may change the stack, and each asks `IsInCharge` before it does. With
    // the outro due and health at 0 in the same frame, the win is taken first. The check after
    // them keeps popups and troopers from following a change just made.
    WinIfDue();
    OnHealthChanged();
    PauseIfDue();
    if (!IsInCharge()) return;

    if (!_services.TimeScaleService.IsPaused()) {  // nothing interrupts a cutscene
        _services.UnlockFeatureService.CheckUpdate();
        _gameScreenSequencer->Process();
    }

    SquadService& squad = _services.SquadService;
    // Yields at most one trooper a frame, and null when none is due. This stands outside the pause
    // check above and goes by `Clock::FrameTime`.
    if (TrooperData* trooper = _trooperArrivals.Advance(Clock::FrameTime())) squad.SpawnTrooper(*trooper);
    ViewAs<FVGame>()->SetSquadDisplay(squad.GetCurrentSquadCount(), squad.GetMaxSquadSize());
}

// Being on top is not enough: while the stack is still moving, another push or swap must not
// start.
bool FSGame::IsInCharge() const {
    return _stack->State() == FlowStackFSMStateEnum::Ready && _stack->Top() == this;
}

FSGame::ProcessResult FSGame::ProcessMessage(const Framework::Flow::IFlowMessage& message) {
    const std::string text = message.AsString();
    if (text == k_PauseArena) {
        OpenPausePopup();
    } else if (text == k_GameUI || text == k_ObjectiveUI) {
        ViewAs<FVGame>()->RefreshArenaUI();
    } else {
        return FSBase::ProcessMessage(message);
    }
    return ProcessResult::OK_ActionedExclusive;
}

void FSGame::TriggerSequenceToast(const SequenceToastData& toast) {
    ViewAs<FVGame>()->TriggerToast(toast);
}

void FSGame::TriggerObjectiveToast(const ObjectiveToastData& toast) {
    ViewAs<FVGame>()->TriggerToast(toast);
}

void FSGame::TriggerPause() {
    // A popup that opens or stays waits for the player, unless an advert closes it. One that is closing does not wait,
    // nor does a cutscene.
    if (_stack->Top() != this || _stack->State() == FlowStackFSMStateEnum::Pushing) {
        _mayBeAway = true;
        return;
    }
    // The stack may still be moving, or a cutscene may be running. The flag then stays set, and
    // `StateUpdate_Active` tries again each frame until `OpenPausePopup` gets through.
    _isPauseDue = true;
    PauseIfDue();
}

void FSGame::PauseIfDue() {
    if (_isPauseDue && !_services.TimeScaleService.IsPaused()) OpenPausePopup();
}

void FSGame::OpenPausePopup() {
    // Returning here leaves `_isPauseDue` as it is, so a pause that was due is put off, not
    // dropped. A "PauseArena" message at such a moment has no effect.
    if (!IsInCharge()) return;

    // Cleared also when the player asked for the pause himself, or a second popup would open once
    // this one had closed.
    _isPauseDue = false;
    SetArenaAccountTelemetry();
    _stack->Push(
        std::make_shared<FSPausePopup>(*_skillSystem, _services, *_player, *_gameScreenSequencer, MayGiveUp()));
}

void FSGame::OnHealthChanged() {
    if (_playerHealth.Value <= 0 && IsInCharge()) OnHeroFell();
}

// While a play-on is possible, the hero is not yet declared dead: the popup comes first. Health
// still at 0 or below once this state is in charge again counts as another fall.
void FSGame::OnHeroFell() {
    SetArenaAccountTelemetry();
    if (_services.PlayOnService.CanPlayOn()) {
        _stack->Push(
            std::make_shared<UI::FSPlayOnPopup>(_services, *_player, _arenaTimer.Value, *_gameScreenSequencer));
    } else {
        _player->PlayerDied();
        EndRun(EndReason::PlayerLost);
    }
}

void FSGame::TriggerArenaOutro(bool) {
    // Stays set once raised. If the event comes under a popup, the win is taken in the first
    // active frame in which this state is in charge again.
    _isOutroDue = true;
    WinIfDue();
}

void FSGame::WinIfDue() {
    if (_isOutroDue && IsInCharge()) TriggerArenaCompletion();
}

void FSGame::TriggerArenaCompletion() {
    SetArenaAccountTelemetry();
    const int index = _services.GameTransitionData.ArenaProgressionIndex;
    _services.GameAccountService.ActiveAccount()->ArenaAccountProgression.CompleteArena(index);
    _services.RateAppGameService.ArenaWon(index);
    EndRun(EndReason::PlayerWon);
}

// Whoever puts the phone away during the outro has been paid.
void FSGame::EndRun(EndReason reason) {
    // Has to precede the swap, whose argument reads the outcome from `RunRecord`. The action holds
    // a bare `this` and runs when this state has already left the stack.
    CloseRun(_services, *_player, *_gameScreenSequencer, reason);
    _stack->Swap(
        std::make_shared<FSArenaOutro>([this, reason] { ShowEndScreen(reason); }, _services.RunRecord.Outcome()));
}

void FSGame::ShowEndScreen(EndReason reason) {
    if (reason == EndReason::PlayerWon)
        _stack->Push(std::make_shared<FSWinScreen>(_services));
    else
        _stack->Push(std::make_shared<FSLoseScreen>(_services, _arenaTimer.Value));
}

/// Whenever the run may be over. Monitoring starts again if it goes on.
void FSGame::SetArenaAccountTelemetry() {
    _services.FPSMonitorService.StopMonitoring();
    Analytics::ArenaTelemetry& run = _services.ArenaTelemetry;
    run.TotalArenaXP = ToInt(_playerXp.Value);
    run.ArenaTime = ToInt(_arenaTimer.Value);
    run.ActiveSkills = AsHeld(_skillSystem->GetActiveSkillLoadoutPanel());
    run.PassiveSkills = AsHeld(_skillSystem->GetPassiveSkillLoadoutPanel());
    run.CurrentCharacterLevel = static_cast<int>(_playerLevel.Value);
    // Real time since the start, so time spent in popups counts as well. `ArenaTime` above comes
    // from the arena's own timer.
    run.TimeTaken = ToInt(static_cast<float>((Clock::UtcNow() - run.StartTime).TotalSeconds()));
    // Passes the total so far, not the part since the last call, as this also runs at each pause.
    _services.GameAccountService.ActiveAccount()->ArenaAccountProgression.SetArenaPlaytime(
        run.ArenaTime, _services.GameTransitionData.ArenaProgressionIndex);
}

// Replaces the base version wholly: no telemetry, no play-on, no `EndRun`. The stack is not
// touched, so the fight simply goes on. With a maximum of 200, the hero is given 100.
void FSFtueGame::OnHeroFell() {
    _player->HealthController().IncrementHealthWithinBounds(_playerHealth.Max * k_healthGivenBack);
}

// Adds a piece for each kind the run has not yielded yet: of three kinds with one already found,
// two are added. This has to come before the base call, which closes the run.
void FSFtueGame::TriggerArenaCompletion() {
    ArenaRewardsService& rewards = _services.ArenaRewardsService;
    for (GearPieceData* kind : _services.GearService.GetGearGlobalData().FtueGearPieces->GearPieceData) {
        if (!rewards.HasGearReward(*kind))
            rewards.AddGearPieceReward(GearPiece::Create(*kind, GearQualityType::Grey, 1));
    }
    FSGame::TriggerArenaCompletion();
}

}  // namespace Veskar::Mirel::Game
