#pragma once

#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"

namespace Veskar::Framework::Flow {

/// Stands beside the `FMBaseUI` of a screen that comes unasked, as over a running fight. No press counts there before
/// the screen has been at rest for as long as a glance takes, nor while one follows another in haste: so a thumb that
/// steers on, or taps on, neither buys nor chooses. Who was merely too early is heard at his next try.
class FirstGlance final : public Component {
public:
    void Restart() { _taken = 0; }
    /// Once a frame.
    void Advance(bool isAtRest);
    bool IsOver() const { return _taken >= _seconds; }

private:
    float _seconds = 0.4f;
    float _secondsFromPress = 0.25f;  // to the next that counts
    float _taken = 0;

    ORVANE_MEMBERS(FirstGlance, (), _seconds, _secondsFromPress)
};

}  // namespace Veskar::Framework::Flow
