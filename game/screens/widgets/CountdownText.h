#pragma once

#include <string>

#include "engine/base/DateTime.h"

namespace Veskar::Mirel::Game {

/// "5h 07m", and below an hour "7m 05s", in the player's language. What is over shows as no time.
std::string CountdownText(TimeSpan left);

}  // namespace Veskar::Mirel::Game
