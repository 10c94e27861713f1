#pragma once

// Opens the engine's words to all of the game. Every engine header leads here.

namespace Orvane {

/// True in builds for developers and testers, false in those for players.
#ifdef ORVANE_DEVELOPMENT
inline constexpr bool IsDevelopmentBuild = true;
#else
inline constexpr bool IsDevelopmentBuild = false;
#endif

}  // namespace Orvane

namespace Veskar {
using namespace Orvane;
}
