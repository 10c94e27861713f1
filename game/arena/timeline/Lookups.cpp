#include "game/arena/timeline/Lookups.h"

#include "engine/scene/Scenes.h"
#include "game/arena/ground/Slots.h"

namespace Veskar::Mirel::Game::GameplaySequencing {

std::optional<Vector3> FindSlotPosition(std::string_view name) {
    for (const TransformSlot* slot : Scenes::FindComponents<TransformSlot>())
        if (slot->GetObject().Name() == name) return slot->GetTransform().Position();
    return std::nullopt;
}

}  // namespace Veskar::Mirel::Game::GameplaySequencing
