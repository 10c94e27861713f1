#pragma once

#include "game/common/actors/Observable.h"

namespace Orvane {
class Transform;
}

namespace Veskar::Mirel::Game::Squads::Providers {

enum class AbilityState { Unavailable, Found, Started, Playing, Completed, Stopped };

/// Finds the work of one ability of one trooper. As an observer it hears that he has fallen.
struct IAbilityProvider : IObserver<DestroyObserverParams> {
    /// Looks at the arena, and takes, keeps or gives up a target.
    virtual AbilityState GetUpdatedState() = 0;
    /// Where to walk; null without a target.
    virtual Transform* GetTarget() const = 0;
    /// When he sets to work, and when he leaves it. The target may have gone before either.
    virtual void Activate() = 0;
    virtual void Deactivate() = 0;
};

}  // namespace Veskar::Mirel::Game::Squads::Providers

namespace Veskar::Mirel::Game::Squads {
using Providers::AbilityState;
using Providers::IAbilityProvider;
}  // namespace Veskar::Mirel::Game::Squads
