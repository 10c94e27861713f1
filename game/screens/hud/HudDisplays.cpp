#include "game/screens/hud/HudDisplays.h"

#include <utility>

#include "engine/base/Format.h"
#include "engine/base/Maths.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/combat/hero/ExperienceFormulaData.h"
#include "game/common/utils/TextFormats.h"

namespace Veskar::Mirel::Game {

using Mirel::Utils::TimeExtensions;

void XPDisplay::OnEnabled() {
    _experienceVariable->OnChanged.Subscribe(this, &XPDisplay::OnExperienceDisplayChanged);
    _playerLevel->OnChanged.Subscribe(this, &XPDisplay::OnExperienceDisplayChanged);
    OnExperienceDisplayChanged();
}

void XPDisplay::OnDisabled() {
    _experienceVariable->OnChanged.UnsubscribeAll(this);
    _playerLevel->OnChanged.UnsubscribeAll(this);
}

void XPDisplay::OnExperienceDisplayChanged() {
    const std::uint32_t level = _playerLevel->Value;
    const float low = _formulaData->GetRequiredExperience(level);
    const float high = _formulaData->GetRequiredExperience(level + 1);
    _experienceFillImage->SetFill((_experienceVariable->Value - low) / (high - low));
    if (std::exchange(_shownLevel, level) != level) _levelText->SetText(Format("{0}", level + 1));
}

void TimerDisplay::SetGoal(float seconds) {
    _goalText->SetText(seconds > 0 ? "/ " + TimeExtensions::ToLongTimeString(seconds) : "");
}

void TimerDisplay::OnEnabled() {
    _timerVariable->OnChanged.Subscribe(this, &TimerDisplay::OnTimerChanged);
    OnTimerChanged();
}

void TimerDisplay::OnDisabled() {
    _timerVariable->OnChanged.UnsubscribeAll(this);
}

void TimerDisplay::OnTimerChanged() {
    const int seconds = ToInt(_timerVariable->Value);
    if (std::exchange(_shownSeconds, seconds) == seconds) return;
    _timerText->SetText(TimeExtensions::ToLongTimeString(static_cast<float>(seconds)));
}

}  // namespace Veskar::Mirel::Game
