#pragma once

// One pack at a time: its picture, what it holds, and its price. A refused purchase says nothing.

#include <memory>

#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"

namespace Orvane {
class Button;
class Label;
class Picture;
}  // namespace Orvane

namespace Veskar::Mirel::Game::Shop {

class RewardsGrid;
class ShopOffer;
struct ShopViewServices;

class PackOfferView final : public Component {
public:
    static constexpr const char* k_eventContext = "PackOfferView";

    /// In place of the pack that it showed. It owns the offer from now on.
    void Setup(std::shared_ptr<ShopOffer> offer, const ShopViewServices& services);

    void OnWake() override;

private:
    void TryReset();
    void ShowPurchasesRemaining(int remaining);
    void OnPurchaseButtonPressed();

    Ref<Label> _descriptionLabel;
    Ref<Label> _costLabel;
    Ref<SceneObject> _purchasesRemainingRoot;
    Ref<Label> _purchasesRemainingLabel;
    Ref<RewardsGrid> _rewardsGrid;
    Ref<Picture> _backgroundImage;
    Ref<Picture> _foregroundImage;
    Ref<Button> _purchaseButton;
    std::shared_ptr<ShopOffer> _shopOffer;

    ORVANE_MEMBERS(PackOfferView, (), _descriptionLabel, _costLabel, _purchasesRemainingRoot, _purchasesRemainingLabel,
                   _rewardsGrid, _backgroundImage, _foregroundImage, _purchaseButton)
};

}  // namespace Veskar::Mirel::Game::Shop
