#pragma once

#include "player/ui/MultiSelectDropdown.h"

namespace Veskar::Mirel::Game::Squads {
struct TrooperData;
}

namespace Veskar::Mirel::Game {

/// A button that names the ticked troopers, and opens and closes their list.
class TroopersMultiSelectDropdown final : public Mirel::Utils::MultiSelectDropdown<Squads::TrooperData*> {
public:
    void OnEnabled() override;
    void OnDisabled() override;

protected:
    void Refresh() override;

private:
    void ToggleList() { _scrollParent->SetActive(!_scrollParent->IsActiveSelf()); }

    Ref<Label> _label;
    Ref<Button> _dropListButton;

    ORVANE_MEMBERS(TroopersMultiSelectDropdown, (Mirel::Utils::MultiSelectDropdown<Squads::TrooperData*>), _label,
                   _dropListButton)
};

}  // namespace Veskar::Mirel::Game
