/*
 * Turns two authored lists, one for the menu and one for the game, into priorities by position,
 * after loading has cleared them of repeats.
 */
#include "game/progress/unlocks/PriorityPopupOrderData.h"

#include "game/progress/unlocks/ReplaceRepeats.h"

namespace Veskar::Mirel::Game::UI::Data {
namespace {

int PlaceIn(const std::vector<PriorityPopupType>& order, PriorityPopupType type) {
    const auto found = std::ranges::find(order, type);
    // In a list of LevelUp and RateUs, RateUs gives 1 and XpTutorial gives -1. As -1 is below the
    // first place, a caller has to test for it before comparing priorities.
    return found == order.end() ? -1 : static_cast<int>(found - order.begin());
}

}  // namespace

int PriorityPopupOrderData::GetMenuPopupPriority(PriorityPopupType type) const {
    return PlaceIn(MenuPopupsPriorityOrder, type);
}

int PriorityPopupOrderData::GetGamePopupPriority(PriorityPopupType type) const {
    return PlaceIn(GamePopupsPriorityOrder, type);
}

void PriorityPopupOrderData::OnLoaded() {
    ReplaceRepeats(*this, MenuPopupsPriorityOrder);
    ReplaceRepeats(*this, GamePopupsPriorityOrder);
}

}  // namespace Veskar::Mirel::Game::UI::Data
