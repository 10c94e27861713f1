#pragma once

// Lets rewards fly across the menu, on a canvas above its screens and popups. They go to the `ParticleTarget` that is
// shown at that moment; without one, nothing flies. It only shows: the player already holds what flies.

#include <map>
#include <vector>

#include "engine/scene/Component.h"
#include "game/economy/shop/ICollectionParticleHandler.h"

namespace Veskar::Mirel::Game {

class CurrencyParticleEmitter;
class CurrencyParticleTarget;
class GearParticleTarget;
struct IGearIconProvider;
class ParticleTarget;

struct CurrencyTypeEmitterPair {
    CurrencyType Type = CurrencyType::Empty;
    CurrencyParticleEmitter* ParticleEmitter = nullptr;  // a template; it is given the currency's inline icon

    ORVANE_MEMBERS(CurrencyTypeEmitterPair, (), Type, ParticleEmitter)
};

class CollectionParticleHandler final : public Component, public ICollectionParticleHandler {
public:
    Ref<Game::GearParticleTarget> GearParticleTarget;

    void CollectCurrencyParticles(Transform& source, int payoutQuantity, CurrencyType type) override;
    void CollectGearParticle(Transform& source, const std::string& gearPieceId) override;

    /// Of two targets for one currency, the later gets it.
    void Register(CurrencyParticleTarget& target, CurrencyType currency);
    void Deregister(const CurrencyParticleTarget& target);
    /// It outlives the handler.
    void SetGearIconProvider(const IGearIconProvider& provider) { _gearIconProvider = &provider; }

private:
    /// Null, with a warning, when there is none.
    const CurrencyParticleEmitter* EmitterFor(CurrencyType type) const;
    void Emit(const CurrencyParticleEmitter& original, Sprite* icon, int count, const Transform& source,
              ParticleTarget& target);

    std::vector<CurrencyTypeEmitterPair> _currencyParticleEmitters;
    CurrencyParticleEmitter* _gearParticleEmitter = nullptr;  // a template
    int _maxParticlesPerEmitter = 30;
    std::map<CurrencyType, Ref<CurrencyParticleTarget>> _targetsByCurrency;
    const IGearIconProvider* _gearIconProvider = nullptr;

    ORVANE_MEMBERS(CollectionParticleHandler, (), _currencyParticleEmitters, _gearParticleEmitter,
                   _maxParticlesPerEmitter)
};

}  // namespace Veskar::Mirel::Game
