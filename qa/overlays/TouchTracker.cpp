/*
 * Moves a mark with one touch and blends its colour towards the inactive one once that touch is
 * gone.
 */
#include "qa/overlays/TouchTracker.h"

#include "engine/base/Clock.h"
#include "engine/input/Input.h"

namespace Veskar::QATools::Components {

void TouchTracker::OnFrame() {
    const std::span<const Touch> touches = Input::Touches();
    // The cast turns a negative index into a huge one, so it counts as no touch.
    if (static_cast<std::size_t>(_touchID) < touches.size()) {
        const Vector2 finger = touches[_touchID].Position;
        _inputTracker->GetTransform().SetPosition({finger.x, finger.y, 0});
        _fadeTick = 0;
    } else if (_fadeTick < 1) {
        // With a fade time of 0.5 s, a frame of 0.1 s adds 0.2. A time of zero or less ends the
        // fade in one step and avoids the division.
        _fadeTick += _fadeTime > 0 ? Clock::UnscaledFrameTime() / _fadeTime : 1;
    }
    _inputTracker->SetColour(Lerp(_activecolour, _inactivecolour, _fadeTick));
}

}  // namespace Veskar::QATools::Components
