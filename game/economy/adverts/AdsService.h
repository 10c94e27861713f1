#pragma once

// The game's layer over the shared ad service, which it makes and puts into the static locator. It gives the outcome
// of an advert to the one offer that asked for it, and tells analytics of every advert.

#include <memory>
#include <optional>

#include "engine/base/Ref.h"
#include "game/economy/adverts/IAdsService.h"

namespace Veskar::Core {
namespace AdService {
class AdService;
struct IMediationSdk;
}  // namespace AdService
namespace ConnectivityService {
struct IConnectivityService;
}
namespace RemoteSettingsService {
struct IRemoteSettingsService;
}
}  // namespace Veskar::Core

namespace Veskar::Game::Services::Analytics {
struct IGameEvents;
}

namespace Veskar::Game::Services::Ads {

class AdsService final : public IAdsService, public Referable {
public:
    /// `network` may be null.
    AdsService(std::shared_ptr<Core::AdService::IMediationSdk> network,
               const Core::ConnectivityService::IConnectivityService& connectivityService,
               Core::RemoteSettingsService::IRemoteSettingsService& remoteSettingsService,
               Analytics::IGameEvents& analyticsService);

    void Initialise(const std::string& userId) override;
    void RequestAndShowAd(const std::string& placementId, AdCallback onCompleted, PlacementCallback onFailed) override;
    void RequestInterstitialAd(AdCallback onInterstitialAvailable, AdCallback onInterstitialFailed) override;
    void ShowInterstitial(const std::string& placementId, InterstitialCallbacks callbacks) override;

private:
    struct Request {
        std::string PlacementId;
        AdCallback OnCompleted;
        PlacementCallback OnFailed;
        double AskedAt;  // unscaled
    };
    enum class Answer { None, Completed, Failed };

    void OnAdvertClick(const std::string& placement);
    void OnAdvertShow(const std::string& placement, Core::AdService::IAdImpressionData& impression);
    void OnAdvertShowFailure(const std::string& placement, Core::AdService::AdFailure reason);
    void OnAdvertCompletion(const std::string& placement, bool success);
    void OnAdvertAvailable(const std::string& placement);
    void OnAdvertUnavailable(const std::string& placement, Core::AdService::AdFailure reason);
    void EndRequest(Answer answer);

    std::shared_ptr<Core::AdService::AdService> _adService;
    Analytics::IGameEvents& _analyticsService;
    std::optional<Request> _request;  // the rewarded one that is open
};

}  // namespace Veskar::Game::Services::Ads
