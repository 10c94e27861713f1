#pragma once

// The small displays of the HUD. Each listens to what it shows, and writes a text only when that reads differently:
// the arena's clock changes fifty times a second.

#include <optional>

#include "engine/scene/Component.h"
#include "game/common/variables/Variables.h"

namespace Orvane {
class Label;
class Picture;
}  // namespace Orvane

namespace Veskar::Mirel::Game {

class ExperienceFormulaData;

/// The way to the next level, and the level, counted from 1.
class XPDisplay final : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnExperienceDisplayChanged();

    Variables::FloatVariable* _experienceVariable = nullptr;  // the total
    ExperienceFormulaData* _formulaData = nullptr;
    Variables::UIntVariable* _playerLevel = nullptr;
    Ref<Picture> _experienceFillImage;
    Ref<Label> _levelText;
    std::optional<std::uint32_t> _shownLevel;

    ORVANE_MEMBERS(XPDisplay, (), _experienceVariable, _formulaData, _playerLevel, _experienceFillImage, _levelText)
};

class TimerDisplay final : public Component {
public:
    /// Shows the time to be reached beside the running one. 0 for none.
    void SetGoal(float seconds);

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnTimerChanged();

    Variables::FloatVariable* _timerVariable = nullptr;
    Ref<Label> _timerText;
    Ref<Label> _goalText;
    std::optional<int> _shownSeconds;

    ORVANE_MEMBERS(TimerDisplay, (), _timerVariable, _timerText, _goalText)
};

}  // namespace Veskar::Mirel::Game
