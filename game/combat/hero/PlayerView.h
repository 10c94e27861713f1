#pragma once

// The components of the hero's look, the template that his data's `ArtPath` names.

#include <string>

#include "engine/base/Vector.h"
#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"

namespace Orvane {
class Animator;
}

namespace Veskar::Mirel::Game {

class PlayerView final : public Component {
public:
    /// Weapons are made below it, and point along its forward.
    Transform* WeaponHolder() const { return _weaponHolder.Get(); }
    Animator* GetAnimator() const { return _animator.Get(); }

private:
    Ref<Transform> _weaponHolder;
    Ref<Animator> _animator;

    ORVANE_MEMBERS(PlayerView, (), _weaponHolder, _animator)
};

/// Swings a figure round to where its animator is told that it aims, or else that it walks. What is above it
/// may rock, but must not turn.
class CharacterFacing final : public Component {
public:
    void OnStart() override;
    void OnLateFrame() override;

private:
    /// On the ground; zero for nowhere in particular.
    Vector2 WantedDirection() const;

    Ref<Animator> _animator;
    float _halfTurnSeconds = 0.035f;  // in which half of what is left of a turn is made
    float _heading = 0;               // degrees from north
    float _wantedHeading = 0;

    ORVANE_MEMBERS(CharacterFacing, (), _animator, _halfTurnSeconds)
};

/// Uses up an animator's shot trigger, and plays the particles that the weapon has put below this object. A state for
/// it would cut the walk short at every shot.
class MuzzleFlashPlayer final : public Component {
public:
    void OnFrame() override;

private:
    Ref<Animator> _animator;

    ORVANE_MEMBERS(MuzzleFlashPlayer, (), _animator)
};

/// Lets the hero's clips leave something behind where he falls.
class PlayerDeath final : public Component {
public:
    void Spawn(const std::string& path) const;

    ORVANE_MEMBERS(PlayerDeath, ())
};

}  // namespace Veskar::Mirel::Game
