#include "game/shell/startup/FSLoadingScreen.h"

#include "analytics/diagnostics/PerformanceTrackerService.h"
#include "engine/base/Clock.h"
#include "engine/reflect/Enums.h"
#include "framework/flow/views/ViewProviders.h"
#include "framework/logging/LogUtils.h"
#include "game/shell/cloud/OrvaneRemoteData.h"
#include "game/shell/startup/FMLoadingScreen.h"
#include "game/shell/startup/ForceUpdatePopup.h"

namespace Veskar::Mirel::Game {
namespace {

using Framework::Logging::LogUtils;

constexpr float k_loadingDuration = 2;  // seconds

// The shares of it at which the bar waits.
constexpr float k_remoteConfigPauseTime = 0.7f;
constexpr float k_remoteSettingsPauseTime = 0.75f;

}  // namespace

FSLoadingScreen::FSLoadingScreen(LoadingScreenServices services) : _services(std::move(services)) {
    _viewProvider = std::make_shared<Framework::Flow::FindMonoInSceneViewProvider<FMLoadingScreen>>();
}

void FSLoadingScreen::OnViewProvided() {
    ViewAs<FVLoadingScreen>()->Setup(k_loadingDuration);
    FSBase::OnViewProvided();
}

void FSLoadingScreen::StateEntry_Attaching() {
    IRemoteForceVersionProvider& provider = *_services.VersionProvider;
    provider.OnConfigFetched.Subscribe(this, &FSLoadingScreen::OnConfigFetched);
    provider.OnFetchFailed.Subscribe(this, &FSLoadingScreen::OnFetchFailed);
    provider.FetchRemoteSettingsAsync();
    FSBase::StateEntry_Attaching();
}

void FSLoadingScreen::StateUpdate_Active() {
    FSBase::StateUpdate_Active();
    _timer += Clock::FrameTime();

    const bool hasConfig = HasConfigRequestEnded();
    HoldProgress(hasConfig);
    if (!hasConfig) return;

    if (std::exchange(_isUpdateDue, false)) {
        _stack->Push(std::make_shared<FSForceUpdatePopup>(_services.OpenStorePage));
    } else if (_timer > k_loadingDuration && !std::exchange(_hasLeft, true)) {
        Leave();
    }
}

void FSLoadingScreen::OnConfigFetched(const std::optional<VersionSettings>& settings) {
    StopListening();
    if (settings) CheckVersion(*settings, "Remote");
}

void FSLoadingScreen::OnFetchFailed(const std::optional<VersionSettings>& settings) {
    StopListening();
    if (!settings) return LogUtils::WarningLog("No Appropriate Version Settings Founds");

    CheckVersion(*settings, "Local");
    LogUtils::WarningLog("Unable to fetch remote config data");
}

void FSLoadingScreen::CheckVersion(const VersionSettings& settings, std::string_view source) {
    const std::optional<Version> current = Veskar::Game::OrvaneRemoteData::GetCurrentVersion();
    const std::optional<Version>& minimum = settings.ForcedMinVersion;
    if (!current || !minimum) return;

    LogUtils::DebugLog(
        Format("Current version: {0}, {1} Min Version: {2}", current->ToString(), source, minimum->ToString()));
    _isUpdateDue = *current < *minimum;
}

void FSLoadingScreen::StopListening() {
    _services.VersionProvider->OnConfigFetched.UnsubscribeAll(this);
    _services.VersionProvider->OnFetchFailed.UnsubscribeAll(this);
}

bool FSLoadingScreen::HasConfigRequestEnded() {
    const ConfigRequestStatus status = _services.VersionProvider->RequestStatus();
    if (std::exchange(_loggedStatus, status) != status)
        LogUtils::DebugLog(Format("Config Request Status: {0}", EnumName(status)));
    return status == ConfigRequestStatus::Failed || status == ConfigRequestStatus::Success;
}

void FSLoadingScreen::HoldProgress(bool hasConfig) {
    FVLoadingScreen& view = *ViewAs<FVLoadingScreen>();
    if (hasConfig && _services.HasDataFromRemote()) return view.SetMaxLoadPercentage(1);

    const float hold = hasConfig ? k_remoteSettingsPauseTime : k_remoteConfigPauseTime;
    _timer = std::min(_timer, hold * k_loadingDuration);
    view.SetMaxLoadPercentage(hold);
}

void FSLoadingScreen::Leave() {
    if (auto* performance = Core::Services::ServiceManager::Get<Performance::PerformanceTrackerService>()) {
        performance->OnApplicationLoadingComplete();
        performance->StartGameplayTracking();
    }

    if (_services.IsFtueDue()) {
        _services.TransitionData->TransitionView = ViewAs<FVLoadingScreen>()->SetFtueRequirements();
        _stack->Push(_services.MakeFtueTransition());
    } else {
        Scenes::Load(MainSceneName);
        TryBusy();
    }
}

}  // namespace Veskar::Mirel::Game
