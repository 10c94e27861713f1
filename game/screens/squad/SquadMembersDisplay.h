#pragma once

// The rows of the squad screen: the leader's own, and a copy of the template for each trooper. Copies stay for the life
// of the scene.

#include <vector>

#include "game/screens/squad/SquadUpgradeEntry.h"

namespace Veskar::Mirel::Game::Squads {

class SquadMembersDisplay final : public Component {
public:
    /// Every member of the service, in its order. The first call makes the rows, so it comes before the screen's view
    /// looks for its buttons.
    void ShowUpgradeEntries(const Upgrades::SquadUpgradeService& service, const CurrencyInventory& inventory);
    /// Of the member at that place in the service's list.
    SquadUpgradeEntry& EntryAt(std::size_t place) const { return *_entries.at(place); }

private:
    SquadUpgradeEntry& MakeEntry(const SquadMemberUpgradeData& data) const;

    Ref<SquadUpgradeEntry> _entryTemplate;  // hidden
    Ref<SceneObject> _entriesParent;
    Ref<SquadUpgradeEntry> _leaderEntry;

    std::vector<Ref<SquadUpgradeEntry>> _entries;  // the leader's among them

    ORVANE_MEMBERS(SquadMembersDisplay, (), _entryTemplate, _entriesParent, _leaderEntry)
};

}  // namespace Veskar::Mirel::Game::Squads
