#pragma once

// What the game needs of an advert network. It is called on the main thread, and may answer on any.

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace Veskar::Core::AdService {

enum class MediationAdUnit { RewardedVideo, Interstitial };

enum class MediationEventType {
    RewardedAdOpened,
    RewardedAdClicked,
    RewardedAdClosed,
    RewardedAdRewarded,
    RewardedAdShowFailed,
    InterstitialAdReady,
    InterstitialAdLoadFailed,
    InterstitialAdClicked,
    InterstitialAdShowFailed,
    InterstitialAdClosed,
    ImpressionDataReady,
};

struct MediationImpression {
    std::string AllData;  // the network's own text of all this
    std::string Placement;
    std::string CreativeId;
    std::string InstanceId;
    std::string InstanceName;
    std::string AdUnit;
    std::string AdFormat;
    std::string AdNetwork;                  // that supplied the advert
    std::optional<double> Revenue;          // US dollars
    std::optional<double> LifetimeRevenue;  // US dollars
    std::string Precision;
    std::string AbGroup;
    std::string AuctionId;
    std::string MediationAdUnitName;
    std::string MediationAdUnitId;
    std::string Country;
    std::string SegmentName;
    std::string EncryptedCPM;
    std::optional<int> ConversionValue;
};

struct MediationProviderEvent {
    MediationEventType Type;
    std::string Placement;  // the ad id
    int ErrorCode = 0;      // of a failure
    MediationImpression Impression;
    std::string AuctionId;  // the same in all reports of one advert; empty if the network does not tell them apart
};

struct IMediationSdk {
    using Listener = std::function<void(MediationProviderEvent)>;

    virtual ~IMediationSdk() = default;

    virtual void SetListener(Listener listener) = 0;
    virtual void Init(const std::string& appKey, const std::vector<MediationAdUnit>& adUnits) = 0;
    virtual void SetUserId(const std::string& userId) = 0;
    virtual void SetConsent(bool hasConsent) = 0;
    virtual void SetMetaData(const std::string& key, const std::string& value) = 0;
    virtual void SetAdaptersDebug(bool isOn) = 0;
    virtual void ValidateIntegration() = 0;
    virtual void LaunchTestSuite() = 0;

    virtual bool IsRewardedVideoAvailable() const = 0;
    virtual void ShowRewardedVideo(const std::string& placement) = 0;
    virtual void LoadInterstitial() = 0;
    virtual void ShowInterstitial(const std::string& placement) = 0;
};

}  // namespace Veskar::Core::AdService
