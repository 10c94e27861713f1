#include "game/combat/damage/Blast.h"

#include "engine/assets/Assets.h"
#include "game/combat/damage/DamageReceiver.h"
#include "game/common/actors/Unit.h"

namespace Veskar::Mirel::Game {

void Blast(Vector3 centre, float radius, float damage, const DamageCategory* category) {
    auto* registry = Assets::Load<UnitsContainerData>(UnitsContainerData::ResourcePath);
    if (!registry) return;

    const std::vector<Ref<Unit>> units = registry->Find();  // a copy: the dead leave the registry
    for (auto unit = units.rbegin(); unit != units.rend(); ++unit) {
        if (!*unit || !(*unit)->GetObject().IsActive()) continue;
        const Vector3 position = (*unit)->GetTransform().Position();
        if (Distance(position, centre) > radius) continue;
        // One may have been killed by the death of another.
        if (auto* receiver = (*unit)->GetComponent<DamageReceiver>(); receiver && receiver->IsAlive())
            receiver->Receive(damage, category, position);
    }
}

}  // namespace Veskar::Mirel::Game
