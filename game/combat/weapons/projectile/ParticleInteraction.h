#pragma once

// A spray has no collider: it touches whom its particles touch.

#include <vector>

#include "game/combat/damage/Interactions.h"
#include "game/common/actors/Unit.h"

namespace Orvane {
struct ParticleReport;
}

namespace Veskar::Mirel::Game::Interactions {

/// Beside a particle system: tells when its particles begin and cease to touch a registered unit or the hero. Hiding
/// it ends all touches without a word.
class ParticleInteractionTrigger final : public Component {
public:
    void OnWake() override;
    void OnEnabled() override;
    void OnDisabled() override;

    Event<Collider&> OnEnter;
    Event<Collider&> OnExit;

private:
    bool IsConcerned(const Collider& collider) const;
    void OnReport(const ParticleReport& report);
    void OnUnitRemoved(Unit* unit);
    void Leave(Ref<Collider> collider);

    UnitsContainerData* _unitsContainerData = nullptr;
    LayerMask _playerLayer;
    std::vector<Ref<Collider>> _enteredTriggers;
    std::vector<Ref<Collider>> _leaving;  // during a report

    ORVANE_MEMBERS(ParticleInteractionTrigger, ())
};

/// Gets its contacts from the particle trigger on or below its object.
class InteractionParticleController final : public InteractionController {
public:
    void OnWake() override;
};

}  // namespace Veskar::Mirel::Game::Interactions
