#pragma once

// The one place that pauses the game. While any reason is active the time scale is 0 and the joystick is off.
//
// Whoever needs the game to stand still keeps a `PauseHold` as a member, so that the pause ends with him, whatever
// becomes of him: `_pause = timeScale.Hold(PauseReason::UI);`

#include <map>
#include <memory>

#include "engine/base/Event.h"
#include "engine/reflect/Members.h"
#include "framework/service/IService.h"

namespace Veskar::Core::Template::Joystick {
class InputHandler;
}

namespace Veskar::Mirel::Game::Services {

enum class PauseReason {
    UI,  ///< A screen or popup covers the game.
    Debug,
    SceneTransition,
};
ORVANE_ENUM(PauseReason, UI, Debug, SceneTransition)

/// The pause lasts until everybody who holds one for its reason has let go.
using PauseHold = std::shared_ptr<const void>;

class TimeScaleService : public Framework::Service::IService, public Referable {
public:
    TimeScaleService();

    /// Raised by every addition and every removal, even one that changes nothing. By then `IsPaused` tells what is to
    /// be, and the time scale is still the old one.
    Event<PauseReason> OnPause;
    Event<PauseReason> OnResume;

    /// The time scale while nothing pauses. A change counts from the next addition or removal of a reason.
    float GameSpeed = 1;

    [[nodiscard]] PauseHold Hold(PauseReason reason);
    /// For authored events. Reasons are a set, not a count, and outlive scenes: one that nobody removes keeps the next
    /// scene paused too.
    void AddPauseReason(PauseReason reason);
    void RemovePauseReason(PauseReason reason);
    bool IsPaused() const { return _activePauseReasons != 0; }

    /// The joystick of the arena, for as long as it lives.
    void Bind(Core::Template::Joystick::InputHandler* inputHandler);

private:
    void UpdateTimeScale();

    unsigned _activePauseReasons = 0;  // a bit each
    std::map<PauseReason, std::weak_ptr<const void>> _holds;
    Ref<Core::Template::Joystick::InputHandler> _inputHandler;
};

}  // namespace Veskar::Mirel::Game::Services
