#include "game/screens/menu/TroopersMultiSelectDropdown.h"

#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "game/arena/troopers/TrooperData.h"

namespace Veskar::Mirel::Game {

void TroopersMultiSelectDropdown::OnEnabled() {
    _dropListButton->OnClick().Subscribe(this, &TroopersMultiSelectDropdown::ToggleList);
}

void TroopersMultiSelectDropdown::OnDisabled() {
    if (_dropListButton) _dropListButton->OnClick().Unsubscribe(this, &TroopersMultiSelectDropdown::ToggleList);
}

void TroopersMultiSelectDropdown::Refresh() {
    std::vector<std::string> names;
    for (const Squads::TrooperData* trooper : SelectedValues()) names.push_back(trooper->Name());
    _label->SetText(names.empty() ? "None" : Join(names, ", "));
}

}  // namespace Veskar::Mirel::Game
