#include "game/screens/run/FSGame.h"

#include <utility>

#include "engine/assets/Require.h"
#include "engine/base/Clock.h"
#include "engine/device/Lifecycle.h"
#include "framework/flow/views/ViewProviders.h"
#include "game/arena/timeline/GameplaySequencer.h"
#include "game/combat/hero/CharacterHealthController.h"
#include "game/combat/hero/Player.h"
#include "game/economy/account/ActiveAccountService.h"
#include "game/economy/gear/GearService.h"
#include "game/progress/telemetry/ArenaTelemetry.h"
#include "game/progress/telemetry/DamageTrackingController.h"
#include "game/progress/unlocks/UnlockFeatureService.h"
#include "game/screens/hud/FMGame.h"
#include "game/screens/run/FSRunOver.h"
#include "game/screens/run/PausePopup.h"
#include "player/joystick/InputHandler.h"

namespace Veskar::Mirel::Game {
namespace {

namespace Analytics = Veskar::Game::Services::Analytics;
using Variables::FloatVariable;
using Variables::UIntVariable;

constexpr const char* k_PauseArena = "PauseArena";
constexpr const char* k_GameUI = "GameUI";
constexpr const char* k_ObjectiveUI = "ObjectiveUI";
constexpr const char* k_wonToast = "Data/Toasts/RunWon";
constexpr const char* k_lostToast = "Data/Toasts/RunLost";
constexpr float k_healthGivenBack = 0.5f;  // of the maximum

}  // namespace

FSGame::FSGame(const GameSceneServices& services, InputHandler& inputHandler, Player& player)
    : _services(services),
      _player(player),
      _playerHealth(Assets::Require<FloatVariable>(Variables::PlayerHealthPath)),
      _inputHandler(inputHandler) {
    _viewProvider = std::make_shared<Framework::Flow::FindMonoInSceneViewProvider<FMGame>>();
}

SceneObject* FSGame::GetToastParent() {
    auto* view = ViewAs<FVGame>();
    return view ? view->GetToastParent() : nullptr;
}

void FSGame::StateEntry_Initializing() {
    FSBase::StateEntry_Initializing();
    Reset();
    _services.ApplicationPauseService.OnAppPaused.Subscribe(this, &FSGame::TriggerPause);
}

void FSGame::Reset() {
    Assets::Require<FloatVariable>(Variables::ArenaTimerPath).Set(0);
    Assets::Require<UIntVariable>(Variables::PlayerLevelPath).Set(0);
    Assets::Require<FloatVariable>(Variables::PlayerXpPath).Set(0);
}

void FSGame::OnViewProvided() {
    ViewAs<FVGame>()->SetCoinCurrencyDisplay(_services.ArenaRewardsService);
    ViewAs<FVGame>()->SetWinTime(_services.GameTransitionData.ArenaData->WinTimeSeconds);
    FSBase::OnViewProvided();
}

void FSGame::StateEntry_Active() {
    FSBase::StateEntry_Active();
    _services.FPSMonitorService.StartMonitoring();
    _playerHealth.OnChanged.Subscribe(this, &FSGame::OnHealthChanged);
    _services.ToastTrigger.OnSequenceToastTriggered.Subscribe(this, &FSGame::TriggerSequenceToast);
    _services.ToastTrigger.OnObjectiveToastTriggered.Subscribe(this, &FSGame::TriggerObjectiveToast);
    GameplaySequencer::OnArenaOutro().Subscribe(this, &FSGame::TriggerArenaOutro);

    ViewAs<FVGame>()->RefreshArenaUI();
    if (std::exchange(_hasBeenActive, true)) {
        // A press that a popup has interrupted is over. One that began during the entry ceremony goes on steering.
        _inputHandler->Reset();
    } else if (!Lifecycle::HasFocus()) {
        // The player turned away while the arena was loading, when nobody listened.
        TriggerPause();
    }
}

void FSGame::StateUpdate_Active() {
    FSBase::StateUpdate_Active();
    _services.UnlockFeatureService.CheckUpdate();
    PauseIfDue();
}

void FSGame::StateExit_Deactivated() {
    FSBase::StateExit_Deactivated();
    _playerHealth.OnChanged.Unsubscribe(this, &FSGame::OnHealthChanged);
    _services.ToastTrigger.OnSequenceToastTriggered.Unsubscribe(this, &FSGame::TriggerSequenceToast);
    _services.ToastTrigger.OnObjectiveToastTriggered.Unsubscribe(this, &FSGame::TriggerObjectiveToast);
    GameplaySequencer::OnArenaOutro().Unsubscribe(this, &FSGame::TriggerArenaOutro);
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

void FSGame::TriggerPause() {
    // A popup that stays waits for the player anyway; one that is closing does not, nor does a cutscene.
    const bool isPopupClosing = _stack && _stack->State() == Framework::Flow::FlowStackFSMStateEnum::Popping;
    if (CurrentState() != StateEnum::Active && !isPopupClosing) return;

    _isPauseDue = true;
    PauseIfDue();
}

void FSGame::PauseIfDue() {
    if (_isPauseDue && CurrentState() == StateEnum::Active && !_services.TimeScaleService.IsPaused()) OpenPausePopup();
}

void FSGame::OpenPausePopup() {
    _isPauseDue = false;
    RefreshTelemetry();
    _stack->Push(std::make_shared<FSPausePopup>(nullptr, _services, *_player, nullptr, CanReturnMenu::Yes));
}

void FSGame::TriggerSequenceToast(const SequenceToastData& toast) {
    ViewAs<FVGame>()->TriggerToast(toast);
}

void FSGame::TriggerObjectiveToast(const ObjectiveToastData& toast) {
    ViewAs<FVGame>()->TriggerToast(toast);
}

void FSGame::OnHealthChanged() {
    if (_playerHealth.Value > 0) return;
    _player->PlayerDied();
    EndRun(RunOutcome::Lost);
}

void FSGame::TriggerArenaOutro(bool) {
    TriggerArenaCompletion();
}

void FSGame::TriggerArenaCompletion() {
    EndRun(RunOutcome::Won);
}

void FSGame::EndRun(RunOutcome outcome) {
    const bool isWon = outcome == RunOutcome::Won;
    const auto reason = isWon ? Analytics::EndReason::PlayerWon : Analytics::EndReason::PlayerLost;
    const auto& toast = Assets::Require<SequenceToastData>(isWon ? k_wonToast : k_lostToast);
    ViewAs<FVGame>()->ShowObjectivePanel(false);
    TriggerSequenceToast(toast);

    RefreshTelemetry();
    _stack->Push(std::make_shared<FSRunOver>(_services, reason, toast.Duration));
    _services.RunRecord.End(outcome);
    if (auto* damage = _player->GetComponent<Analytics::DamageTrackingController>()) damage->LogRunData(reason);
}

/// Whenever the run may be over. Monitoring starts again if it goes on.
void FSGame::RefreshTelemetry() {
    _services.FPSMonitorService.StopMonitoring();
    Analytics::ArenaTelemetry& run = _services.ArenaTelemetry;
    run.TotalArenaXP = ToInt(Assets::Require<FloatVariable>(Variables::PlayerXpPath).Value);
    run.ArenaTime = ToInt(Assets::Require<FloatVariable>(Variables::ArenaTimerPath).Value);
    run.CurrentCharacterLevel = static_cast<int>(Assets::Require<UIntVariable>(Variables::PlayerLevelPath).Value);
    run.TimeTaken = ToInt(static_cast<float>((Clock::UtcNow() - run.StartTime).TotalSeconds()));
    _services.GameAccountService.ActiveAccount()->ArenaAccountProgression.SetArenaPlaytime(
        run.ArenaTime, _services.GameTransitionData.ArenaProgressionIndex);
}

void FSFtueGame::OnHealthChanged() {
    if (_playerHealth.Value > 0) return;
    _player->HealthController().IncrementHealthWithinBounds(_playerHealth.Max * k_healthGivenBack);
}

void FSFtueGame::TriggerArenaCompletion() {
    ArenaRewardsService& rewards = _services.ArenaRewardsService;
    for (GearPieceData* kind : _services.GearService.GetGearGlobalData().FtueGearPieces->GearPieceData) {
        if (!rewards.HasGearReward(*kind))
            rewards.AddGearPieceReward(GearPiece::Create(*kind, GearQualityType::Grey, 1));
    }
    FSGame::TriggerArenaCompletion();
}

}  // namespace Veskar::Mirel::Game
