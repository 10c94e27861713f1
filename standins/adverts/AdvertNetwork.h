#pragma once

// Plays the part of the advert network. Once initialised it always has an advert, the `AdvertPanel`. Like a real one it
// reports from another thread: opened, impression, rewarded, closed. Nothing leaves the machine, and nothing is earned.

#include "engine/base/Ref.h"
#include "engine/base/Task.h"
#include "player/adverts/IMediationSdk.h"

namespace Veskar::StandIns {

class AdvertNetwork final : public Core::AdService::IMediationSdk, public Referable {
public:
    static constexpr const char* Name = "local";

    explicit AdvertNetwork(std::optional<int> failureCode = {}) : FailureCode(failureCode) {}

    void SetListener(Listener listener) override { _listener = std::move(listener); }
    void Init(const std::string&, const std::vector<Core::AdService::MediationAdUnit>&) override {
        _isInitialised = true;
    }
    void SetUserId(const std::string&) override {}
    void SetConsent(bool) override {}
    void SetMetaData(const std::string&, const std::string&) override {}
    void SetAdaptersDebug(bool) override {}
    void ValidateIntegration() override {}
    void LaunchTestSuite() override {}

    bool IsRewardedVideoAvailable() const override { return _isInitialised; }
    void ShowRewardedVideo(const std::string& placement) override { Show(placement, true); }
    void LoadInterstitial() override;
    void ShowInterstitial(const std::string& placement) override { Show(placement, false); }

    /// While it is set, every show fails with it.
    std::optional<int> FailureCode;

private:
    using Reports = std::vector<Core::AdService::MediationProviderEvent>;

    Task<> Show(std::string placement, bool isRewarded);
    Task<> Report(Reports reports) const;

    Listener _listener;
    int _shownCount = 0;
    bool _isInitialised = false;
    bool _isShowing = false;
};

}  // namespace Veskar::StandIns
