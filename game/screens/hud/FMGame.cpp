#include "game/screens/hud/FMGame.h"

#include "engine/base/Format.h"
#include "engine/ui/Label.h"
#include "game/common/utils/TextFormats.h"
#include "player/localisation/Translate.h"

namespace Veskar::Mirel::Game {

std::shared_ptr<Framework::Flow::IFlowView> FMGame::GetFlowView() {
    return GetOrMakeView<FVGame>(*this);
}

FVGame::FVGame(FMGame& fmGame) : FVMonoBase(fmGame), _fmGame(&fmGame) {
    _remainActiveInBackground = true;
    fmGame.ObjectiveUI->SetParentView(this);
}

void FVGame::SetCoinCurrencyDisplay(ArenaRewardsService& rewards) {
    _fmGame->CurrencyRewardArenaDisplay->Initialise(rewards);
}

void FVGame::SetWinTime(float seconds) {
    _winTime = seconds;
    _fmGame->Timer->SetGoal(seconds);
}

void FVGame::SetSquadDisplay(int current, int max) {
    const std::pair squad(current, max);
    if (std::exchange(_shownSquad, squad) != squad) _fmGame->SquadCounter->SetText(Format("{0}/{1}", current, max));
}

void FVGame::StateEntry_Presenting() {
    FVMonoBase::StateEntry_Presenting();
    if (_winTime <= 0 || !_fmGame->GoalToast) return;

    const ToastData& goal = *_fmGame->GoalToast;
    const std::string time = Mirel::Utils::TimeExtensions::ToLongTimeString(_winTime);
    _fmGame->ToastDisplay->Initialise(goal, Format(Translate(goal.ToastText), time));
}

void FVGame::StateEntry_Backgrounding() {
    FVMonoBase::StateEntry_Backgrounding();
    if (_fmGame) _fmGame->Toasts->GoToState("Exit");
}

void FVGame::StateEntry_Foregrounding() {
    FVMonoBase::StateEntry_Foregrounding();
    if (_fmGame) _fmGame->Toasts->GoToState("Enter");
}

void FVGame::TriggerToast(const SequenceToastData& toast) {
    if (SequenceToastDisplay* display = DisplayFor(toast.FormatType)) display->Initialise(toast);
    WarnIfAsked(toast);
}

void FVGame::TriggerToast(const ObjectiveToastData& toast) {
    _fmGame->CommanderWithAdvantageToastDisplay->Initialise(toast);
    WarnIfAsked(toast);
}

SceneObject* FVGame::GetToastParent() const {
    return _fmGame->ToastDisplay->GetObject().Parent();
}

void FVGame::RefreshArenaUI() {
    const ObjectiveProgressView& panel = *_fmGame->ObjectiveUI;
    const bool isShown = panel.HasPlayedAnyObjective() && !panel.HasCompletedObjective();
    _fmGame->GameUI->SetActive(!isShown);
    _fmGame->ObjectiveUI->GetObject().SetActive(isShown);
}

SequenceToastDisplay* FVGame::DisplayFor(ToastFormatType format) const {
    switch (format) {
        case ToastFormatType::ObjectiveToast: return _fmGame->ObjectiveToastDisplay.Get();
        case ToastFormatType::CommanderToast: return _fmGame->CommanderToastDisplay.Get();
        case ToastFormatType::TrooperToast:
            return _fmGame->ObjectiveUI->IsInPlay() ? nullptr : _fmGame->TrooperToastDisplay.Get();
        default: return _fmGame->ToastDisplay.Get();
    }
}

void FVGame::WarnIfAsked(const ToastData& toast) {
    if (toast.ShowFullScreenWarning)
        _fmGame->FullScreenWarning->Initialise(toast.FullScreenWarningColour, toast.Duration);
}

}  // namespace Veskar::Mirel::Game
