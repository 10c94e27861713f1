#pragma once

#include <memory>
#include <vector>

#include "game/combat/weapons/firing/Behaviours.h"
#include "game/combat/weapons/firing/Limiters.h"
#include "game/common/actors/Updateable.h"

namespace Veskar::Framework::Audio {
struct IAudioData;
struct IAudioService;
}  // namespace Veskar::Framework::Audio

namespace Veskar::Mirel::Game::Weapon {

namespace Utils::Targetting {
class TargetFinder;
}

/// Silent without either.
struct WeaponAudioHandler {
    void Play() const;

    Framework::Audio::IAudioData* Sound = nullptr;
    Framework::Audio::IAudioService* Service = nullptr;
};

/// The firing cycle of one weapon. In each physics step come the limiters, then the behaviour with all its shots, then
/// `OnFired` or `OnNotFired`, then the sound.
class WeaponHandler final : public IUpdateable {
public:
    struct Parts {
        const Transform& Weapon;
        const Utils::Targetting::TargetFinder* Finder = nullptr;  // the one it aims with, if any
        std::unique_ptr<FiringBehaviour> Behaviour;
        std::vector<std::unique_ptr<ILimiterProvider>> Limiters;
        WeaponAudioHandler Audio;
    };

    explicit WeaponHandler(Parts parts) : _parts(std::move(parts)) {}

    void OnUpdate(float deltaTime) override;
    void Reset() { _parts.Behaviour->Reset(); }
    float GetTimeToShoot() const { return _parts.Behaviour->GetTimeToShoot(); }
    bool HasVolleyGrown() const { return _parts.Behaviour->HasVolleyGrown(); }

    Event<> OnFired;
    Event<> OnNotFired;
    Event<float>& OnWillFire() { return _parts.Behaviour->OnWillFire; }

private:
    bool IsFireHeld() const;

    Parts _parts;
};

}  // namespace Veskar::Mirel::Game::Weapon
