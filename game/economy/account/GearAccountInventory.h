#pragma once

#include "game/economy/account/AccountView.h"
#include "game/economy/account/GearPieceState.h"

namespace Veskar::Mirel::Game {

class GearAccountInventory : public AccountView {
public:
    using AccountView::AccountView;

    /// New objects at every call, none of them null. A list that cannot be read is logged, and counts as empty.
    GearPieceStates LoadAccountGear() const;
    /// Replaces the whole list.
    void ModifyAccountGear(const GearPieceStates& gear);
};

}  // namespace Veskar::Mirel::Game
