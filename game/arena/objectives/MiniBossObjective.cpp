/*
 * Drives a duel with one pooled enemy that is placed, woken, fought and given back. `SetBoss` has
 * to come before `Initialise`, which moves the boss to its place, and `DoStart` shows it and
 * listens for its death. Where the position changes, a second routine moves the boss about beside
 * the main course. The reference to the boss can go empty at any wait, so the code tests it again
 * before each use that follows one.
 */
#include "game/arena/objectives/MiniBossObjective.h"

#include <array>

#include "engine/animation/Animator.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "game/combat/enemies/fsm/EnemyStateMachine.h"
#include "game/combat/weapons/ActorWeaponsController.h"

namespace Veskar::Mirel::Game::Components::Objectives {
namespace {

// Roughly a triangle, its corners 13, 13.6 and 13.4 from the middle. The heights are 0, so a hop
// adds none.
constexpr std::array<Vector3, 3> k_hopOffsets{{{13, 0, 0}, {-8, 0, 11}, {-6, 0, -12}}};
constexpr float k_wallMargin = 2;  // metres from the middle of the boss
constexpr float k_restSeconds = 10;
constexpr float k_moveSeconds = 0.5f;  // to dive, and again to come up

const AnimatorId k_preMoveTrigger("PreMove");
const AnimatorId k_postMoveTrigger("PostMove");

}  // namespace

void MiniBossObjective::SetBoss(Enemy& boss, const IViewBoundsProvider& view, bool isChangedPosition) {
    _objectiveBoss = {&boss, boss.ThisUse()};
    // Only the address is kept, so the view bounds must outlive the objective.
    _view = &view;
    _isChangedPosition = isChangedPosition;
    _objectiveBossAnimator = boss.GetObject().GetComponentInChildren<Animator>();
    // Not fatal: `HopRoutine` ends after its first rest, and the boss stays at the first point.
    if (!_objectiveBossAnimator) Log::Warning("Animator component not found in Mini_Boss hierarchy!");
}

void MiniBossObjective::Initialise(ObjectiveProgressView* view, Vector3 position, IPoolingService& poolingService) {
    DefaultObjective::Initialise(view, position, poolingService);
    if (!_objectiveBoss) return Log::Error("¡_objectiveBoss is Null");
    if (!_isChangedPosition) return _objectiveBoss->Translate(position);

    // The template was built below the origin, so the boss still stands at its marker's offset.
    const Vector3 marker = _objectiveBoss->GetTransform().Position();
    // For a marker at x 3, z 4 in the template and an objective placed at x 100, z 50, the middle
    // is (103, 0, 54). The first hop then aims for (116, 0, 54), before the walls are considered.
    _initialPosition = {position.x + marker.x, 0, position.z + marker.z};
    HopTo(k_hopOffsets.front());
}

void MiniBossObjective::DoStart() {
    if (_objectiveBoss) {
        DamageReceiver& receiver = _objectiveBoss->GetDamageReceiver();
        _maxHealth = receiver.MaxHealth();
        receiver.SetMaxHealth(_maxHealth);
        receiver.OnKilled().Subscribe(this, &MiniBossObjective::OnBossKilled);
        _objectiveBoss->GetObject().SetActive(true);
        SetBossThinking(false);
    }
    // True holds `BeginFight` back until the idle animation has ended.
    Begin(ActivationRoutine(true));
    // Must follow `Begin`, which stops every routine of this component. The first rest therefore
    // counts from the start, not from the beginning of the fight.
    if (_isChangedPosition) StartRoutine(HopRoutine());
}

DefaultObjective::Tally MiniBossObjective::GetTally() const {
    return {_objectiveBoss ? _objectiveBoss->GetDamageReceiver().Health() : 0, _maxHealth};
}

void MiniBossObjective::BeginFight() {
    if (_objectiveBoss && _objectiveBoss->StateMachine()) _objectiveBoss->StateMachine()->Start();
}

void MiniBossObjective::AbandonFight() {
    Enemy* boss = _objectiveBoss.Get();
    if (!boss) return;

    boss->Reset();
    if (boss->StateMachine()) boss->StateMachine()->Dispose();
    if (auto* weapons = boss->GetComponent<ActorWeaponsController>()) weapons->Clear();
    boss->SetFighting(false);
}

void MiniBossObjective::OnFinalising() {
    // After a failure the boss is still in this life and has to be handed back here; a reference
    // gone empty leaves nothing to return.
    if (_objectiveBoss) _objectiveBoss->Return();
}

void MiniBossObjective::OnBossKilled() {
    if (!_objectiveBoss) return;  // in a later life
    MarkCompleted();
    // `DoComplete` doesn't abandon the fight, so a win has to do it here.
    AbandonFight();
}

Routine MiniBossObjective::HopRoutine() {
    // The starting value 3 is no valid index, so the first draw is accepted whatever it is. A full
    // round takes 10 + 0.5 + 0.5 = 11 seconds.
    for (std::size_t previous = k_hopOffsets.size();;) {
        co_yield Wait::Seconds(k_restSeconds);
        if (!_objectiveBoss || !_objectiveBossAnimator) co_return;
        SetBossThinking(false);
        _objectiveBossAnimator->SetTrigger(k_preMoveTrigger);
        co_yield Wait::Seconds(k_moveSeconds);
        // The boss may have died during the dive, and `HopTo` doesn't test for it.
        if (!_objectiveBoss) co_return;

        // Draws again until the point differs from the last one, which needs at least two offsets
        // to end.
        std::size_t next = previous;
        while (next == previous) next = Random::Index(k_hopOffsets.size());
        previous = next;
        HopTo(k_hopOffsets[next]);
        _objectiveBossAnimator->SetTrigger(k_postMoveTrigger);
        co_yield Wait::Seconds(k_moveSeconds);
        SetBossThinking(true);
    }
}

// Needs a living boss, and the middle that `Initialise` sets only for a boss that changes
// position.
void MiniBossObjective::HopTo(Vector3 offset) {
    _objectiveBoss->Translate(_view->GetWalls().Keep(_initialPosition + offset, k_wallMargin));
}

void MiniBossObjective::SetBossThinking(bool isThinking) const {
    if (_objectiveBoss && _objectiveBoss->StateMachine()) _objectiveBoss->StateMachine()->SetEnabled(isThinking);
}

}  // namespace Veskar::Mirel::Game::Components::Objectives
