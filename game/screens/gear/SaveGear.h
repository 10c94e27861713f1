#pragma once

#include "game/economy/account/ActiveAccountService.h"
#include "game/economy/gear/GearService.h"

namespace Veskar::Mirel::Game {

/// Writes the list of gear into the account, and then the account to the device. In the other order, a game that is
/// closed next would come back with the old list.
inline void SaveGear(GearService& gear, ActiveAccountService& accounts) {
    gear.SaveExistingGear();
    if (const auto& account = accounts.ActiveAccount()) account->RequestSave(true, false);
}

}  // namespace Veskar::Mirel::Game
