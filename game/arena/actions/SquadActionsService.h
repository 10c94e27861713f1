#pragma once

// Fills the action slots of the ground for one run. A slot is known by its place, since the chunk that brings it is
// pooled. What it offers is decided when it first comes, and stays so, however far used up, until the run ends.

#include <array>
#include <map>

#include "game/arena/actions/ActionItem.h"
#include "game/arena/ground/ISquadActionService.h"
#include "game/common/pooling/IPoolingService.h"

namespace Veskar::Mirel::Game::Interactables {

class SquadActionsService final : public ISquadActionService {
public:
    /// `actions` are those of the arena's drop sequence. With none, even slots that name their own stay empty.
    SquadActionsService(const WeightedActions* actions, IPoolingService& poolingService);

    void RequestSpawn(std::span<const Ref<ActionSlot>> slots) override;
    void RequestRemove(std::span<const Ref<ActionSlot>> slots) override;

private:
    using Place = std::array<float, 3>;

    struct ActionReference {
        ActionData* Action = nullptr;
        std::shared_ptr<IActionState> State;
        Ref<ActionItem> Item;  // for one use: an item that has returned itself may stand at another slot by now
    };

    static Place PlaceOf(const ActionSlot& slot);
    ActionReference* FindOrChoose(const ActionSlot& slot);

    const WeightedActions* _actions;
    IPoolingService& _poolingService;
    std::map<Place, ActionReference> _trooperActions;
};

}  // namespace Veskar::Mirel::Game::Interactables

namespace Veskar::Mirel::Game {
using Interactables::SquadActionsService;
}
