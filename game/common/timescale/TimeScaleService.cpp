#include "game/common/timescale/TimeScaleService.h"

#include "engine/base/Clock.h"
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

void TimeScaleService::AddPauseReason(PauseReason reason) {
    _activePauseReasons |= BitOf(reason);
    OnPause.Raise(reason);
    UpdateTimeScale();
}

void TimeScaleService::RemovePauseReason(PauseReason reason) {
    _activePauseReasons &= ~BitOf(reason);
    OnResume.Raise(reason);
    UpdateTimeScale();
}

void TimeScaleService::Bind(Core::Template::Joystick::InputHandler* inputHandler) {
    _inputHandler = inputHandler;
}

void TimeScaleService::UpdateTimeScale() {
    Clock::SetTimeScale(IsPaused() ? 0 : GameSpeed);
    if (_inputHandler) _inputHandler->SetEnabled(!IsPaused());
}

}  // namespace Veskar::Mirel::Game::Services
