#pragma once

// Met when its boss dies. The boss is a pooled enemy outside the objective's tree, hidden until the start. A killed one
// goes back to its pool by itself and may soon live again, so the objective holds it for this one life only.

#include "game/arena/objectives/DefaultObjective.h"
#include "game/combat/enemies/Enemy.h"

namespace Orvane {
class Animator;
}

namespace Veskar::Mirel::Game::Components::Objectives {

class MiniBossObjective final : public DefaultObjective {
public:
    /// By the builder. With `isChangedPosition` the boss hops between three points around its place, within the walls.
    void SetBoss(Enemy& boss, const IViewBoundsProvider& view, bool isChangedPosition);

    void Initialise(ObjectiveProgressView* view, Vector3 position, IPoolingService& poolingService) override;
    void DoStart() override;

private:
    Tally GetTally() const override;
    void BeginFight() override;
    void AbandonFight() override;
    void OnFinalising() override;

    void OnBossKilled();
    Routine HopRoutine();
    void HopTo(Vector3 offset);
    void SetBossThinking(bool isThinking) const;

    Ref<Enemy> _objectiveBoss;
    Ref<Animator> _objectiveBossAnimator;
    const IViewBoundsProvider* _view = nullptr;
    bool _isChangedPosition = false;
    Vector3 _initialPosition;  // the middle of the hops
    float _maxHealth = 0;
};

}  // namespace Veskar::Mirel::Game::Components::Objectives
