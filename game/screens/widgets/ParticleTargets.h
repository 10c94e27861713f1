#pragma once

// The places of a menu screen that rewards fly to: a counter's icon, a tab. Each is known to the scene's
// `CollectionParticleHandler` while it is shown. When it is hidden, what flies to it goes too.

#include <cstdint>
#include <vector>

#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "game/common/loot/Currency.h"

namespace Orvane {
class ClipPlayer;
}

namespace Veskar::Mirel::Game {

class CollectionParticleHandler;
class CurrencyParticleEmitter;

class ParticleTarget : public Component {
public:
    void Attract(CurrencyParticleEmitter& emitter);

    void OnWake() override;
    void OnDisabled() override;

protected:
    virtual void OnParticleArrived();

    Ref<CollectionParticleHandler> _handler;  // found in the scene, unless it is authored

private:
    Ref<ClipPlayer> _arrivalClip;  // may be none
    std::vector<Ref<CurrencyParticleEmitter>> _emitters;

    ORVANE_MEMBERS(ParticleTarget, (), _handler, _arrivalClip)
};

/// Shares what has been received among the particles that are on their way.
class CurrencyParticleTarget final : public ParticleTarget {
public:
    /// For each particle, with its share. The last one brings all that remains.
    Event<std::int64_t> ReceiverAction;
    /// After the last arrival, or at once when nothing flies: a counter may now show all that is held.
    Event<> OnCollected;

    /// Adds to what is still expected.
    void SetCollectionAmounts(int toCollect, int particles);

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnParticleArrived() override;
    std::int64_t NextIncrement();

    std::vector<CurrencyType> _currencyTypes;
    std::int64_t _toCollect = 0;
    int _particles = 0;

    ORVANE_MEMBERS(CurrencyParticleTarget, (ParticleTarget), _currencyTypes)
};

class GearParticleTarget final : public ParticleTarget {
public:
    void OnEnabled() override;
    void OnDisabled() override;

    ORVANE_MEMBERS(GearParticleTarget, (ParticleTarget))
};

}  // namespace Veskar::Mirel::Game
