#include "game/common/timescale/PauseReasonChanger.h"

#include "framework/flow/mono/AppMono.h"

namespace Veskar::Mirel::Game::Services {

void PauseReasonChanger::AddPauseReason() {
    if (auto* timeScale = AppService<TimeScaleService>()) _pause = timeScale->Hold(_pauseReason);
}

void PauseReasonChanger::RemovePauseReason() {
    _pause.reset();
    if (auto* timeScale = AppService<TimeScaleService>()) timeScale->RemovePauseReason(_pauseReason);
}

}  // namespace Veskar::Mirel::Game::Services
