#include "game/common/indicators/IndicatorService.h"

#include <algorithm>

#include "engine/assets/Assets.h"
#include "engine/render/Camera.h"
#include "engine/scene/Copy.h"
#include "engine/ui/Rectangle.h"
#include "game/common/indicators/IndicatorDisplay.h"

namespace Veskar::Mirel::Game::Indicator {
namespace {

constexpr std::array k_templatePaths{"Prefabs/Indicators/ArenaIndicator", "Prefabs/Indicators/ObjectiveIndicator",
                                     "Prefabs/Indicators/DownedIndicator", "Prefabs/Indicators/ActionIndicator"};

}  // namespace

IndicatorService::IndicatorService(Rectangle& indicatorParent, Camera& camera, Transform& player)
    : _indicatorParent(indicatorParent), _camera(camera), _player(player) {}

IndicatorDisplay* IndicatorService::Track(IIndicatorTarget& target, Vector3 offset, bool shouldRespectBounds,
                                          float maxDistance) {
    const auto type = static_cast<std::size_t>(target.GetIndicatorType());
    if (type >= _templates.size()) return nullptr;
    if (!_templates[type]) _templates[type] = Assets::Load<IndicatorDisplay>(k_templatePaths[type]);
    if (!_templates[type]) return nullptr;

    SceneObject& object = Instantiate(_templates[type]->GetObject(), &_indicatorParent->GetObject());
    auto* indicator = object.GetComponent<IndicatorDisplay>();
    indicator->Initialise({.Origin = target.GetTransform(),
                           .Follower = _player,
                           .Area = _indicatorParent,
                           .Camera = _camera,
                           .Offset = offset,
                           .ShouldRespectBounds = shouldRespectBounds,
                           .MaxDistance = maxDistance},
                          target.GetIcon());

    const Identity presence = target.GetTransform().GetObject().UntilHidden().GetIdentity();
    _trackedIndicators.push_back({{&target, presence}, indicator, target.GetIndicatorType() == IndicatorType::Arena});
    return indicator;
}

template <class Condition>
void IndicatorService::DestroyWhere(Condition isOver) {
    std::erase_if(_trackedIndicators, [&](const Tracked& tracked) {
        if (!isOver(tracked)) return false;
        if (tracked.Indicator) tracked.Indicator->GetObject().Destroy();
        return true;
    });
}

void IndicatorService::UntrackIndicator(const IIndicatorTarget& target) {
    DestroyWhere([&](const Tracked& tracked) { return tracked.Target == &target; });
}

void IndicatorService::Update() {
    DestroyWhere([](const Tracked& it) { return !it.Indicator || !it.Target || it.Target->IsFree(); });
    for (const Tracked& tracked : _trackedIndicators) tracked.Indicator->DoUpdate();
    for (const Tracked& tracked : _trackedIndicators)
        if (tracked.GivesWay) tracked.Indicator->SetCovered(IsCovered(tracked));
}

bool IndicatorService::IsCovered(const Tracked& tracked) const {
    return std::ranges::any_of(_trackedIndicators, [&](const Tracked& other) {
        const bool comesFirst = !other.GivesWay || (&other < &tracked && other.Indicator->GetObject().IsActive());
        return comesFirst && tracked.Indicator->Overlaps(*other.Indicator);
    });
}

}  // namespace Veskar::Mirel::Game::Indicator
