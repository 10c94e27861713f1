#include "game/screens/widgets/ParticleTargets.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Scenes.h"
#include "framework/logging/LogUtils.h"
#include "game/screens/widgets/CollectionParticleHandler.h"
#include "game/screens/widgets/CurrencyParticleEmitter.h"

namespace Veskar::Mirel::Game {

void ParticleTarget::OnWake() {
    if (!_handler) _handler = Scenes::FindComponent<CollectionParticleHandler>();
    if (_handler) return;

    Framework::Logging::LogUtils::ErrorLog("ParticleTarget " + GetObject().Name() +
                                           " failed to find a CollectionParticleHandler- please add one to the scene");
}

void ParticleTarget::Attract(CurrencyParticleEmitter& emitter) {
    emitter.SetTarget(&GetTransform());
    emitter.OnArrived().Subscribe(this, &ParticleTarget::OnParticleArrived);
    std::erase_if(_emitters, [](const auto& earlier) { return !earlier; });
    _emitters.emplace_back(&emitter);
}

void ParticleTarget::OnParticleArrived() {
    if (_arrivalClip) _arrivalClip->Play();
}

void ParticleTarget::OnDisabled() {
    for (const auto& emitter : std::exchange(_emitters, {})) {
        if (emitter) emitter->Cleanup();
    }
}

void CurrencyParticleTarget::SetCollectionAmounts(int toCollect, int particles) {
    _toCollect += toCollect;
    _particles += particles;
    if (_particles > 0) return;

    _toCollect = 0;
    OnCollected.Raise();
}

void CurrencyParticleTarget::OnParticleArrived() {
    ParticleTarget::OnParticleArrived();
    ReceiverAction.Raise(NextIncrement());
    if (_particles == 0) OnCollected.Raise();
}

std::int64_t CurrencyParticleTarget::NextIncrement() {
    const std::int64_t share = _toCollect / _particles--;
    _toCollect -= share;
    return share;
}

void CurrencyParticleTarget::OnEnabled() {
    if (!_handler) return;
    for (const CurrencyType currency : _currencyTypes) _handler->Register(*this, currency);
}

void CurrencyParticleTarget::OnDisabled() {
    if (_handler) _handler->Deregister(*this);
    _toCollect = 0;
    _particles = 0;
    ParticleTarget::OnDisabled();
}

void GearParticleTarget::OnEnabled() {
    if (_handler) _handler->GearParticleTarget = this;
}

void GearParticleTarget::OnDisabled() {
    if (_handler && _handler->GearParticleTarget.Get() == this) _handler->GearParticleTarget = {};
    ParticleTarget::OnDisabled();
}

}  // namespace Veskar::Mirel::Game
