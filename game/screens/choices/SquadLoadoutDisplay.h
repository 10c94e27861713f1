#pragma once

// The strip that shows the squad, in the pause popup and below a choice of troopers.

#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/scene/Component.h"
#include "game/arena/troopers/TrooperData.h"

namespace Orvane {
class Picture;
}
namespace Veskar::Mirel::Game::Squads {
class SquadService;
}

namespace Veskar::Mirel::Game {

/// One cell.
class SquadLoadoutDisplay final : public Component {
public:
    void Set(const TrooperData& trooper);
    void SetEmpty();

private:
    Ref<Picture> _icon;  // a child of the next
    Ref<Picture> _backdrop;
    OrderedMap<Squads::SquadClassType, Sprite*> _backdrops;

    ORVANE_MEMBERS(SquadLoadoutDisplay, (), _icon, _backdrop, _backdrops)
};

/// Shows a cell for each place of the squad. With more troopers than cells it changes nothing, and gives false.
[[nodiscard]] bool TryShowSquad(const std::vector<Ref<SquadLoadoutDisplay>>& cells, const Squads::SquadService& squad);

}  // namespace Veskar::Mirel::Game
