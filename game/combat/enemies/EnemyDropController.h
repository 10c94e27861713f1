#pragma once

#include <vector>

#include "game/combat/drops/DropSpawner.h"
#include "game/combat/drops/StaticDrop.h"
#include "game/common/actors/Observable.h"

namespace Veskar::Mirel::Game::Enemies {

/// Leaves what an enemy carries where it dies: one drop on the spot, several around it.
class EnemyDropController final : public IObserver<DestroyObserverParams> {
public:
    EnemyDropController(Transform& root, const DropSpawner& dropSpawner) : _root(root), _dropSpawner(dropSpawner) {}

    /// What it may leave in this life; null is nothing. The list lies in an asset.
    void SetDrop(const std::vector<StaticDrop>* drops) { _drops = drops; }
    void Drop();

    void OnNext(const DestroyObserverParams&) override { Drop(); }

private:
    Ref<Transform> _root;
    DropSpawner _dropSpawner;
    const std::vector<StaticDrop>* _drops = nullptr;
};

}  // namespace Veskar::Mirel::Game::Enemies
