#include "game/combat/weapons/targeting/UtilsController.h"

#include "engine/base/Casts.h"
#include "engine/base/Errors.h"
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
                                 std::span<const TargetTag> targetTags, bool onlyTargetFromTags)
    : _data(data), _owner(owner), _view(view), _targetTags(targetTags), _onlyTargetFromTags(onlyTargetFromTags) {}

NearestTargetFinder& UtilsController::Nearest() {
    if (!_nearest)
        _nearest = std::make_unique<NearestTargetFinder>(*_owner, _data.TargetLayer, _targetTags, _onlyTargetFromTags);
    return *_nearest;
}

RandomTargetFinder& UtilsController::Random() {
    if (!_random) _random = std::make_unique<RandomTargetFinder>(_view, _data.TargetLayer);
    return *_random;
}

const TargetFinder* UtilsController::GetTargetFinder() {
    if (_data.IsConfigured<NearestTargetData>()) return &Nearest();
    if (_data.IsConfigured<RandomTargetData>()) return &Random();
    return nullptr;
}

const TargetFinder* UtilsController::GetDirectionFinder() {
    const IDirectionData* direction = _data.Direction.get();
    if (!direction || As<UnaimedDirectionData>(direction) || IsExactly<NoTargetData>(direction->Target)) return nullptr;
    if (IsExactly<NearestTargetData>(direction->Target)) return &Nearest();
    if (IsExactly<RandomTargetData>(direction->Target)) return &Random();
    throw ArgumentOutOfRangeError("data", "The shot's direction names no kind of target.");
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
