/*
 * Plays the opening of a chest. Setup fills the animated displays, the result displays and the
 * rows from one lottery, picks the result clip and resets the timers, so it has to run before the
 * updates. Each interactive update then counts down to the next row, and after the last row to the
 * result. Skipping goes through the same ShowResult, and once the result is visible the updates do
 * nothing more.
 */
#include "game/screens/choices/FMSkillLotteryPopup.h"

#include <algorithm>

#include "engine/animation/ClipPlayer.h"
#include "engine/base/Casts.h"
#include "engine/base/Clock.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "framework/logging/LogUtils.h"
#include "game/arena/skills/SkillData.h"
#include "player/localisation/Translate.h"

namespace Veskar::Mirel::Game {
namespace {

// The number of prizes completes the name: three prizes look for SkillLottery_AnimationEntries_3.
constexpr const char* k_resultAnimPrefix = "SkillLottery_AnimationEntries_";

}  // namespace

std::shared_ptr<Framework::Flow::IFlowView> FMSkillLotteryPopup::GetFlowView() {
    return GetOrMakeView<FVSkillLotteryPopup>(*this);
}

void FVSkillLotteryPopup::Setup(const SkillLottery& lottery) {
    const SkillEntries& prizes = lottery.UpgradedSkills;
    _popup->Title->SetText(Translate(lottery.Title));
    _popup->Currency->SetText(std::to_string(lottery.Gold));

    FillDisplays(_popup->SkillAnimDisplays, prizes);
    // A row is shown only if its display is. This reads the display's own flag, which FillDisplays
    // has just set, so a row hidden by an earlier lottery comes back.
    for (const Ref<SkillPauseDisplay>& display : _popup->SkillAnimDisplays)
        display->GetObject().Parent()->SetActive(display->GetObject().IsActiveSelf());
    FillDisplays(_popup->SkillResultDisplays, prizes);
    FillRows(lottery);
    ChooseResultAnimation(prizes.size());
    // Comes after the filling, so that the heights are measured with this lottery's content.
    FitStage();

    _animIndex = 0;
    _totalRowAnimations = prizes.size();
    _animTimer = _popup->RowInitialAnimDelay;
    _resultAnimTimer = _popup->RowAnimDuration;
    // Hides the rows as well; the first StartNextRow brings them back after the initial delay.
    ShowResult(false);
}

void FVSkillLotteryPopup::StateUpdate_Interactive() {
    FVBaseUI::StateUpdate_Interactive();
    if (_popup->ResultDisplaysRoot->GetObject().IsActiveSelf()) return;

    // With delays of 0.5 and 1, a duration of 2 and three prizes, the rows start at about 0.5, 1.5
    // and 2.5 seconds and the result comes at about 4.5. Without prizes this holds at once, and
    // only the duration is waited for.
    if (_animIndex == _totalRowAnimations) {
        _resultAnimTimer -= Clock::UnscaledFrameTime();
        if (_resultAnimTimer <= 0) ShowResult(true);
    } else if (_animTimer >= 0) {
        _animTimer -= Clock::UnscaledFrameTime();
    } else {
        StartNextRow();
    }
}

void FVSkillLotteryPopup::FillDisplays(const std::vector<Ref<SkillPauseDisplay>>& displays,
                                       const SkillEntries& prizes) const {
    for (std::size_t i = 0; i < displays.size(); ++i) {
        if (i < prizes.size())
            displays[i]->SetFilled(*prizes[i].Data, *prizes[i].State, BackgroundFor(*prizes[i].Data));
        // Displays beyond the prizes are switched off; prizes beyond the displays are not shown.
        displays[i]->GetObject().SetActive(i < prizes.size());
    }
}

Sprite* FVSkillLotteryPopup::BackgroundFor(const SkillData& skill) const {
    if (As<PassiveSkillData>(&skill)) return _popup->SkillPassiveBackground;
    if (As<EvolutionSkillData>(&skill)) return _popup->SkillUltimateBackground;
    // Skills of any kind not tested here get the active background.
    return As<LootSkillData>(&skill) ? _popup->SkillLootBackground : _popup->SkillActiveBackground;
}

void FVSkillLotteryPopup::FillRows(const SkillLottery& lottery) const {
    std::vector<Sprite*> icons;
    for (const SkillEntry& skill : lottery.PossibleSkills) icons.push_back(skill.Data->SkillIcon);

    const auto& rows = _popup->SkillLotteryRowDisplays;
    for (std::size_t i = 0; i < std::min(rows.size(), lottery.UpgradedSkills.size()); ++i)
        rows[i]->Initialise(icons, lottery.UpgradedSkills[i].Data->SkillIcon);
}

void FVSkillLotteryPopup::ChooseResultAnimation(std::size_t prizes) const {
    AnimationClip* clip = _popup->ResultAnimator->FindClip(k_resultAnimPrefix + std::to_string(prizes));
    // If the clip is missing, the animator keeps the default clip it had and the error is logged.
    if (clip) return _popup->ResultAnimator->SetDefaultClip(clip);
    Framework::Logging::LogUtils::ErrorLog(
        Format("[Skill Lottery] Missing animation clip with name: {0}{1}. Ensure the clips are named correctly.",
               k_resultAnimPrefix, prizes));
}

// The chest has the room that is left, and must not change its size as the two come and go.
void FVSkillLotteryPopup::FitStage() const {
    // Both roots are measured at the stage's width and the taller one decides: 300 and 420 make
    // the stage 420 high.
    const float width = _popup->Stage->Size().x;
    _popup->Stage->SetHeight(
        std::max(_popup->SkillAnimRoot->WantedHeight(width), _popup->ResultDisplaysRoot->WantedHeight(width)));
}

void FVSkillLotteryPopup::StartNextRow() {
    const auto& rows = _popup->SkillLotteryRowDisplays;
    _popup->SkillAnimRoot->GetObject().SetActive(true);
    // The index stops at the last row but the count goes on: five prizes on three rows play rows
    // 0, 1, 2, 2, 2, and _animIndex still reaches the total that leads to the result.
    rows[std::min(_animIndex++, rows.size() - 1)]->Play();
    _animTimer = _popup->RowAnimDelay;
}

void FVSkillLotteryPopup::ShowResult(bool isShown) {
    _popup->SkillAnimRoot->GetObject().SetActive(false);
    _popup->SkipLotteryButton->SetActive(!isShown);
    _popup->ResultDisplaysRoot->GetObject().SetActive(isShown);
    _popup->ContinueButton->SetActive(isShown);
    AwaitFirstGlance();
}

}  // namespace Veskar::Mirel::Game
