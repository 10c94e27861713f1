#pragma once

// Which popup comes first when several wait to be shown.

#include <vector>

#include "engine/assets/Asset.h"

namespace Veskar::Mirel::Game::UI::Data {

enum class PriorityPopupType {
    RateUs,
    GearUnlock,
    MergeUnlock,
    ShopUnlock,
    GearTutorial,
    MergeTutorial,
    JoystickTutorial,
    XpTutorial,
    LevelUp,
    SkillLottery,
    SquadSelector,
    SquadBeacon,
    SquadMeta,
};
ORVANE_ENUM(PriorityPopupType, RateUs, GearUnlock, MergeUnlock, ShopUnlock, GearTutorial, MergeTutorial,
            JoystickTutorial, XpTutorial, LevelUp, SkillLottery, SquadSelector, SquadBeacon, SquadMeta)

struct PriorityPopupOrderData : Asset {
    static constexpr const char* ResourcePath = "Data/Unlocks/PriorityPopupOrderData";

    /// Its place in the list, 0 being shown first; -1 if it is not listed.
    int GetMenuPopupPriority(PriorityPopupType type) const;
    int GetGamePopupPriority(PriorityPopupType type) const;

    /// Leaves each type at most once in a list.
    void OnLoaded() override;

    std::vector<PriorityPopupType> MenuPopupsPriorityOrder;
    std::vector<PriorityPopupType> GamePopupsPriorityOrder;

    ORVANE_MEMBERS(PriorityPopupOrderData, (Asset), MenuPopupsPriorityOrder, GamePopupsPriorityOrder)
};

}  // namespace Veskar::Mirel::Game::UI::Data

namespace Veskar::Mirel::Game {
using UI::Data::PriorityPopupOrderData;
using UI::Data::PriorityPopupType;
}  // namespace Veskar::Mirel::Game
