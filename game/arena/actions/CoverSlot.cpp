/*
 * Enters a cover slot into a shared registry asset when it wakes, if that asset loads.
 */
#include "game/arena/actions/CoverSlot.h"

#include "engine/assets/Assets.h"

namespace Veskar::Mirel::Game::Squads {

void CoverSlot::OnWake() {
    if (auto* slots = Assets::Load<CoverSlotsContainerData>(CoverSlotsContainerData::ResourcePath)) slots->Add(this);
}

}  // namespace Veskar::Mirel::Game::Squads
