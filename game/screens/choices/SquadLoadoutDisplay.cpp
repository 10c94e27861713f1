/*
 * Fills the squad strip cell by cell, from the front, with the troopers that stand.
 */
#include "game/screens/choices/SquadLoadoutDisplay.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Picture.h"
#include "game/arena/squad/SquadService.h"
#include "game/arena/squad/TrooperController.h"

namespace Veskar::Mirel::Game {

void SquadLoadoutDisplay::Set(const TrooperData& trooper) {
    _icon->SetSprite(trooper.MiniatureIcon);
    _backdrop->SetSprite(_backdrops[trooper.SquadClassType]);
    _backdrop->GetObject().SetActive(true);
}

void SquadLoadoutDisplay::SetEmpty() {
    // The icon is a child of the backdrop and vanishes with it; Set must switch the backdrop on
    // again.
    _backdrop->GetObject().SetActive(false);
}

bool TryShowSquad(const std::vector<Ref<SquadLoadoutDisplay>>& cells, const Squads::SquadService& squad) {
    const std::vector troopers = squad.StandingTroopers();
    // Checked before any cell is touched, so a refusal leaves the strip whole.
    if (troopers.size() > cells.size()) return false;

    for (int place = 0; place < std::ssize(cells); ++place) {
        // With five cells, a squad size of 4 and two troopers, cells 0 and 1 are filled, 2 and 3
        // are empty, and 4 is hidden.
        cells[place]->GetObject().SetActive(place < squad.GetMaxSquadSize());
        if (place < std::ssize(troopers))
            cells[place]->Set(troopers[place]->GetTrooperData());
        else
            cells[place]->SetEmpty();
    }
    return true;
}

}  // namespace Veskar::Mirel::Game
