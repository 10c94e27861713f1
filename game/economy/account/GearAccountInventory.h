#pragma once

#include "game/economy/account/AccountView.h"
#include "game/economy/account/GearPieceState.h"

namespace Veskar::Mirel::Game {

class GearAccountInventory : public AccountView {
public:
    using AccountView::AccountView;

    /// New objects at every call, none of them null. What cannot be read is logged and left out, and stays stored.
    GearPieceStates LoadAccountGear() const;
    /// Replaces all that `LoadAccountGear` gives.
    void ModifyAccountGear(const GearPieceStates& gear);

private:
    // Analytics asks before every event, so each text is parsed once.
    mutable std::string _parsedText;
    mutable GearPieceStates _parsed;
};

}  // namespace Veskar::Mirel::Game
