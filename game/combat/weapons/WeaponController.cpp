#include "game/combat/weapons/WeaponController.h"

#include "engine/base/Casts.h"
#include "engine/base/Errors.h"
#include "engine/base/Global.h"
#include "game/combat/weapons/Skills.h"
#include "game/combat/weapons/WeaponBuilder.h"

namespace Veskar::Mirel::Game::Controllers::Weapons {
namespace {

constexpr std::size_t k_usualShotsTracked = 32;
constexpr std::string_view k_ultimateSpinnerName = "ULT_Spinner";

Weapon::UtilsController FindersOf(const WeaponSlot& slot, Transform& owner, const View::IViewBoundsProvider& view) {
    if (const WeaponEquipData* tags = slot.TargetOverride)
        return {*slot.Data, owner, view, tags->TargetTag, tags->OnlyTargetFromTags};
    return {*slot.Data, owner, view};
}

}  // namespace

/// What the weapon's data has been turned into.
struct WeaponController::Mechanism {
    Mechanism(const WeaponSlot& slot, Transform& owner, Transform& weapon, const WeaponServices& services)
        : Utils(FindersOf(slot, owner, services.ViewBounds)),
          Finder(Utils.GetTargetFinder()),
          Builder(*slot.Data, Utils, owner, weapon, services),
          Handler(Builder.Build(Finder)) {}

    Weapon::UtilsController Utils;
    const Weapon::TargetFinder* Finder;  // the one it aims with, if any
    Game::Weapons::WeaponBuilder Builder;
    std::unique_ptr<Weapon::WeaponHandler> Handler;
};

WeaponController::WeaponController() = default;
WeaponController::~WeaponController() = default;

void WeaponController::Initialise(WeaponSlot weaponSlot, Transform& owner, const WeaponServices& services) {
    _weaponSlot = weaponSlot;
    _trackedProjectiles.reserve(k_usualShotsTracked);
    _weapon = std::make_unique<Mechanism>(weaponSlot, owner, GetTransform(), services);
    _weapon->Handler->OnFired.Subscribe([this] { OnFired.Raise(); });
    _weapon->Handler->OnNotFired.Subscribe([this] { OnNotFired.Raise(); });
    _weapon->Handler->OnWillFire().Subscribe([this](float seconds) { OnWillFire.Raise(seconds); });
    _weapon->Builder.OnProjectileBuilt.Subscribe(this, &WeaponController::Track);

    // For all its lives: the list of listeners then grows while pools are filled, and not in a fight.
    Global<SkillSignals>().OnWeaponUpgraded.Subscribe(this, &WeaponController::OnWeaponUpgraded);
    if (Data()->Asset::Name() == k_ultimateSpinnerName)
        Global<SkillSignals>().OnUltimateSpinnerUpdate.Subscribe(this, [this] {
            RemoveAllTrackedProjectiles();
            _isUpgraded = true;
        });
}

void WeaponController::OnDisabled() {
    Global<SkillSignals>().OnUltimateSpinnerUpdate.UnsubscribeAll(this);
    if (!_weapon) return;

    _weapon->Handler->Reset();
    _weapon->Utils.Renew();
    _hasLooked = false;
}

void WeaponController::OnUpdate(float) {
    if (!_weapon) return;

    _weapon->Utils.OnUpdate();
    if (IsTargetFocused() && !_weapon->Finder->GetTarget()) OnNotFired.Raise();
}

void WeaponController::OnFixedUpdate(float deltaTime) {
    if (!_weapon) return;

    // The first volley may be due before the finders next search, and an instant one is the only one.
    if (!std::exchange(_hasLooked, true)) _weapon->Utils.StartAfresh();
    if (std::exchange(_isUpgraded, false) || _weapon->Handler->HasVolleyGrown()) StartOver();
    _weapon->Handler->OnUpdate(deltaTime);
}

Game::Weapons::WeaponBuilder& WeaponController::Builder() const {
    ORVANE_ASSERT(_weapon, "The weapon has not been built");
    return _weapon->Builder;
}

bool WeaponController::IsTargetFocused() const {
    return _weapon && _weapon->Finder;
}

std::optional<Vector3> WeaponController::GetTarget() const {
    return IsTargetFocused() ? _weapon->Finder->GetTarget().GetPosition() : std::nullopt;
}

float WeaponController::GetTimeToShoot() const {
    return _weapon ? _weapon->Handler->GetTimeToShoot() : 0;
}

void WeaponController::Reset() {
    if (!_weapon) return;

    _weapon->Handler->Reset();
    _weapon->Utils.Reset();
}

void WeaponController::RemoveAllTrackedProjectiles() {
    while (!_trackedProjectiles.empty()) {
        Projectile* projectile = _trackedProjectiles.back().Get();
        _trackedProjectiles.pop_back();
        if (projectile) projectile->Dispose();
    }
}

void WeaponController::StartOver() {
    if (IsExactly<Weapon::OrbitData>(Data()->Direction)) RemoveAllTrackedProjectiles();
    Reset();
}

void WeaponController::Track(Projectile& projectile) {
    // Ended flights are swept out when the list is full; room for as many again keeps that rare.
    if (_trackedProjectiles.size() == _trackedProjectiles.capacity()) {
        std::erase(_trackedProjectiles, nullptr);
        if (2 * _trackedProjectiles.size() > _trackedProjectiles.capacity())
            _trackedProjectiles.reserve(2 * _trackedProjectiles.capacity());
    }
    _trackedProjectiles.emplace_back(&projectile, projectile.ThisUse());
}

void WeaponController::OnWeaponUpgraded(const WeaponData* data) {
    if (IsInPlay() && data == Data()) _isUpgraded = true;
}

}  // namespace Veskar::Mirel::Game::Controllers::Weapons
