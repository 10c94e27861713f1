#pragma once

// The shop among the screens of the menu. It only lays the offers out: they take their price, pay, and ask for their
// popups by themselves, on the stack that it gives them. Its buttons count while it is active, and at no other time.

#include "game/screens/menu/FSMenuScreen.h"

namespace Veskar::Mirel::Game {

namespace Shop {
class ShopLayout;
class ShopPressGate;
}  // namespace Shop

class FMShopScreen final : public FMMenuScreen {
public:
    Ref<Shop::ShopLayout> ShopLayout;
    Ref<Shop::ShopPressGate> PressGate;

    ORVANE_MEMBERS(FMShopScreen, (FMMenuScreen), ShopLayout, PressGate)
};

class FSShopScreen final : public FSMenuScreen {
public:
    FSShopScreen(const MainMenuSceneServices& services, Game::MainSceneCameraController& mainSceneCameraController);

private:
    void OnViewProvided() override;
    void StateEntry_Attaching() override;
    void StateEntry_Attached() override;
    void StateEntry_Active() override;
    void TransitionAction_Deactivate() override;
    ProcessResult ProcessMessage(const Framework::Flow::IFlowMessage& message) override;

    void UpdateNewBadgeGearIcon();
};

}  // namespace Veskar::Mirel::Game
