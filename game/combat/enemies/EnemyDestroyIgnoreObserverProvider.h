#pragma once

#include "game/combat/enemies/Enemy.h"
#include "game/combat/enemies/EnemyDropController.h"
#include "game/combat/enemies/EnemyView.h"

namespace Veskar::Mirel::Game::Enemies {

/// Whom to pass over for a death without its effect, or without its drops.
class EnemyDestroyIgnoreObserverProvider final : public IIgnoreObserverProvider<DestroyObserverParams> {
public:
    using Observers = std::vector<const IObserver<DestroyObserverParams>*>;

    EnemyDestroyIgnoreObserverProvider(const Enemy& enemy, bool ignoresEffects, bool ignoresDrops) {
        if (ignoresEffects) _observers.push_back(&enemy.View());
        if (ignoresDrops) _observers.push_back(&enemy.DropController());
    }

    const Observers& ObserversToIgnore() const override { return _observers; }

private:
    Observers _observers;
};

}  // namespace Veskar::Mirel::Game::Enemies
