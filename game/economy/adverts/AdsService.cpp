#include "game/economy/adverts/AdsService.h"

#include "engine/base/Clock.h"
#include "engine/device/Lifecycle.h"
#include "engine/reflect/Enums.h"
#include "framework/logging/LogUtils.h"
#include "game/economy/account/SessionTelemetry.h"
#include "game/economy/account/StoredCount.h"
#include "game/economy/events/GameEvents.h"
#include "game/economy/events/IGameEvents.h"
#include "player/adverts/AdService.h"
#include "player/adverts/MediationProvider.h"

namespace Veskar::Game::Services::Ads {
namespace {

namespace Shared = Core::AdService;
using Analytics::SessionTelemetry;
using Framework::Logging::LogUtils;

/// For so long, a request that has no answer yet holds back the next. An advert covers every button: whoever asks for
/// another after this time sees none, or has just closed it.
constexpr double k_secondsToAnswer = 10;

void ReportUnmappedPlacement(const std::string& placement) {
    LogUtils::WarningLog(Format("AdsService: Unmapped placement id(`{0}`)", placement));
}

void CountAdvert(Analytics::IGameEvents& analytics, decltype(&SessionTelemetry::AdsSeen) record,
                 const std::string& key) {
    if (SessionTelemetry* session = analytics.GetSessionTelemetry())
        SessionTelemetry::RecordSessionAd(session->*record, key);
}

}  // namespace

AdsService::AdsService(std::shared_ptr<Shared::IMediationSdk> network,
                       const Core::ConnectivityService::IConnectivityService& connectivityService,
                       Core::RemoteSettingsService::IRemoteSettingsService& remoteSettingsService,
                       Analytics::IGameEvents& analyticsService)
    : _adService(std::make_shared<Shared::AdService>(
          std::make_shared<Shared::MediationProvider>(std::move(network)),
          std::make_shared<Shared::AdPlacementsProvider>(remoteSettingsService, ReportUnmappedPlacement),
          connectivityService)),
      _analyticsService(analyticsService) {
    Core::Services::ServiceManager::Add(_adService);

    _adService->OnClick.Subscribe(this, &AdsService::OnAdvertClick);
    _adService->OnShow.Subscribe(this, &AdsService::OnAdvertShow);
    _adService->OnShowFailure.Subscribe(this, &AdsService::OnAdvertShowFailure);
    _adService->OnNotMappedPlacement.Subscribe(this, [this] { EndRequest(Answer::Failed); });
    _adService->OnCompletion.Subscribe(this, &AdsService::OnAdvertCompletion);
    _adService->OnAvailable.Subscribe(this, &AdsService::OnAdvertAvailable);
    _adService->OnUnavailable.Subscribe(this, &AdsService::OnAdvertUnavailable);

    // While an advert is a screen of its own, the game is paused, and hears of the end only some time after its return.
    Lifecycle::OnPause().Subscribe(this, [this] {
        if (_request) _request->AskedAt = Clock::RunningTime();
    });
}

void AdsService::Initialise(const std::string& userId) {
    _adService->SetUserId(userId);
    _adService->Initialise();
}

void AdsService::RequestAndShowAd(const std::string& placementId, AdCallback onCompleted, PlacementCallback onFailed) {
    const double now = Clock::UnscaledTime();
    if (_adService->IsAwaitingReward() || (_request && now < _request->AskedAt + k_secondsToAnswer)) return;

    _request = Request{placementId, std::move(onCompleted), std::move(onFailed), now};
    _adService->TryRequestAndShow(placementId, [this](const std::string&) { EndRequest(Answer::None); });
}

void AdsService::EndRequest(Answer answer) {
    // It is over before it is answered, so that the answer may ask for the next advert.
    const std::optional<Request> request = std::exchange(_request, std::nullopt);
    if (!request) return;

    if (answer == Answer::Completed) Shared::Notify(request->OnCompleted);
    if (answer == Answer::Failed) Shared::Notify(request->OnFailed, request->PlacementId);
}

void AdsService::RequestInterstitialAd(AdCallback onInterstitialAvailable, AdCallback onInterstitialFailed) {
    _adService->RequestInterstitialAd(std::move(onInterstitialAvailable), std::move(onInterstitialFailed));
}

void AdsService::ShowInterstitial(const std::string& placementId, InterstitialCallbacks callbacks) {
    _adService->ShowInterstitial(placementId, std::move(callbacks));
}

void AdsService::OnAdvertClick(const std::string& placement) {
    CountAdvert(_analyticsService, &SessionTelemetry::AdsClicked, placement);
}

void AdsService::OnAdvertShow(const std::string& placement, Shared::IAdImpressionData& impression) {
    const auto* mediated = dynamic_cast<const Shared::IsImpressionData*>(&impression);
    if (!mediated) {
        LogUtils::WarningLog(
            Format("AdsService: OnAdvertShow(`{0}`) adImpressionData is not IsImpressionData", placement));
        return;
    }
    CountAdvert(_analyticsService, &SessionTelemetry::AdsShown, mediated->AdProviderName());
    _analyticsService.SendEvent(Analytics::AdWatchEvent(Analytics::AdWatchTelemetry(placement, mediated->Details())));
}

void AdsService::OnAdvertShowFailure(const std::string& placement, Shared::AdFailure reason) {
    if (!_request) return;

    LogUtils::WarningLog(
        Format("GameAdsService: TryRequestAndShow() onShowFailureHandler(`{0}`) with failure reason`{1}`", placement,
               EnumName(reason)));
    EndRequest(Answer::Failed);
}

void AdsService::OnAdvertCompletion(const std::string& placement, bool success) {
    _analyticsService.SendEvent(Analytics::AdReturnedEvent());
    CountAdvert(_analyticsService, &SessionTelemetry::AdsSeen, placement);

    if (_request && !success) {
        LogUtils::WarningLog(
            Format("AdsService: TryRequestAndShow() onAdCompletionHandler(`{0}`) completed unsuccessfully", placement));
    }
    EndRequest(success ? Answer::Completed : Answer::Failed);
}

void AdsService::OnAdvertAvailable(const std::string& placement) {
    CountAdvert(_analyticsService, &SessionTelemetry::AdsRequested, placement);
}

void AdsService::OnAdvertUnavailable(const std::string& placement, Shared::AdFailure reason) {
    const std::string name = EnumName(reason);
    LogUtils::WarningLog(Format("AdsService: OnAdvertUnavailable(`{0}`), reason: {1}", placement, name));
    if (SessionTelemetry* session = _analyticsService.GetSessionTelemetry())
        session->AdsUnfilled = Mirel::Game::OneMore(session->AdsUnfilled);
    if (!_request) return;

    LogUtils::WarningLog(Format("AdsService: TryRequestAndShow() onUnavailableHandler(`{0}`) with failure reason`{1}`",
                                placement, name));
    EndRequest(Answer::None);
}

}  // namespace Veskar::Game::Services::Ads
