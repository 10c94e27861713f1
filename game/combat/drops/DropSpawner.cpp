/*
 * Takes a drop from the pool of its data, fits it out and puts it into the arena. `Spawn` treats
 * the kinds of drop alike, save for the health of a breakable one and the squad's indicator.
 * Copies of a spawner share the container loaded in the constructor, which pick-ups are handed as
 * they enter.
 */
#include "game/combat/drops/DropSpawner.h"

#include "engine/assets/Assets.h"
#include "game/combat/damage/DamageReceiver.h"
#include "game/combat/drops/CollectableController.h"
#include "game/common/indicators/IndicatorDisplay.h"
#include "game/common/utils/VectorUtils.h"

namespace Veskar::Mirel::Game::Drops::Builder {

Vector3 IDropSpawner::PlaceAround(Vector3 centre, float minDistance, float maxDistance) {
    constexpr float height = 0.5f;
    // The angles span the full circle. The height of `centre` is replaced, and walls are not
    // looked at here: `Spawn` does that through `PlaceFor`.
    return Mirel::Utils::VectorUtils::GetRandomPointOnConeFromCenter(centre, 0, 360, minDistance, maxDistance)
        .WithY(height);
}

DropSpawner::DropSpawner(IPoolingService& poolingService, IIndicatorService* indicatorService,
                         const IViewBoundsProvider* view)
    : _poolingService(&poolingService),
      _indicatorService(indicatorService),
      _view(view),
      _collectablesContainerData(Assets::Load<CollectablesContainerData>(CollectablesContainerData::ResourcePath)) {}

DroppableController* DropSpawner::Spawn(DropData* data, Vector3 position) {
    auto* item = data ? _poolingService->Get<DroppableController>(data) : nullptr;
    if (!item) return nullptr;

    // The exact class check is what makes the `static_cast` valid.
    if (DamageReceiver* receiver = item->GetDamageReceiver(); receiver && IsExactly<Data::BreakableDropData>(data))
        receiver->SetMaxHealth(static_cast<Data::BreakableDropData*>(data)->Health);
    // The place is set before the indicator and the pick-up's entry, so both start from where the
    // drop really lies.
    item->GetTransform().SetPosition(PlaceFor(position));

    if (data->HasIndicator && _indicatorService) {
        auto* indicator = _indicatorService->TrackIndicator<Indicator::ArenaIndicatorDisplay>(
            *item, Vector3::Zero(), true, data->IndicatorMaxDistance);
        if (indicator && As<Data::SquadDropData>(data)) indicator->LeadToCrew();
    }
    if (auto* collectable = item->GetComponent<CollectableController>())
        collectable->Enter(*_collectablesContainerData);
    return item;
}

}  // namespace Veskar::Mirel::Game::Drops::Builder
