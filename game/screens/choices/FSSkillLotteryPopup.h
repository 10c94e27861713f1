#pragma once

// An opened chest: rows of skills spin and stop on the prizes. Those are the player's already; this only shows them.

#include "game/screens/choices/FSPausingPopup.h"
#include "game/screens/choices/SkillLottery.h"

namespace Veskar::Mirel::Game {

class FSSkillLotteryPopup final : public FSPausingPopup {
public:
    FSSkillLotteryPopup(SkillLottery lottery, Services::TimeScaleService& timeScaleService);

private:
    void Open() override;
    void Answer(const std::string& input) override;

    SkillLottery _lottery;
};

}  // namespace Veskar::Mirel::Game
