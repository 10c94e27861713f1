#pragma once

// The menu's screen on which leader and troopers are trained. It holds nothing of its own: every row is filled anew
// from the upgrade service, and every attempt to buy a level is followed by a save on the device.

#include "game/screens/menu/FSMenuScreen.h"

namespace Veskar::Mirel::Game::Squads {

class SquadMembersDisplay;

class FMSquadUpgradeScreen final : public FMMenuScreen {
public:
    Ref<Squads::SquadMembersDisplay> SquadMembersDisplay;

    ORVANE_MEMBERS(FMSquadUpgradeScreen, (FMMenuScreen), SquadMembersDisplay)
};

class FSSquadUpgradeScreen final : public FSMenuScreen {
public:
    FSSquadUpgradeScreen(const MainMenuSceneServices& services,
                         Game::MainSceneCameraController& mainSceneCameraController);

protected:
    void OnViewProvided() override;
    void StateEntry_Active() override;
    ProcessResult ProcessMessage(const Framework::Flow::IFlowMessage& message) override;

private:
    /// The one at that place in the service's list.
    void UpgradeSquadMember(std::size_t place);
    void Refresh();
    SquadMembersDisplay& Rows() const;
};

}  // namespace Veskar::Mirel::Game::Squads
