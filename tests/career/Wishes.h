#pragma once

// What a sensible player does with what he owns, as the buttons that he taps one after the other. He only reads the
// account.

#include <string>
#include <vector>

#include "game/economy/account/GameAccount.h"

namespace Veskar::Mirel::Game {

/// The names of buttons, as in a script. Each is shown only once those before it have been tapped; popups come beside.
using Taps = std::vector<std::string>;

/// Merges, wears the best, takes what is free, opens Pearl chests, and buys the cheapest level, in this order. Nothing
/// once he can do none of it.
Taps NextPurchase(GameAccount& account);

}  // namespace Veskar::Mirel::Game
