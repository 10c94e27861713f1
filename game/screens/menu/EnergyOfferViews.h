#pragma once

// The two refills of the energy popup. Each shows its offer from `Initialise` until it is hidden, and says why when a
// payment fails. Its buttons speak to `FSEnergyPopup`.

#include <memory>
#include <vector>

#include "game/screens/menu/EnergyOfferPresenters.h"
#include "game/screens/widgets/BannerResponse.h"

namespace Veskar::Mirel::Game::Energy {

class EnergyOfferView : public Component {
public:
    Ref<Transform> BannerResponseRoot;
    std::vector<FailureResponses> FailureResponsesList;

    void SetQuantityText(std::string_view text);

    void OnDisabled() override { _presenter.reset(); }

protected:
    std::unique_ptr<EnergyOfferPresenter> _presenter;

private:
    Ref<Label> _quantityText;

    ORVANE_MEMBERS(EnergyOfferView, (), BannerResponseRoot, FailureResponsesList, _quantityText)
};

class EnergyOfferWithCurrencyView final : public EnergyOfferView {
public:
    void Initialise(CurrencyEnergyOffer& offer, Ref<IBannerResponseHandler> bannerHandler);
    void SetButtonText(std::string_view text);

private:
    Ref<Label> _buttonText;

    ORVANE_MEMBERS(EnergyOfferWithCurrencyView, (EnergyOfferView), _buttonText)
};

class EnergyOfferWithAdWatchView final : public EnergyOfferView {
public:
    void Initialise(AdWatchEnergyOffer& offer, IEnergyService& energyService,
                    Offer::IAdAvailabilityProvider& adAvailability, Ref<IBannerResponseHandler> bannerHandler);
    /// The count and the button that works, or the countdown and the grey one.
    void ShowAdsAsAvailable(bool isAvailable);
    void SetAdWatchesRemainingText(std::string_view text);
    void SetCooldownTimeRemainingText(std::string_view text);
    /// In English. Empty when none is authored.
    std::string GetTextForAdUnavailable() const;

private:
    Ref<Label> _adWatchesRemainingText;
    Ref<Label> _cooldownTimeRemainingText;
    Ref<SceneObject> _adAvailableButton;
    Ref<SceneObject> _adUnavailableButton;

    ORVANE_MEMBERS(EnergyOfferWithAdWatchView, (EnergyOfferView), _adWatchesRemainingText, _cooldownTimeRemainingText,
                   _adAvailableButton, _adUnavailableButton)
};

}  // namespace Veskar::Mirel::Game::Energy
