#pragma once

#include <string>

#include "game/arena/skills/SkillEntry.h"

namespace Veskar::Mirel::Game {

/// What a chest has granted.
struct SkillLottery {
    std::string Title;            // in English
    SkillEntries PossibleSkills;  // what runs past in the rows
    SkillEntries UpgradedSkills;  // a record for each prize
    int Gold = 0;                 // as it was paid, with that of the purses among the prizes
};

}  // namespace Veskar::Mirel::Game
