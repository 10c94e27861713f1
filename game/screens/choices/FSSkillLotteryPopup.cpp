/*
 * Hands a lottery that is already settled to the view on opening, then lets input cut the show
 * short or end it.
 */
#include "game/screens/choices/FSSkillLotteryPopup.h"

#include "framework/flow/views/ViewProviders.h"
#include "game/screens/choices/FMSkillLotteryPopup.h"

namespace Veskar::Mirel::Game {

FSSkillLotteryPopup::FSSkillLotteryPopup(SkillLottery lottery, Services::TimeScaleService& timeScaleService)
    : FSPausingPopup(timeScaleService), _lottery(std::move(lottery)) {
    _viewProvider = std::make_shared<Framework::Flow::FindMonoInSceneViewProvider<FMSkillLotteryPopup>>();
}

void FSSkillLotteryPopup::Open() {
    ViewAs<FVSkillLotteryPopup>()->Setup(_lottery);
}

void FSSkillLotteryPopup::Answer(const std::string& input) {
    if (input == "Continue") Close();
    // Skipping leaves the popup open, so "Continue" is still needed to close it. Other inputs do
    // nothing.
    if (input == "Skip") ViewAs<FVSkillLotteryPopup>()->SkipLottery();
}

}  // namespace Veskar::Mirel::Game
