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
    _taken = isAtRest && !HasPressBegun() ? _taken + Clock::UnscaledFrameTime() : 0;
}

}  // namespace Veskar::Framework::Flow
