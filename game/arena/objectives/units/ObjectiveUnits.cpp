/*
 * Gives the pieces of an objective their behaviour: animation triggers, health, protection by
 * children, and weapons. A unit with health starts hidden from combat, and SetExposed puts it into
 * or takes it out of the shared unit and target containers. A parent listens for the deaths of its
 * children and exposes its own health component when the last one falls. Initialise has to come
 * before the other calls on units with health or weapons, since it creates the components that
 * they use.
 */
#include "game/arena/objectives/units/ObjectiveUnits.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "game/combat/feedback/FlashController.h"
#include "game/combat/weapons/ActorWeaponsController.h"
#include "game/common/effects/VfxTrigger.h"
#include "player/animation/AnimationFSMMono.h"

namespace Veskar::Mirel::Game::Components::Objectives {
namespace {

using Framework::Animation::AnimationFSMMono;

constexpr float k_effectSeconds = 1;

const AnimatorId k_spawnTrigger("Spawn");
const AnimatorId k_failTrigger("Failed");
const AnimatorId k_completeTrigger("Completed");
const AnimatorId k_progress("Progress");

// A unit without an animator lets the trigger pass silently.
void Fire(const Component& unit, AnimatorId trigger) {
    if (auto* animator = unit.GetComponent<Animator>()) animator->SetTrigger(trigger);
}

// An empty reference counts as dead, and a set without children has no survivor.
bool HasSurvivor(const ObjectiveUnitWithChildren::ChildSet& set) {
    return std::ranges::any_of(set.Children, [](const auto& child) { return child && child->IsAlive(); });
}

}  // namespace

void ObjectiveUnitWithAnimator::DoStart() const {
    Fire(*this, k_spawnTrigger);
}

void ObjectiveUnitWithAnimator::DoFail() const {
    Fire(*this, k_failTrigger);
}

void ObjectiveUnitWithAnimator::DoComplete() const {
    Fire(*this, k_completeTrigger);
}

void ObjectiveUnitWithAnimatorWithUpdate::DoUpdate(float progress) const {
    if (auto* animator = GetComponent<Animator>()) animator->SetFloat(k_progress, progress);
}

void ObjectiveUnitWithHealth::Initialise(const Configuration::UnitWithHealthData& record, UnitsContainerData& units,
                                         TargetContainerData& targets) {
    // The record is kept by pointer for FillHealth, so it must outlive the unit.
    _record = &record;
    _unitsContainerData = &units;
    _targetContainerData = &targets;
    _hitVfx = LoadEffect(record.HitVfx, "hit");
    _destroyVfx = LoadEffect(record.DeathVfx, "death");
    // Switched off directly, so that the unit cannot be hit before SetExposed(true) switches its
    // collider on.
    if (Collider* collider = GetCollider()) collider->SetEnabled(false);

    _unitTarget = GetObject().AddComponent<Target>();
    _damageReceiver = GetObject().AddComponent<DamageReceiver>();
    _damageReceiver->SetResolver(std::make_unique<VulnerabilityDamageResolver>(record.Vulnerability));
    _damageReceiver->SetMaxHealth(record.Health);
    _damageReceiver->DamageObservers().Subscribe(Ref(*this));
    _damageReceiver->DestroyObservers().Subscribe(Ref(*this));
}

void ObjectiveUnitWithHealth::FillHealth() {
    // Reads the record again, so a Health changed since Initialise takes effect here.
    _damageReceiver->SetMaxHealth(_record->Health);
}

void ObjectiveUnitWithHealth::SetExposed(bool isExposed) {
    // A repeated call does nothing, so the unit is never added or removed twice in a row.
    // OnDestroyed relies on this when a kill has already withdrawn the unit.
    if (std::exchange(_isExposed, isExposed) == isExposed) return;

    if (Collider* collider = GetCollider()) collider->SetEnabled(isExposed);
    if (isExposed) {
        _unitsContainerData->Add(this);
        _targetContainerData->Add(_unitTarget);
    } else {
        _unitsContainerData->Remove(this);
        _targetContainerData->Remove(_unitTarget);
    }
}

void ObjectiveUnitWithHealth::OnNext(const DamageObserverParams& hit) {
    if (auto* flash = GetComponent<FlashController>()) flash->Flash();
    PlayEffect(_hitVfx, hit.Contact);
}

void ObjectiveUnitWithHealth::OnNext(const DestroyObserverParams&) {
    // Withdrawn before the object goes, because the containers were given a pointer to this unit.
    SetExposed(false);
    if (!_destroyVfx) Log::Warning("No destroy vfx for: " + Name());
    PlayEffect(_destroyVfx, GetTransform().Position());
    GetObject().Destroy();
}

void ObjectiveUnitWithHealth::OnDestroyed() {
    // Covers the units that are destroyed without being killed, which would otherwise stay in the
    // containers.
    SetExposed(false);
}

// An empty path gives null after one warning, and PlayEffect skips a null effect.
const Template* ObjectiveUnitWithHealth::LoadEffect(const std::string& path, const char* occasion) const {
    if (!path.empty()) return Assets::Load<Template>(path);
    Log::Warning(Format("Path for {0} vfx is null for {1}!", occasion, Name()));
    return nullptr;
}

void ObjectiveUnitWithHealth::PlayEffect(const Template* effect, Vector3 position) {
    if (!effect) return;  // told when the unit was made: to tell of it at each hit would flood the log
    VfxTrigger::Play(*effect, {.Position = position, .Seconds = k_effectSeconds});
}

void ObjectiveUnitConnector::Despawn() {
    // Ends a despawn that is still under way, so that two never run side by side.
    StopRoutines();
    if (GetObject().IsActive()) StartRoutine(DespawnRoutine());
}

Routine ObjectiveUnitConnector::DespawnRoutine() {
    auto* states = GetComponent<AnimationFSMMono>();
    if (!states) co_return;

    states->GoToState(DespawnState);
    // The link is hidden only after its animation has had time to play. Without a known duration
    // it stays active.
    if (const std::optional<float> seconds = states->TryGetDurationOfState(DespawnState)) {
        co_yield Wait::Seconds(*seconds);
        GetObject().SetActive(false);
    }
}

void ObjectiveUnitWithChildren::DoStart() {
    // The callbacks keep the address of their set, so _childSets must not be changed or moved once
    // this has run.
    for (const ChildSet& set : _childSets)
        for (const Ref<DamageReceiver>& child : set.Children)
            if (child) child->OnKilled().Subscribe(this, [this, &set] { OnChildKilled(set); });
}

bool ObjectiveUnitWithChildren::IsProtected() const {
    // One survivor in any set is enough. Without sets the parent is unprotected from the start,
    // but then no child's death arrives to expose it.
    return std::ranges::any_of(_childSets, HasSurvivor);
}

void ObjectiveUnitWithChildren::OnChildKilled(const ChildSet& set) {
    // Counts on IsAlive being false already for the child whose death is reported. With sets of
    // two and one, the death of the single child removes its link, yet the parent stays protected
    // until the other two are dead as well.
    if (set.Connector && !HasSurvivor(set)) set.Connector->Despawn();
    if (IsProtected()) return;

    // The health component must sit on the same object as this one.
    GetComponent<ObjectiveUnitWithHealth>()->SetExposed(true);
    StopRoutines();
    StartRoutine(VulnerableRoutine());
}

Routine ObjectiveUnitWithChildren::VulnerableRoutine() {
    const Ref<AnimationFSMMono> states = GetObject().GetComponentInParents<AnimationFSMMono>();
    if (!states) co_return;

    states->GoToState(VulnerateState);
    // Without a known duration the wait is skipped and the idle state follows at once.
    if (const std::optional<float> seconds = states->TryGetDurationOfState(VulnerateState))
        co_yield Wait::Seconds(*seconds);
    // Tested again because the animated object may have gone during the wait.
    if (states) states->GoToState(IdleState);
}

void ObjectiveUnitWithWeapon::Initialise(const IViewBoundsProvider& viewBounds,
                                         const std::vector<Weapon::WeaponData*>& weapons) {
    _actorWeaponsController = GetObject().AddComponent<ActorWeaponsController>();
    _actorWeaponsController->Initialise(&GetTransform(), viewBounds);
    for (Weapon::WeaponData* weapon : weapons) _actorWeaponsController->AddListedWeapon({weapon});
    // The weapons are listed now but hold their fire until DoStart.
    _actorWeaponsController->SetEnabled(false);
}

void ObjectiveUnitWithWeapon::DoStart() const {
    if (_actorWeaponsController) _actorWeaponsController->SetEnabled(true);
}

void ObjectiveUnitWithWeapon::DoFail() {
    // The member is emptied first, so a second DoFail returns early and a later DoStart finds
    // nothing to enable.
    const Ref weapons = std::exchange(_actorWeaponsController, nullptr);
    if (!weapons) return;
    weapons->Dispose();
    weapons->RemoveFromObject();
}

}  // namespace Veskar::Mirel::Game::Components::Objectives
