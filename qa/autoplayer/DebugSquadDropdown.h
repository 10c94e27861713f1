#pragma once

#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"
#include "engine/ui/controls/Dropdown.h"
#include "framework/flow/views/FIButton.h"

namespace Veskar::Mirel::Game {

/// Lists the troopers, and lets a button send the name of the chosen one as its message.
class DebugSquadDropdown final : public Component {
public:
    static constexpr const char* k_TroopersDataPath = "Data/Squads";

    Ref<Orvane::Dropdown> Dropdown;
    Ref<Framework::Flow::FIButton> TargetButton;

    void SelectCurrentOption();

    void OnStart() override;

    ORVANE_MEMBERS(DebugSquadDropdown, (Component), Dropdown, TargetButton)
};

}  // namespace Veskar::Mirel::Game
