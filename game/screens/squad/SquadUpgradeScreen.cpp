/*
 * Runs the squad screen: it fills the rows from the upgrade service and the account's inventory,
 * and turns button messages into purchases or popups. Messages are matched with members by the
 * input names that the rows gave their buttons. The place found in the service's list then serves
 * for both the member and his row, so the two must keep the same order. `Refresh` runs when the
 * view arrives, on each entry into the active state and after each attempt to buy.
 */
#include "game/screens/squad/SquadUpgradeScreen.h"

#include "framework/flow/views/ViewProviders.h"
#include "game/economy/account/GameAccount.h"
#include "game/progress/upgrades/SquadUpgradeService.h"
#include "game/screens/squad/SquadMemberPopup.h"
#include "game/screens/squad/SquadMembersDisplay.h"

namespace Veskar::Mirel::Game::Squads {

FSSquadUpgradeScreen::FSSquadUpgradeScreen(const MainMenuSceneServices& services,
                                           Game::MainSceneCameraController& mainSceneCameraController)
    : FSMenuScreen(MenuScreen::Squad, services, mainSceneCameraController) {
    _viewProvider = std::make_shared<Framework::Flow::FindMonoInSceneViewProvider<FMSquadUpgradeScreen>>();
}

void FSSquadUpgradeScreen::OnViewProvided() {
    // Before the base class goes on, so that the rows and their button names exist by then.
    Refresh();
    FSMenuScreen::OnViewProvided();
}

void FSSquadUpgradeScreen::StateEntry_Active() {
    Refresh();  // gold may have gone on a refill of energy
    FSMenuScreen::StateEntry_Active();
}

// Tabs are tried first, then energy, then each member's two buttons; what matches none of these
// goes to the base class.
FSSquadUpgradeScreen::ProcessResult FSSquadUpgradeScreen::ProcessMessage(const Framework::Flow::IFlowMessage& message) {
    if (TryFollowTab(message)) return ProcessResult::OK_ActionedExclusive;

    const std::string name = message.AsString();
    if (name == k_energy) {
        ShowEnergyPopup();
        return ProcessResult::OK_ActionedExclusive;
    }

    const auto& members = Services.SquadUpgradeService.GetAllAvailableSquads();
    for (std::size_t place = 0; place < members.size(); ++place) {
        const Upgrades::SquadMember& member = members[place];
        if (name == SquadUpgradeEntry::UpgradeInputName(member)) {
            UpgradeSquadMember(place);
            return ProcessResult::OK_Actioned;
        }
        if (name == SquadUpgradeEntry::PreviewInputName(member)) {
            // The popup gets the level as it is now, together with references to the service and
            // the member's data, which have to last as long as it is open.
            _stack->Push(
                std::make_shared<FSSquadMemberPopup>(Services.SquadUpgradeService, *member.Data, member.State->Level));
            return ProcessResult::OK_ActionedExclusive;
        }
    }
    return FSMenuScreen::ProcessMessage(message);
}

// A refused attempt is saved and refreshed like a successful one, but not animated. The save is
// asked for on the device only.
void FSSquadUpgradeScreen::UpgradeSquadMember(std::size_t place) {
    const auto& [data, state] = Services.SquadUpgradeService.GetAllAvailableSquads()[place];
    const bool isUpgraded = Services.SquadUpgradeService.TryUpgradeSquadMember(*data, *state);
    Account().RequestSave(/*local=*/true, /*remote=*/false);

    Refresh();  // all rows: they share the gold, and one's level may be another's condition
    // The animation must follow `Refresh`, which sets the share that the bar drains to. The other
    // way round, it would head for the share from before the purchase.
    if (isUpgraded) Rows().EntryAt(place).PlayUpgradeAnimation();
}

void FSSquadUpgradeScreen::Refresh() {
    Rows().ShowUpgradeEntries(Services.SquadUpgradeService, Account().Inventory);
}

SquadMembersDisplay& FSSquadUpgradeScreen::Rows() const {
    return *Screen<FMSquadUpgradeScreen>().SquadMembersDisplay;
}

}  // namespace Veskar::Mirel::Game::Squads
