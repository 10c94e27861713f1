#pragma once

// The widgets and the view of a chest. The rows start one after the other, and a while after the last the result takes
// their place. All times are unscaled seconds, and count while the view is interactive.

#include <vector>

#include "game/screens/choices/SkillDisplays.h"
#include "game/screens/choices/SkillLottery.h"
#include "game/screens/choices/SkillLotteryRowDisplay.h"
#include "player/ui/FMBaseUI.h"

namespace Orvane {
class Label;
class Rectangle;
}  // namespace Orvane

namespace Veskar::Mirel::Game {

class FMSkillLotteryPopup final : public Framework::Flow::FMBaseUI {
public:
    std::shared_ptr<Framework::Flow::IFlowView> GetFlowView() override;

    Ref<Label> Title;
    Ref<Label> Currency;
    Ref<Rectangle> Stage;  // holds the two roots, and is made as high as they need

    Ref<Rectangle> SkillAnimRoot;
    std::vector<Ref<SkillLotteryRowDisplay>> SkillLotteryRowDisplays;
    std::vector<Ref<SkillPauseDisplay>> SkillAnimDisplays;  // each is a child of its row
    float RowInitialAnimDelay = 0;
    float RowAnimDelay = 0;     // between the starts of two rows
    float RowAnimDuration = 0;  // from the start of the last row to the result
    Ref<SceneObject> SkipLotteryButton;

    Ref<Rectangle> ResultDisplaysRoot;
    std::vector<Ref<SkillPauseDisplay>> SkillResultDisplays;
    Ref<ClipPlayer> ResultAnimator;  // has a clip for each number of prizes, and plays on being shown
    Ref<SceneObject> ContinueButton;

    Sprite* SkillActiveBackground = nullptr;
    Sprite* SkillPassiveBackground = nullptr;
    Sprite* SkillUltimateBackground = nullptr;
    Sprite* SkillLootBackground = nullptr;

    ORVANE_MEMBERS(FMSkillLotteryPopup, (FMBaseUI), Title, Currency, Stage, SkillAnimRoot, SkillLotteryRowDisplays,
                   SkillAnimDisplays, RowInitialAnimDelay, RowAnimDelay, RowAnimDuration, SkipLotteryButton,
                   ResultDisplaysRoot, SkillResultDisplays, ResultAnimator, ContinueButton, SkillActiveBackground,
                   SkillPassiveBackground, SkillUltimateBackground, SkillLootBackground)
};

class FVSkillLotteryPopup final : public Framework::Flow::FVBaseUI {
public:
    explicit FVSkillLotteryPopup(FMSkillLotteryPopup& popup) : FVBaseUI(popup), _popup(&popup) {}

    void Setup(const SkillLottery& lottery);
    void SkipLottery() { ShowResult(true); }

private:
    void StateUpdate_Interactive() override;

    void FillDisplays(const std::vector<Ref<SkillPauseDisplay>>& displays, const SkillEntries& prizes) const;
    Sprite* BackgroundFor(const SkillData& skill) const;
    void FillRows(const SkillLottery& lottery) const;
    void ChooseResultAnimation(std::size_t prizes) const;
    void FitStage() const;
    void StartNextRow();
    void ShowResult(bool isShown);

    Ref<FMSkillLotteryPopup> _popup;
    std::size_t _animIndex = 0;  // rows started
    std::size_t _totalRowAnimations = 0;
    float _animTimer = 0;        // to the next row
    float _resultAnimTimer = 0;  // to the result
};

}  // namespace Veskar::Mirel::Game
