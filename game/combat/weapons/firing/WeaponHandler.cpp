/*
 * Steps a weapon once per update: its limiters are asked first, then its behaviour, and the
 * outcome is raised as fired or not fired.
 */
#include "game/combat/weapons/firing/WeaponHandler.h"

#include <algorithm>

#include "game/combat/weapons/targeting/TargetFinders.h"
#include "player/audio/IAudioService.h"

namespace Veskar::Mirel::Game::Weapon {

void WeaponAudioHandler::Play() const {
    if (Service && Sound) Service->Play(Sound);
}

void WeaponHandler::OnUpdate(float deltaTime) {
    // While fire is held, the behaviour's clock stands still.
    if (IsFireHeld() || !_parts.Behaviour->OnUpdate(deltaTime)) return OnNotFired.Raise();

    OnFired.Raise();
    _parts.Audio.Play();
}

bool WeaponHandler::IsFireHeld() const {
    // Returning here lets a weapon without limiters fire with no target at all.
    if (_parts.Limiters.empty()) return false;

    // A missing finder counts the same as a finder without a target.
    const auto target = _parts.Finder ? _parts.Finder->GetTarget().GetPosition() : std::nullopt;
    return !target || std::ranges::any_of(_parts.Limiters, [&](const auto& limiter) {
        return limiter->HoldsFire(_parts.Weapon, *target);
    });
}

}  // namespace Veskar::Mirel::Game::Weapon
