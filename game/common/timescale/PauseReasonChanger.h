#pragma once

#include "engine/scene/Component.h"
#include "game/common/timescale/TimeScaleService.h"

namespace Veskar::Mirel::Game::Services {

/// Lets authored events pause and resume the game. One that goes takes its pause along.
class PauseReasonChanger : public Component {
public:
    void AddPauseReason();
    void RemovePauseReason();

private:
    PauseReason _pauseReason = PauseReason::UI;
    PauseHold _pause;

    ORVANE_MEMBERS(PauseReasonChanger, (Component), _pauseReason)
};

}  // namespace Veskar::Mirel::Game::Services
