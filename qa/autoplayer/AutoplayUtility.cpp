/*
 * Helpers through which scripted tasks look at the scene, press buttons and set arena progress.
 * The two that act return false when they could not, so a caller can try again later.
 */
#include "qa/autoplayer/AutoplayUtility.h"

#include "framework/flow/views/FIButton.h"
#include "game/economy/account/ArenaAccountProgression.h"
#include "game/economy/account/GameAccount.h"
#include "game/economy/saving/GameAccountService.h"

namespace TestAutomation::AutoplayUtility {

bool IsSceneActive(std::string_view sceneID) {
    return Orvane::Scenes::ActiveName() == sceneID;
}

bool TryPressFIButtonInSceneByID(std::string_view buttonID) {
    namespace Flow = Veskar::Framework::Flow;
    for (Flow::FIButton* button : Orvane::Scenes::FindComponents<Flow::FIButton>()) {
        // A button of the right name that is not interactive is passed over, and the search goes
        // on to others of that name.
        if (button->Name() != buttonID || button->EffectiveState() != Flow::FlowInputState::Interactive) continue;
        button->ForcePress();
        return true;
    }
    return false;
}

bool TrySetArena(int arenaCompleted) {
    const auto* accounts = GetServiceOfType<Veskar::Mirel::Game::GameAccountService>();
    // Without this check the account used below might not be there yet.
    if (!accounts || !accounts->IsReady()) return false;

    accounts->ActiveAccount()->ArenaAccountProgression.CompleteArena(arenaCompleted);
    return true;
}

}  // namespace TestAutomation::AutoplayUtility
