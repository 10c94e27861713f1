/*
 * Keeps one row for each member of the upgrade service and refills the rows on every call. Rows
 * are matched to members by place alone, so the service's order must stay the same once they are
 * made.
 */
#include "game/screens/squad/SquadMembersDisplay.h"

#include "engine/scene/Copy.h"
#include "game/progress/upgrades/SquadUpgradeService.h"

namespace Veskar::Mirel::Game::Squads {

void SquadMembersDisplay::ShowUpgradeEntries(const SquadUpgradeService& service, const CurrencyInventory& inventory) {
    const auto& members = service.GetAllAvailableSquads();
    for (std::size_t place = 0; place < members.size(); ++place) {
        if (place == _entries.size()) _entries.emplace_back(MakeEntry(*members[place].Data));
        _entries[place]->Initialise(members[place], service, inventory);
    }
}

SquadUpgradeEntry& SquadMembersDisplay::MakeEntry(const SquadMemberUpgradeData& data) const {
    // The leader's row is already in the scene and is neither copied nor renamed. A second leader
    // would get this same row and overwrite the first.
    if (data.IsLeader()) return *_leaderEntry;

    SquadUpgradeEntry& entry = Instantiate(*_entryTemplate, {.Parent = _entriesParent.Get(), .Active = true});
    entry.GetObject().SetName(data.SquadId);
    return entry;
}

}  // namespace Veskar::Mirel::Game::Squads
