#pragma once

#include <memory>
#include <string>
#include <vector>

namespace Veskar::Mirel::Game {

struct SkillData;

/// How far a skill has come in this run.
struct SkillState {
    std::string Id;     // that of its data
    bool IsNew = true;  // until an offer that showed it has been followed by another
    int StarLevel = 0;  // 0 is not taken
};

/// Copies share the state, so an offer sees what becomes of its skills.
struct SkillEntry {
    const SkillData* Data = nullptr;
    std::shared_ptr<SkillState> State;
};

using SkillEntries = std::vector<SkillEntry>;

}  // namespace Veskar::Mirel::Game
