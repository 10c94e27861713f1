/*
 * Applies the automatic player's toggles on closing and passes slider moves to the time scale
 * service at once.
 */
#include "qa/pages/AutobotDebugPage.h"

#include "engine/base/Format.h"
#include "framework/flow/mono/AppMono.h"
#include "qa/autoplayer/AutobotService.h"

namespace Veskar::Mirel::Game::Autobot {

void AutobotDebugPage::OnWake() {
    _enabledToggle->SetOnSilently(false);
    _randomSkillPickingToggle->SetOnSilently(false);
    _timeSlider->OnValueChanged().Subscribe(this, &AutobotDebugPage::OnSpeedChanged);
}

void AutobotDebugPage::OnPageOpened() {
    // Looked up at each opening. While it is null, moving the slider has no effect.
    _timeScaleService = AppService<Services::TimeScaleService>();
    if (_timeScaleService) ShowSpeed();
    DebugMenuPage::OnPageOpened();
}

void AutobotDebugPage::OnPageClosed() {
    // Turning off only disables a service that already exists; it does not create one.
    if (_enabledToggle->IsOn())
        AutobotService::Launch(_randomSkillPickingToggle->IsOn());
    else if (auto* autobot = Core::Services::ServiceManager::Get<AutobotService>())
        autobot->Enabled = false;
    DebugMenuPage::OnPageClosed();
}

void AutobotDebugPage::OnSpeedChanged(float speed) {
    if (!_timeScaleService) return;
    _timeScaleService->GameSpeed = speed;
    ShowSpeed();
}

// Callers must have checked the service. The slider is set silently so that it does not call
// OnSpeedChanged again. A speed of 1.5 reads as 150%.
void AutobotDebugPage::ShowSpeed() {
    _timeSlider->SetValueSilently(_timeScaleService->GameSpeed);
    _timeScaleLabel->SetText(Format("Game Speed: {0:F0}%", _timeScaleService->GameSpeed * 100));
}

}  // namespace Veskar::Mirel::Game::Autobot
