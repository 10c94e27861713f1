#pragma once

#include "engine/ui/Picture.h"

namespace Veskar::QATools::Components {

/// Keeps a mark under one finger, and lets it fade when that lifts, also while the game is paused.
class TouchTracker final : public Component {
public:
    void OnFrame() override;

private:
    Ref<Picture> _inputTracker;
    Colour _activecolour = Colour::White();
    Colour _inactivecolour = Colour::Clear();
    float _fadeTime = 0.5f;  // seconds
    int _touchID = 0;        // a place in the list of touches
    float _fadeTick = 1;     // how far it has faded

    ORVANE_MEMBERS(TouchTracker, (), _inputTracker, _activecolour, _inactivecolour, _fadeTime, _touchID)
};

}  // namespace Veskar::QATools::Components
