#pragma once

#include "game/combat/damage/DamageReceiver.h"
#include "game/combat/hero/HealthBars.h"

namespace Orvane {
class Canvas;
}

namespace Veskar::Mirel::Game {

/// The bar over a trooper. It keeps its own count of his health, from the hits that it is told of.
class TrooperHealthObserver final : public IObserver<DamageObserverParams> {
public:
    /// Puts a full bar on the canvas. The stat lies in an asset.
    TrooperHealthObserver(Canvas& canvas, const Stat& maxHealth);

    void OnNext(const DamageObserverParams& hit) override;
    void SetEnabled(bool isEnabled);
    /// Full again.
    void Reset();

private:
    void Show();

    const Stat& _maxHealth;
    Ref<HpView> _hpViewInstance;
    float _health = 0;
};

}  // namespace Veskar::Mirel::Game
