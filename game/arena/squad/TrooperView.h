#pragma once

// What the top object of a trooper's figure hands to the code.

#include "engine/animation/Animator.h"
#include "engine/base/Event.h"

namespace Veskar::Mirel::Game::Squads {

class TrooperView final : public Component {
public:
    /// A turret hides him, and he must not land anew when he climbs out.
    void OnWake() override { Animator->SetKeepsStateWhenHidden(true); }

    Ref<Orvane::Animator> Animator;
    Ref<Transform> WeaponHolder;
    float Tolerance = 0;  // how far his way may differ from his aim before he strafes

    ORVANE_MEMBERS(TrooperView, (), Animator, WeaponHolder, Tolerance)
};

class TrooperAnimatorEvents final : public Component {
public:
    /// For an event of the landing's animation.
    void Landed() { OnLanded.Raise(); }

    Event<> OnLanded;

    ORVANE_MEMBERS(TrooperAnimatorEvents, ())
};

}  // namespace Veskar::Mirel::Game::Squads
