#include "game/combat/weapons/targeting/TargetFinders.h"

#include <algorithm>
#include <limits>

#include "engine/assets/Require.h"
#include "game/common/view/IViewBoundsProvider.h"

namespace Veskar::Mirel::Game::Weapon::Utils::Targetting {
namespace {

constexpr int k_framesBetweenNearestSearches = 7;
constexpr int k_framesBetweenRandomSearches = 8;

/// The registry's answers keep the places of those that have left.
bool HasAnybody(const TargetContainerData::Targets& targets) {
    return std::ranges::any_of(targets, [](const Ref<Target>& target) { return target != nullptr; });
}

}  // namespace

TargetFinder::TargetFinder(LayerMask layerMask, int framesBetweenSearches)
    : _targetContainerData(Assets::Require<TargetContainerData>()),
      _layerMask(layerMask),
      _frameCountUpdateBlocker(framesBetweenSearches) {}

void TargetFinder::OnUpdate() {
    if (!_frameCountUpdateBlocker.ShouldBlockFrame()) Find();
}

void TargetFinder::Renew() {
    EndLife();
    Reset();
    _choice = {};
}

bool TargetFinder::IsIgnored(const Target& target) const {
    return !_interactionIgnorer.IsEmpty() && _interactionIgnorer.IsIgnored(target.GetObject());
}

NearestTargetFinder::NearestTargetFinder(Transform& owner, LayerMask layerMask, std::span<const TargetTag> targetTags,
                                         bool isTargetRequired)
    : TargetFinder(layerMask, k_framesBetweenNearestSearches),
      _transform(owner),
      _targetTags(targetTags),
      _isTargetRequired(isTargetRequired) {}

void NearestTargetFinder::Find() {
    const TargetContainerData::Targets* targets = _transform ? CalculateTargets() : nullptr;
    if (Target* closest = targets ? GetClosest(*targets) : nullptr) _choice = Targetable(*closest);
}

const TargetContainerData::Targets* NearestTargetFinder::CalculateTargets() {
    if (_targetTags.size() == 1 && _targetTags[0] == TargetTag::Undefined)
        return &_targetContainerData.Find(_layerMask);

    for (const TargetTag tag : _targetTags)
        if (const auto& targets = _targetContainerData.Find(_layerMask, tag); HasAnybody(targets)) return &targets;
    return _isTargetRequired ? nullptr : &_targetContainerData.Find(_layerMask);
}

Target* NearestTargetFinder::GetClosest(const TargetContainerData::Targets& targets) const {
    const Vector3 from = _transform->Position();
    Target* closest = nullptr;
    float closestSquaredDistance = std::numeric_limits<float>::max();
    for (const Ref<Target>& entry : targets) {
        Target* target = entry.Get();
        if (!target) continue;

        const float squaredDistance = (target->GetPosition() - from).SquaredLength();
        if (squaredDistance > closestSquaredDistance || !target->IsValid() || IsIgnored(*target)) continue;
        closest = target;
        closestSquaredDistance = squaredDistance;
    }
    return closest;
}

RandomTargetFinder::RandomTargetFinder(const IViewBoundsProvider& viewBoundsProvider, LayerMask layerMask)
    : TargetFinder(layerMask, k_framesBetweenRandomSearches), _viewBoundsProvider(viewBoundsProvider) {}

void RandomTargetFinder::Find() {
    _targets = &_targetContainerData.Find(_layerMask);
    if (Target* pick = GetRandom()) _choice = Targetable(*pick);
}

Transform* RandomTargetFinder::GetNewTarget() {
    const Target* pick = GetRandom();
    return pick ? &pick->GetTransform() : nullptr;
}

Target* RandomTargetFinder::GetRandom() {
    if (!_targets || _targets->empty()) return nullptr;

    const Bounds& view = _viewBoundsProvider.CameraBounds();
    const std::size_t count = _targets->size();
    const std::size_t start = _random.Index(count);
    Target* fallback = nullptr;
    for (std::size_t offset = 0; offset < count; ++offset) {
        Target* target = (*_targets)[(start + offset) % count].Get();
        if (!target || !target->IsValid()) continue;
        if (view.Contains(target->GetPosition()) && !IsIgnored(*target)) return target;
        if (!fallback) fallback = target;
    }
    return fallback;
}

}  // namespace Veskar::Mirel::Game::Weapon::Utils::Targetting
