#pragma once

// A chest: its advert button first, grey with a countdown while none is left, then its main button. While it is free
// it has only that, and while nothing else pays for it only the advert's. The "i" lays a note with its odds over the
// chest until the note is tapped.

#include <string>

#include "game/screens/widgets/offers/ShopOfferView.h"

namespace Orvane {
class Picture;
}

namespace Veskar::Mirel::Game::Shop {

class GearChestShopOffer;

class GearChestOfferView final : public ShopOfferView {
public:
    void Setup(const std::shared_ptr<GearChestShopOffer>& offer, const ShopViewServices& services);

    void OnWake() override;
    void OnEnabled() override { ShowInfo(false); }

private:
    void CreatePaymentLabels() override;
    void CreateAdvertLabel();
    void FollowTimers();
    void UpdateCooldown();
    void UpdateDescriptionLabel();
    void ShowInfo(bool isShown);

    GearChestShopOffer& Chest() const;
    bool OffersAdvert() const;
    bool WaitsForAdvert() const;

    Ref<Label> _titleLabel;
    Ref<Label> _descriptionLabel;
    Ref<Picture> _chestOfferImage;
    Ref<SceneObject> _epicGround;  // behind a chest that assures an epic piece
    std::string _availableInKey;   // English; "@@" stands for the time
    Ref<SceneObject> _chestPanel;  // all that the note covers, and the button that opens it
    Ref<Button> _openInfoButton;
    Ref<Button> _infoPanel;
    Ref<Label> _infoLabel;

    std::string _descriptionText;
    Ref<PaymentLabel> _adCooldownLabel;  // there while the advert is waited for

    ORVANE_MEMBERS(GearChestOfferView, (ShopOfferView), _titleLabel, _descriptionLabel, _chestOfferImage, _epicGround,
                   _availableInKey, _chestPanel, _openInfoButton, _infoPanel, _infoLabel)
};

}  // namespace Veskar::Mirel::Game::Shop
