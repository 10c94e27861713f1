#include "game/shell/GameAppMono.h"

#include "analytics/diagnostics/CrashLoggingService.h"
#include "analytics/diagnostics/PerformanceTrackerService.h"
#include "engine/base/Global.h"
#include "engine/base/Tasks.h"
#include "engine/device/Device.h"
#include "framework/debug/DebugManager.h"
#include "framework/locator/ServiceManager.h"
#include "framework/plugins/PluginManager.h"
#include "framework/service/GameQORVServiceRunner.h"
#include "game/arena/sceneservices/ApplicationPauseService.h"
#include "game/arena/sceneservices/MaterialMapper.h"
#include "game/arena/sceneservices/SettingsData.h"
#include "game/arena/sceneservices/SettingsService.h"
#include "game/common/timescale/TimeScaleService.h"
#include "game/economy/adverts/AdsService.h"
#include "game/progress/telemetry/AnalyticsService.h"
#include "game/shell/AppExtensions.h"
#include "game/shell/GameLocalisationService.h"
#include "game/shell/QORVFileSystems.h"
#include "game/shell/RemoteSettingsDataModels.h"
#include "gmsdk/container/GameManagerService.h"
#include "gmsdk/contentengine/ContentEngineService.h"
#include "gmsdk/remotesettings/RemoteSettingsService.h"
#include "gmsdk/transport/GMConfig.h"
#include "player/audio/AudioModel.h"
#include "player/audio/AudioProvider.h"
#include "player/audio/AudioService.h"
#include "player/consent/ConsentService.h"
#include "player/haptics/HapticFeedbackService.h"
#include "player/haptics/HapticService.h"
#include "player/review/RateUsService.h"
#include "services/connectivityservice/ConnectivityService.h"
#include "services/http/HttpRequestProvider.h"
#include "services/timeservice/TimeService.h"

namespace Veskar::Game {
namespace {

using Core::ConnectivityService::ConnectivityService;
using Core::ContentEngineService::ContentEngineService;
using Core::Haptics::HapticFeedbackService;
using Core::RateUs::RateUsService;
using Core::RemoteSettingsService::RemoteSettingsService;
using Core::TimeService::TimeService;
using Framework::Consent::ConsentService;
using GameManager::GameManagerService;
using Locator = Core::Services::ServiceManager;

constexpr std::uint32_t k_contentRefreshCooldownSeconds = 300;
constexpr const char* k_eventsAcceptHeader = "";  // the game knows no kind of live event

void CreateAndInitialisePluginManager() {
    using enum Framework::Plugins::PluginCategory;
    Framework::Plugins::PluginManager plugins;
    for (const auto category : {Social, Analytics, Debug}) plugins.Initialise(category);
}

void CreateQORVServices(const QORVFileSystems& files, const Framework::Haptics::HapticConfigData& haptics) {
    const auto config = std::make_shared<GameManager::GMConfig>();
    const auto requests = std::make_shared<Core::CommunicationServices::Http::OrvaneHttpRequestProvider>();
    const auto connectivity = std::make_shared<ConnectivityService>(files.Unencrypted, files.Encrypted);
    connectivity->InitialiseDebugOverride();
    const auto time =
        std::make_shared<TimeService>(connectivity, config->GameCode(), requests, files.Unencrypted, files.Encrypted);
    time->CompleteInitialisation();

    const auto sdk =
        std::make_shared<GameManagerService>(config, connectivity, time, files.Unencrypted, files.Encrypted);
    const auto content =
        std::make_shared<ContentEngineService>(connectivity, time, sdk, k_eventsAcceptHeader,
                                               k_contentRefreshCooldownSeconds, files.Unencrypted, files.Encrypted);

    Locator::Add(std::make_shared<Performance::PerformanceTrackerService>());
    Locator::Add(sdk);
    Locator::Add(content);
    Locator::Add(std::make_shared<RemoteSettingsService>(content, RemoteSettingsDataModels::DataModels(),
                                                         "Settings/GameSettings"));
    Locator::Add(time);
    Locator::Add(connectivity);
    Locator::Add(std::make_shared<Core::CrashLoggingService>(std::make_shared<Core::BasicCrashLoggingProvider>()));
    Locator::Add(std::make_shared<RateUsService>(Global<AppExtensions>().Store, files.Unencrypted, files.Encrypted));
    Locator::Add(std::make_shared<HapticFeedbackService>(haptics.MaxConcurrentEffects, haptics.BufferSize));
}

/// The game begins offline, on what the device holds, and plays on whatever comes of connecting.
Task<> GoOnline(GameManagerService& sdk, ContentEngineService& content, RemoteSettingsService& settings) {
    co_await sdk.Connect(true);
    co_await NextFrame();  // by then the clock's request has shown whether there is any way to the server
    co_await sdk.Connect(false);

    co_await content.CompleteInitialisation();
    sdk.OnIdChanged.Subscribe(&content, [&content](const std::string& playerId) {
        // Every connect tells the id, and the same player is to keep what the device holds.
        if (playerId != content.ContentData().UserId) content.SwitchUser();
    });
    co_await settings.CompleteInitialisation();
}

void ReportConsent(Services::Analytics::AnalyticsService& analytics, const ConsentService& consent) {
    analytics.SetUserPropertySource(
        Services::Analytics::UserPropertyGroup::Consent, consent, [&consent](auto& properties) {
            properties.AddOrUpdate("targeted_ads_allowed",
                                   consent.Status() == Framework::Consent::ConsentStatus::Accepted);
        });
}

std::shared_ptr<Framework::Audio::IAudioService> CreateAudioService() {
    namespace Audio = Framework::Audio;
    constexpr bool useUnscaledTime = true;
    return std::make_shared<Audio::AudioService>(std::make_shared<Audio::ResourcesAudioProvider>(),
                                                 std::make_shared<Audio::AudioModel>(), useUnscaledTime);
}

}  // namespace

void GameAppMono::Create() {
    Core::Debug::DebugManager::Initialise();
    AppMono::Create();

    const QORVFileSystems fileSystems(Device::SaveFolder());
    CreateAndInitialisePluginManager();
    CreateQORVServices(fileSystems, *_hapticConfig);
    CreateGameServices(fileSystems);
    GoOnline(*Locator::Get<GameManagerService>(), *Locator::Get<ContentEngineService>(),
             *Locator::Get<RemoteSettingsService>());
}

void GameAppMono::CreateGameServices(const QORVFileSystems& files) {
    Framework::Service::ServiceManager& registry = ServiceManager();
    const AppExtensions& extensions = Global<AppExtensions>();
    const auto& consent = registry.AddNewService<ConsentService>(
        std::make_shared<Framework::Consent::GMConsentProvider>(Locator::Get<GameManagerService>()->ConsentService),
        *_settingsData);
    registry.AddNewService<Framework::Service::GameQORVServiceRunner>();
    registry.AddNewService<GameLocalisationService>(files);
    registry.AddNewService<Services::Analytics::AnalyticsService>(extensions.Attribution, extensions.ProductAnalytics);
    ReportConsent(*registry.GetService<Services::Analytics::AnalyticsService>(), consent);
    registry.AddNewService<Mirel::Game::MaterialMapperService>();
    auto& haptics = registry.AddNewService<Framework::Haptics::HapticService>(*Locator::Get<HapticFeedbackService>());
    haptics.Initialise();
    registry.AddNewService<Services::Ads::AdsService>(extensions.AdvertNetwork, *Locator::Get<ConnectivityService>(),
                                                      *Locator::Get<RemoteSettingsService>(),
                                                      *registry.GetService<Services::Analytics::AnalyticsService>());
    registry.AddNewService<Mirel::Game::Services::TimeScaleService>();
    _audioService = CreateAudioService();
    registry.AddService(_audioService);
    registry.AddNewService<Mirel::Game::SettingsService>(*_audioService, &haptics, _settingsData);
    registry.AddNewService<Mirel::Game::ApplicationPauseService>();
}

}  // namespace Veskar::Game
