#pragma once

// The arena's screen, "Prefabs/UI/Hud". Bars and counters follow the variables that they show; the game's state only
// hands over toasts and the squad's size, and tells when the objective panel and the timer change places. Its pause
// button sends "PauseArena".

#include "framework/flow/views/FVAnimated.h"
#include "framework/flow/views/SceneObjectViews.h"
#include "game/arena/objectives/ObjectiveProgressView.h"
#include "game/common/toasts/ToastDisplays.h"
#include "game/screens/hud/HudDisplays.h"
#include "game/screens/widgets/CurrencyDisplays.h"

namespace Veskar::Mirel::Game {

class FMGame final : public Framework::Flow::FlowViewMono {
public:
    std::shared_ptr<Framework::Flow::IFlowView> GetFlowView() override;

    ToastData* GoalToast = nullptr;  ///< {0} in its text is the time to last
    Ref<SequenceToastDisplay> ToastDisplay;
    Ref<SequenceToastDisplay> ObjectiveToastDisplay;
    Ref<SequenceToastDisplay> CommanderToastDisplay;
    Ref<SequenceToastDisplay> TrooperToastDisplay;
    Ref<Game::ObjectiveToastDisplay> CommanderWithAdvantageToastDisplay;
    Ref<Framework::Flow::AnimationStatePlayer> Toasts;  ///< of their column
    Ref<FullScreenWarningDisplay> FullScreenWarning;
    Ref<Game::CurrencyRewardArenaDisplay> CurrencyRewardArenaDisplay;
    Ref<XPDisplay> XpDisplay;
    Ref<TimerDisplay> Timer;
    Ref<Label> SquadCounter;
    Ref<SceneObject> GameUI;  ///< what makes way for the objective panel
    Ref<ObjectiveProgressView> ObjectiveUI;

    ORVANE_MEMBERS(FMGame, (FlowViewMono), GoalToast, ToastDisplay, ObjectiveToastDisplay, CommanderToastDisplay,
                   TrooperToastDisplay, CommanderWithAdvantageToastDisplay, Toasts, FullScreenWarning,
                   CurrencyRewardArenaDisplay, XpDisplay, Timer, SquadCounter, GameUI, ObjectiveUI)
};

/// Stays on screen under popups, but for its toasts, which would shine through their titles.
class FVGame final : public Framework::Flow::FVMonoBase {
public:
    explicit FVGame(FMGame& fmGame);

    void SetCoinCurrencyDisplay(ArenaRewardsService& rewards);
    /// The time that the player has to last; 0 for none. It stands beside the timer, and is announced when the screen
    /// is presented.
    void SetWinTime(float seconds);
    /// Cheap while nothing changes.
    void SetSquadDisplay(int current, int max);

    /// A trooper's toast is left out while the objective panel is up; its warning is not.
    void TriggerToast(const SequenceToastData& toast);
    void TriggerToast(const ObjectiveToastData& toast);
    /// The column in which all toasts stand.
    SceneObject* GetToastParent() const;

    /// The objective panel while an objective runs, else the timer and the counters.
    void RefreshArenaUI();

protected:
    void StateEntry_Presenting() override;
    void StateEntry_Backgrounding() override;
    void StateEntry_Foregrounding() override;

private:
    SequenceToastDisplay* DisplayFor(ToastFormatType format) const;
    void WarnIfAsked(const ToastData& toast);

    Ref<FMGame> _fmGame;
    float _winTime = 0;
    std::optional<std::pair<int, int>> _shownSquad;
};

}  // namespace Veskar::Mirel::Game
