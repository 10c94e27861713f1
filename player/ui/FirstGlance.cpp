/*
 * Counts how long a screen has been at rest, and sets the count back when a press begins.
 */
#include "player/ui/FirstGlance.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/input/Input.h"

namespace Veskar::Framework::Flow {
namespace {

bool HasPressBegun() {
    const auto hasBegun = [](const Touch& touch) { return touch.Phase == TouchPhase::Began; };
    return Input::GetMouse().WentDown || std::ranges::any_of(Input::Touches(), hasBegun);
}

}  // namespace

void FirstGlance::Advance(bool isAtRest) {
    if (!isAtRest) return Restart();
    // With 0.4 and 0.25, a press at 0.3 sets the count back to 0.15, while one at 0.1 leaves it
    // there.
    _taken = HasPressBegun() ? std::min(_taken, _seconds - _secondsFromPress) : _taken + Clock::UnscaledFrameTime();
}

}  // namespace Veskar::Framework::Flow
