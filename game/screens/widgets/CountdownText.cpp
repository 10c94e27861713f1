#include "game/screens/widgets/CountdownText.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "player/localisation/Translate.h"

namespace Veskar::Mirel::Game {

std::string CountdownText(TimeSpan left) {
    left = std::max(left, TimeSpan::Zero());
    const auto hours = static_cast<int>(left.TotalHours());
    return hours > 0 ? Format(Translate("{0}h {1:00}m"), hours, left.Minutes())
                     : Format(Translate("{0}m {1:00}s"), left.Minutes(), left.Seconds());
}

}  // namespace Veskar::Mirel::Game
