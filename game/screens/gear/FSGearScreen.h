#pragma once

// The hero between what he wears, above the list of all that he does not. Any tile opens its piece's popup, and the
// screen is filled anew whenever a popup has gone. It saves on the device when it is left.

#include <vector>

#include "game/economy/gear/GearPiece.h"
#include "game/screens/menu/FSMenuScreen.h"

namespace Veskar::Mirel::Game {

class FSGearScreen final : public FSMenuScreen {
public:
    FSGearScreen(const MainMenuSceneServices& services, Game::MainSceneCameraController& mainSceneCameraController);

protected:
    void OnViewProvided() override;
    void StateEntry_Active() override;
    void StateExit_Detaching() override;
    ProcessResult ProcessMessage(const Framework::Flow::IFlowMessage& message) override;

private:
    void ShowUnequippedGear();
    /// The piece whose tile sends that message; no piece for any other message.
    GearPiece PieceOf(std::string_view message) const;

    std::vector<GearPiece> _currentGearPiecesDisplay;
};

}  // namespace Veskar::Mirel::Game
