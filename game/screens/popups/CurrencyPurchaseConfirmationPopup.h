#pragma once

// Shows what an offer gives and what it costs. It pops itself before it passes the answer on, so whatever that pushes
// comes when the popup has gone.

#include <functional>

#include "framework/flow/FSBase.h"
#include "game/economy/payment/ICurrencySpendConfirmationRequester.h"
#include "game/screens/popups/FVPopup.h"

namespace Orvane {
class Label;
class Picture;
class Sprite;
}  // namespace Orvane

namespace Veskar::Mirel::MainMenu::UI {

class FMCurrencyPurchaseConfirmationPopup final : public Framework::Flow::FMBaseUI {
public:
    /// Null for no picture.
    void SetRewardImage(Sprite* sprite);
    void SetRewardQuantity(int quantity);
    void SetQuantityVisibility(bool isVisible);
    void SetBonusQuantity(int quantity);
    void SetBonusVisibility(bool isVisible);
    void SetButtonText(std::string_view text);

    std::shared_ptr<Framework::Flow::IFlowView> GetFlowView() override;

private:
    Ref<Picture> _rewardImage;
    Ref<Label> _quantityText;
    Ref<SceneObject> _bonusGroup;
    Ref<Label> _bonusText;
    Ref<Label> _buttonText;

    ORVANE_MEMBERS(FMCurrencyPurchaseConfirmationPopup, (FMBaseUI), _rewardImage, _quantityText, _bonusGroup,
                   _bonusText, _buttonText)
};

using FVCurrencyPurchaseConfirmationPopup = FVPopup<FMCurrencyPurchaseConfirmationPopup>;

class FSCurrencyPurchaseConfirmationPopup final : public Framework::Flow::FSBase {
public:
    FSCurrencyPurchaseConfirmationPopup(Game::Shop::CurrencySpendConfirmationModel model,
                                        std::function<void()> onSpendConfirmed, std::function<void()> onSpendDeclined);

protected:
    void OnViewProvided() override;
    ProcessResult ProcessMessage(const Framework::Flow::IFlowMessage& message) override;

private:
    Game::Shop::CurrencySpendConfirmationModel _model;
    std::function<void()> _onSpendConfirmed;
    std::function<void()> _onSpendDeclined;
};

}  // namespace Veskar::Mirel::MainMenu::UI
