#include "game/combat/weapons/modifiers/SubProjectiles.h"

#include "engine/base/Casts.h"
#include "engine/base/Clock.h"
#include "engine/base/Errors.h"
#include "engine/base/GuardedPiece.h"

namespace Veskar::Mirel::Game::Weapons::Modifiers {

SubProjectileHandler::SubProjectileHandler(Data::SubProjectileData& data, const ModifierHost& host)
    : _carrier(host.Shot),
      _behaviour(data.Behaviour.get()),
      _utils(data.Projectile, host.Shot.GetTransform(), host.Services.ViewBounds),
      _spawner(host.Services.Pooling, data.Projectile, _utils, host.Shot.GetTransform(), host.Shot.GetTransform()) {
    if (IsExactly<Data::SubProjectileSingleBehaviourData>(_behaviour))
        _timing = Timing::Single;
    else if (IsExactly<Data::SubProjectileLoopBehaviourData>(_behaviour))
        _timing = Timing::Loop;
    else if (IsExactly<Data::SubProjectileHitBehaviourData>(_behaviour))
        host.Dealer.OnHit.Subscribe(this, &SubProjectileHandler::OnHit);
    else if (IsExactly<Data::SubProjectileDeathBehaviourData>(_behaviour))
        host.Dealer.OnDestroyed.Subscribe(this, &SubProjectileHandler::OnKill);
    else
        throw ArgumentOutOfRangeError("data");

    if (const auto* timed = As<Data::SubProjectileBehaviourData>(_behaviour)) _delay = timed->Delay;
}

void SubProjectileHandler::DoFixedUpdate(float deltaTime) {
    if (_timing == Timing::None) return;
    _timer += deltaTime;
    if (!Clock::HasReached(_timer, _delay)) return;

    const int count = Count();
    if (_timing == Timing::Loop) {
        _timer = 0;
        Release(count);
    } else if (_released < count) {
        _released += count;
        Release(count);
    }
}

void SubProjectileHandler::Reset() {
    _timer = 0;
    _released = 0;
    _hasKilled = false;
}

void SubProjectileHandler::OnKill(const DestroyParams& kill) {
    if (!std::exchange(_hasKilled, true)) Release(Count(), kill.Collider);
}

void SubProjectileHandler::Release(int count, const Collider* ignored) {
    const auto nameOf = [&] { return "What " + Mirel::Services::Pooling::NameOf(&_carrier.Data()) + " releases"; };
    GuardedPiece(nameOf, [&] {
        for (int index = 0; index < count; ++index) {
            _utils.StartAfresh(ignored);
            Projectile* shot = _spawner.Spawn();
            if (!shot) continue;

            shot->InteractionIgnorer().RegisterIgnore(ignored);
            shot->GetDamageDealer().Credit = _carrier.GetDamageDealer().Credit;
        }
    });
}

SubProjectileModifierMode::SubProjectileModifierMode(Data::SubProjectileModifierData& data, const ModifierHost& host) {
    for (Data::SubProjectileData& entry : data.SubProjectiles)
        _subProjectileHandlers.push_back(std::make_unique<SubProjectileHandler>(entry, host));
}

void SubProjectileModifierMode::Reset() {
    for (const auto& handler : _subProjectileHandlers) handler->Reset();
}

void SubProjectileModifierMode::OnFixedUpdate(float deltaTime) {
    for (const auto& handler : _subProjectileHandlers) handler->DoFixedUpdate(deltaTime);
}

}  // namespace Veskar::Mirel::Game::Weapons::Modifiers
