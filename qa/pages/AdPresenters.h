#pragma once

// What the advert panels do, apart from their widgets. A view owns its presenter, and either may go before the service
// or after it.

#include "player/adverts/AdService.h"

namespace Veskar::Core::AdService {

class RewardedAdsPresenter : public Referable {
public:
    struct IRewardedAdsView {
        virtual ~IRewardedAdsView() = default;

        virtual void ShowNoInternetConnection() = 0;
        virtual void AddLogEntry(const std::string& text) = 0;
        virtual std::string RewardedPlacementId() const = 0;
        virtual void ShowUnmapped() = 0;
        virtual void ShowImpressionData(const std::string& text) = 0;
        virtual void DisplaySuccessfulAd() = 0;
        virtual void ResetCallbackButtons() = 0;
        virtual void DisplayFailedAd() = 0;
        virtual void DisplayOnClicked() = 0;
        virtual void DisplayOnCompletedWithReward() = 0;
        virtual void DisplayOnCompletedWithNoReward() = 0;
    };

    /// Tells the view of every rewarded advert from here on, the game's own too.
    RewardedAdsPresenter(IRewardedAdsView& view, AdService& adService);

    void RequestAndShowClicked();

private:
    void OnShow(const std::string& placement, IAdImpressionData& impression);
    void OnShowFailure(const std::string& placement, AdFailure failure);
    void OnClick(const std::string& placement);
    void OnCompletion(const std::string& placement, bool isRewarded);
    void OnNotMappedPlacement(const std::string& placement);

    IRewardedAdsView& _view;
    Ref<AdService> _adService;
};

class InterstitialAdsPresenter : public Referable {
public:
    struct IView {
        virtual ~IView() = default;

        virtual void SetImpressionDataText(const std::string& text) = 0;
        virtual void OnShow() = 0;
        virtual void OnShowFailure() = 0;
        virtual void OnClosed() = 0;
        virtual void OnClick() = 0;
        virtual void OnInterstitialAvailable() = 0;
        virtual void AddLogEntry(const std::string& text) = 0;
        virtual void OnRequestFailure() = 0;
    };

    InterstitialAdsPresenter(IView& view, AdService& adService) : _view(view), _adService(&adService) {}

    void Request();
    void Show(const std::string& placement);

private:
    /// A callback for the service to keep, which does nothing once this presenter is gone.
    template <class... Arguments>
    auto WhileAlive(void (InterstitialAdsPresenter::*handler)(Arguments...)) {
        return [self = Ref(this), handler](Arguments... arguments) {
            if (self) (self.Get()->*handler)(arguments...);
        };
    }

    void OnAvailable();
    void OnRequestFailure() { _view.OnRequestFailure(); }
    void OnShown(IAdImpressionData& impression);
    void OnShowFailure() { _view.OnShowFailure(); }
    void OnClicked(const std::string& placement, const std::string& providerName);
    void OnClosed(const std::string& placement, const std::string& providerName);

    IView& _view;
    Ref<AdService> _adService;
};

}  // namespace Veskar::Core::AdService
