/*
 * Connects the shop's layout to the menu's life cycle. Once the view is there, the layout receives
 * the offers and services; on attaching, the payment confirmation and the shop service receive
 * this screen's stack. A gate on the view follows the active state, and messages are tried here
 * before they go to the base class. Each override ends by calling the base, apart from messages
 * that are handled here.
 */
#include "game/screens/shop/ShopScreen.h"

#include "framework/flow/views/ViewProviders.h"
#include "framework/locator/ServiceManager.h"
#include "game/economy/gear/GearService.h"
#include "game/economy/payment/ICurrencySpendConfirmationRequester.h"
#include "game/economy/shop/ShopService.h"
#include "game/screens/shop/ShopLayout.h"
#include "game/screens/widgets/BannerResponse.h"
#include "game/screens/widgets/offers/ShopButton.h"
#include "services/timeservice/TimeService.h"

namespace Veskar::Mirel::Game {

FSShopScreen::FSShopScreen(const MainMenuSceneServices& services,
                           Game::MainSceneCameraController& mainSceneCameraController)
    : FSMenuScreen(MenuScreen::Shop, services, mainSceneCameraController) {
    _viewProvider = std::make_shared<Framework::Flow::FindMonoInSceneViewProvider<FMShopScreen>>();
}

void FSShopScreen::OnViewProvided() {
    Shop::ShopService& shop = Services.ShopService;
    // The shop service fills two roles, as the source of offers and as the one that reports
    // changes to them. The layout is set up before the base class's own step runs.
    Screen<FMShopScreen>().ShopLayout->Setup(
        shop.GetShopDataModel(),
        {.OfferProvider = shop,
         .OfferUpdater = shop,
         .GearIconProvider = Services.GearService,
         .PurchasesCountProvider = shop.GetShopPurchaseSaveData(),
         .TimeProvider = *Core::Services::ServiceManager::Get<Core::TimeService::TimeService>(),
         .BannerResponseHandler = *Services.BannerResponseHandler});
    FSMenuScreen::OnViewProvided();
}

void FSShopScreen::StateEntry_Attaching() {
    // Both receive the stack before the base class goes on with attaching, so it is in place for
    // popups they ask for later.
    Services.CurrencySpendConfirmationRequester.SetFlowStack(_stack);
    Services.ShopService.SetFlowStack(_stack);
    Services.ShopService.UpdatePackSeen();
    UpdateNewBadgeGearIcon();
    FSMenuScreen::StateEntry_Attaching();
}

void FSShopScreen::StateEntry_Attached() {
    UpdateNewBadgeGearIcon();  // a chest may have been opened
    FSMenuScreen::StateEntry_Attached();
}

void FSShopScreen::StateEntry_Active() {
    Screen<FMShopScreen>().PressGate->SetOpen(true);
    FSMenuScreen::StateEntry_Active();
}

void FSShopScreen::TransitionAction_Deactivate() {
    // Closed before the base class begins its own part of the deactivation, so the gate is already
    // shut during that step.
    Screen<FMShopScreen>().PressGate->SetOpen(false);
    FSMenuScreen::TransitionAction_Deactivate();
}

FSShopScreen::ProcessResult FSShopScreen::ProcessMessage(const Framework::Flow::IFlowMessage& message) {
    // Tabs come first, then the energy message. Both are reported as handled exclusively, and
    // everything else is left to the base class.
    if (TryFollowTab(message)) return ProcessResult::OK_ActionedExclusive;
    if (message.AsString() != k_energy) return FSMenuScreen::ProcessMessage(message);
    ShowEnergyPopup();
    return ProcessResult::OK_ActionedExclusive;
}

void FSShopScreen::UpdateNewBadgeGearIcon() {
    // The shop's own badge is held off on this screen; only the gear badge depends on the player's
    // state.
    Screen().SetBadges(HasNewGearDisplay(), /*hasNewShopItem=*/false);
}

}  // namespace Veskar::Mirel::Game
