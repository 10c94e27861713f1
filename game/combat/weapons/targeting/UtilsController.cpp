#include "game/combat/weapons/targeting/UtilsController.h"

#include "engine/base/Casts.h"
#include "game/combat/weapons/data/WeaponData.h"

namespace Veskar::Mirel::Game::Weapon {
namespace {

constexpr TargetTag k_anyTarget[] = {TargetTag::Undefined};

}  // namespace

UtilsController::UtilsController(const IProjectileData& data, Transform& owner, const View::IViewBoundsProvider& view)
    : UtilsController(data, owner, view, k_anyTarget, false) {}

UtilsController::UtilsController(const WeaponData& data, Transform& owner, const View::IViewBoundsProvider& view)
    : UtilsController(data, owner, view, data.TargetPriorityTags, data.OnlyTargetFromTags) {}

UtilsController::UtilsController(const IProjectileData& data, Transform& owner, const View::IViewBoundsProvider& view,
                                 std::span<const TargetTag> targetTags, bool onlyTargetFromTags) {
    const auto* fan = As<Weapons::Data::Spawn::FanSpawnData>(data.Spawn);
    if (data.IsConfigured<NearestTargetData>() || (fan && fan->MindsNearestTarget()))
        _nearest = std::make_unique<NearestTargetFinder>(owner, data.TargetLayer, targetTags, onlyTargetFromTags);
    if (data.IsConfigured<RandomTargetData>() || As<Weapons::Data::Spawn::RandomSpawnData>(data.Spawn))
        _random = std::make_unique<RandomTargetFinder>(view, data.TargetLayer);
}

template <class Visit>
void UtilsController::ForEachFinder(Visit visit) {
    if (_nearest) visit(*_nearest);
    if (_random) visit(*_random);
}

void UtilsController::OnUpdate() {
    ForEachFinder([](TargetFinder& finder) { finder.OnUpdate(); });
}

void UtilsController::Reset() {
    ForEachFinder([](TargetFinder& finder) { finder.Reset(); });
}

void UtilsController::Renew() {
    ForEachFinder([](TargetFinder& finder) { finder.Renew(); });
}

void UtilsController::StartAfresh(const Collider* ignored) {
    Renew();
    ForEachFinder([&](TargetFinder& finder) {
        if (ignored) finder.RegisterIgnore(ignored->GetObject());
        finder.Find();
    });
}

}  // namespace Veskar::Mirel::Game::Weapon
