#include "game/common/timescale/TimeScaleService.h"

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "player/joystick/InputHandler.h"

namespace Veskar::Mirel::Game::Services {
namespace {

unsigned BitOf(PauseReason reason) {
    return 1u << static_cast<unsigned>(reason);
}

}  // namespace

TimeScaleService::TimeScaleService() {
    UpdateTimeScale();
}

PauseHold TimeScaleService::Hold(PauseReason reason) {
    AddPauseReason(reason);
    std::weak_ptr<const void>& shared = _holds[reason];
    if (PauseHold held = shared.lock()) return held;

    const PauseHold hold(this, [self = Ref(this), reason](const void*) {
        if (self) self->RemovePauseReason(reason);
    });
    shared = hold;
    return hold;
}

void TimeScaleService::AddPauseReason(PauseReason reason) {
    _activePauseReasons |= BitOf(reason);
    Guarded([&] { OnPause.Raise(reason); });  // no listener has a say in the pause
    UpdateTimeScale();
}

void TimeScaleService::RemovePauseReason(PauseReason reason) {
    _activePauseReasons &= ~BitOf(reason);
    Guarded([&] { OnResume.Raise(reason); });
    UpdateTimeScale();
}

void TimeScaleService::Bind(Core::Template::Joystick::InputHandler* inputHandler) {
    _inputHandler = inputHandler;
}

void TimeScaleService::UpdateTimeScale() {
    Clock::SetTimeScale(IsPaused() ? 0 : GameSpeed);
    Guarded([this] {
        if (_inputHandler) _inputHandler->SetEnabled(!IsPaused());
    });
}

}  // namespace Veskar::Mirel::Game::Services
