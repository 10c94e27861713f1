/*
 * Pushes a body back when a trigger touches it: the dealer filters the collider by its mask, looks
 * for a receiver on it and hands over its force, which the receiver scales by its own multiplier
 * into an impulse.
 */
#pragma once

#include "engine/physics/Body.h"
#include "game/combat/damage/Interactions.h"

namespace Veskar::Mirel::Game {

class KnockbackReceiver final : public Component {
public:
    void Initialise(float multiplier) { _multiplier = multiplier; }

    /// Backwards from where it faces, wherever the blow came from.
    void Knock(float force) {
        if (auto* body = GetComponent<Body>()) body->AddImpulse(-GetTransform().Forward() * force * _multiplier);
    }

private:
    // Stays 0 until Initialise has run, and a knock until then adds no push.
    float _multiplier = 0;
};

class KnockbackDealer final : public Interactions::Maskable, public Interactions::ITriggerEnter {
public:
    KnockbackDealer(float force, LayerMask layerMask) : Maskable(layerMask), _force(force) {}

    void OnEnter(Collider& other) override {
        if (auto* receiver = IsMatching(other) ? other.GetComponent<KnockbackReceiver>() : nullptr)
            receiver->Knock(_force);
    }

private:
    float _force;
};

}  // namespace Veskar::Mirel::Game
