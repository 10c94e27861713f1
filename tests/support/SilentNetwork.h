/*
 * Takes the place of the advert SDK in tests. It keeps the listener it is given, counts starts and
 * shows, and ignores the rest, so a test plays the network's part by calling `Report`.
 */
#pragma once

#include "player/adverts/IMediationSdk.h"

namespace Veskar::Core::AdService {

/// Reports what the test tells it to.
struct SilentNetwork final : IMediationSdk {
    using Text = const std::string&;

    void SetListener(Listener listener) override { Report = std::move(listener); }
    void Init(Text, const std::vector<MediationAdUnit>&) override { ++Initialisations; }
    void SetUserId(Text) override {}
    void SetConsent(bool) override {}
    void SetMetaData(Text, Text) override {}
    void SetAdaptersDebug(bool) override {}
    void ValidateIntegration() override {}
    void LaunchTestSuite() override {}
    bool IsRewardedVideoAvailable() const override { return true; }
    // No event follows by itself: the advert goes on only when the test calls `Report`.
    void ShowRewardedVideo(Text) override { ++Shows; }
    void LoadInterstitial() override {}
    void ShowInterstitial(Text) override {}

    Listener Report;
    int Initialisations = 0;
    int Shows = 0;
};

}  // namespace Veskar::Core::AdService
