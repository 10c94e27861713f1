#pragma once

// The energy counter of a menu screen: "7/30", and below it the time to the next step while energy comes back. What was
// bought is counted up as its icons arrive. It never shows more than is held.

#include <optional>

#include "engine/scene/Component.h"
#include "game/economy/account/CurrencyInventory.h"

namespace Orvane {
class Label;
}

namespace Veskar::Mirel::Game {
class CurrencyParticleTarget;
}

namespace Veskar::Mirel::Game::Energy {

class EnergyDisplayView;
struct IEnergyService;

/// Follows energy, clock and arriving icons for as long as it lives.
class EnergyDisplayPresenter final : public Referable {
public:
    EnergyDisplayPresenter(EnergyDisplayView& view, IEnergyService& energyService, CurrencyInventory& inventory,
                           CurrencyParticleTarget& particleTarget);

private:
    void UpdateTimer();
    void UpdateDisplayByAmount(std::int64_t delta);
    void ShowHolding();

    EnergyDisplayView& _view;
    IEnergyService& _energyService;
    std::int64_t _valueAsInteger = 0;
};

/// From `Initialise` until it is hidden.
class EnergyDisplayView final : public Component {
public:
    void Initialise(IEnergyService& energyService, CurrencyInventory& inventory);

    void SetDisplayText(std::string_view text);
    void SetTimerVisible(bool isVisible);
    void SetTimerText(std::string_view text);

    void OnDisabled() override { _presenter.reset(); }

private:
    Ref<Label> _amountText;
    Ref<SceneObject> _timerRoot;
    Ref<Label> _timerText;
    Ref<CurrencyParticleTarget> _particleTarget;
    std::optional<EnergyDisplayPresenter> _presenter;

    ORVANE_MEMBERS(EnergyDisplayView, (), _amountText, _timerRoot, _timerText, _particleTarget)
};

}  // namespace Veskar::Mirel::Game::Energy
