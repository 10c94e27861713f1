#pragma once

namespace Veskar::Mirel::Game::Weapons::Modifiers {

/// Something that a shot does besides flying and hurting. It is made once for a pooled shot, and listens from then on.
struct IModifierProvider {
    virtual ~IModifierProvider() = default;
    /// At the start of each flight.
    virtual void Reset() {}
    virtual void OnFixedUpdate(float /*deltaTime*/) {}
};

}  // namespace Veskar::Mirel::Game::Weapons::Modifiers
