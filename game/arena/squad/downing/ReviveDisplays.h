#pragma once

// What shows where a downed trooper lies, and how long he has.

#include "game/common/indicators/IIndicatorService.h"
#include "game/common/indicators/IndicatorDisplay.h"

namespace Orvane {
class RingRenderer;
}

namespace Veskar::Mirel::Game::Squads::Components {

/// On the root of the zone in which the hero picks him up. The template has a radius of 1.
class ReviveArea final : public Component, public IIndicatorTarget {
public:
    static constexpr const char* TemplatePath = "Prefabs/Squads/ReviveArea_Zone";

    /// The share of the ring that is filled.
    void SetProgress(float progress);

    bool IsFree() const override { return !GetObject().IsActive(); }
    Indicator::IndicatorType GetIndicatorType() const override { return Indicator::IndicatorType::Downed; }
    Sprite* GetIcon() override { return _indicatorIcon; }
    Transform& GetTransform() const override { return Component::GetTransform(); }

private:
    Ref<RingRenderer> _radialInidicator;
    Sprite* _indicatorIcon = nullptr;

    ORVANE_MEMBERS(ReviveArea, (), _radialInidicator, _indicatorIcon)
};

}  // namespace Veskar::Mirel::Game::Squads::Components

namespace Veskar::Mirel::Game::Squads {

/// While he is in view only the seconds show, so that nothing covers him.
class DownedIndicator final : public Indicator::IndicatorDisplay {
public:
    /// Shows the seconds that are left, rounded.
    void Set(float seconds);
    void DoUpdate() override;

private:
    Ref<Label> _timerText;
    std::vector<Ref<SceneObject>> _shownOffScreen;
    int _shownSeconds = -1;

    ORVANE_MEMBERS(DownedIndicator, (Indicator::IndicatorDisplay), _timerText, _shownOffScreen)
};

}  // namespace Veskar::Mirel::Game::Squads
