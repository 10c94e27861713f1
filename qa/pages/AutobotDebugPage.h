#pragma once

// Lets a tester hand the hero to the automatic player and change the speed of the game. The toggles take effect when
// the page closes, the speed when the game is next paused or resumed.

#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/Toggle.h"
#include "game/common/timescale/TimeScaleService.h"
#include "qa/debugmenu/DebugMenuPage.h"

namespace Veskar::Mirel::Game::Autobot {

class AutobotDebugPage final : public DebugMenuFramework::Implementation::DebugMenuPage {
public:
    void OnWake() override;
    void OnPageOpened() override;
    void OnPageClosed() override;

private:
    void OnSpeedChanged(float speed);
    void ShowSpeed();

    Ref<Toggle> _enabledToggle;
    Ref<Toggle> _randomSkillPickingToggle;
    Ref<Label> _timeScaleLabel;
    Ref<Slider> _timeSlider;
    Ref<Services::TimeScaleService> _timeScaleService;

    ORVANE_MEMBERS(AutobotDebugPage, (DebugMenuFramework::Implementation::DebugMenuPage), _enabledToggle,
                   _randomSkillPickingToggle, _timeScaleLabel, _timeSlider)
};

}  // namespace Veskar::Mirel::Game::Autobot
