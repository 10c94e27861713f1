#pragma once

// A level-up: up to three skills to choose from, and re-rolls for money. The offer is drawn when the popup opens, not
// when it is queued; if nothing is left to offer by then, it closes by itself.

#include <cstdint>

#include "game/arena/skills/SkillEntry.h"
#include "game/screens/choices/FSPausingPopup.h"

namespace Veskar::Mirel::Game {

class FVSkillUpgradePopup;
class SkillSystem;

class FSSkillUpgradePopup final : public FSPausingPopup {
public:
    FSSkillUpgradePopup(SkillSystem& skillSystem, std::uint32_t playerLevel,
                        Services::TimeScaleService& timeScaleService);

    bool HasValidSkills() const;
    bool HasLootSkills() const;

private:
    void Open() override;
    void Answer(const std::string& input) override;
    void StateUpdate_Active() override;

    void RefreshSkillSelection();
    void ShowOffer(SkillEntries offer);
    FVSkillUpgradePopup& View() const;

    SkillSystem& _skillSystem;
    std::uint32_t _playerLevel;
    SkillEntries _skillsSelection;
};

}  // namespace Veskar::Mirel::Game
