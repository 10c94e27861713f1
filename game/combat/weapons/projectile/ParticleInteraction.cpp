#include "game/combat/weapons/projectile/ParticleInteraction.h"

#include <algorithm>

#include "engine/assets/Assets.h"
#include "engine/render/ParticleProbe.h"

namespace Veskar::Mirel::Game::Interactions {

void ParticleInteractionTrigger::OnWake() {
    _unitsContainerData = Assets::Load<UnitsContainerData>(UnitsContainerData::ResourcePath);
    _playerLayer = LayerMask::Named({"Player"});

    auto& probe = GetObject().GetOrAddComponent<ParticleProbe>();
    probe.IsConcerned = [self = Ref(this)](const Collider& collider) { return self && self->IsConcerned(collider); };
    probe.OnReport.Subscribe(this, &ParticleInteractionTrigger::OnReport);
}

void ParticleInteractionTrigger::OnEnabled() {
    if (_unitsContainerData) _unitsContainerData->OnRemoved.Subscribe(this, &ParticleInteractionTrigger::OnUnitRemoved);
}

void ParticleInteractionTrigger::OnDisabled() {
    if (_unitsContainerData) _unitsContainerData->OnRemoved.UnsubscribeAll(this);
    _enteredTriggers.clear();
}

bool ParticleInteractionTrigger::IsConcerned(const Collider& collider) const {
    if (collider.GetComponent<Collider>() != &collider) return false;  // each is touched by his first collider only
    if (_playerLayer.Contains(collider.Layer())) return true;
    return _unitsContainerData && _unitsContainerData->Contains(collider.GetComponent<Unit>());
}

void ParticleInteractionTrigger::OnReport(const ParticleReport& report) {
    _leaving.clear();
    if (report.OutsideCount > 0) _leaving = _enteredTriggers;

    for (const ParticleReport::Touch& touch : report.Inside) {
        // A hit may have ended the flight, or the life of the one who is touched.
        if (!IsInPlay()) return;
        if (!touch.Collider || !touch.Collider->IsInPlay()) continue;

        std::erase(_leaving, touch.Collider);
        if (std::ranges::find(_enteredTriggers, touch.Collider) != _enteredTriggers.end()) continue;
        _enteredTriggers.push_back(touch.Collider);
        OnEnter.Raise(*touch.Collider);
    }
    for (const Ref<Collider>& collider : _leaving) Leave(collider);
}

void ParticleInteractionTrigger::OnUnitRemoved(Unit* unit) {
    if (unit && !_enteredTriggers.empty()) Leave(unit->GetCollider());
}

void ParticleInteractionTrigger::Leave(Ref<Collider> collider) {
    if (std::erase(_enteredTriggers, collider) > 0 && collider) OnExit.Raise(*collider);
}

void InteractionParticleController::OnWake() {
    InteractionController::OnWake();

    auto* trigger = GetObject().GetComponentInChildren<ParticleInteractionTrigger>();
    if (!trigger) return;
    trigger->OnEnter.Subscribe(this, [this](Collider& other) { HandleEnter(other); });
    trigger->OnExit.Subscribe(this, [this](Collider& other) { HandleExit(other); });
}

}  // namespace Veskar::Mirel::Game::Interactions
