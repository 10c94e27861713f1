/*
 * Builds the program's long-lived services in one pass of Create and wires them together. The
 * game's own services look up the shared ones in the locator while they are being made, so that
 * has to be filled first. The objects that turn adverts and currency into ways of paying are kept
 * apart, in _payments. The deferred initialisers are made last and merely chained here: when the
 * connect ends, the content, the cloud and, if there is one, the command initialiser begin. Moving
 * a step up can mean dereferencing a service that is not there yet.
 */
#include "game/shell/GameAppMono.h"

#include <algorithm>

#include "analytics/diagnostics/CrashLoggingService.h"
#include "analytics/diagnostics/PerformanceTrackerService.h"
#include "content/catalogue/CatalogUtils.h"
#include "content/dlc/DLCService.h"
#include "content/dlc/DlcManifestProviderFactory.h"
#include "engine/base/Global.h"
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
#include "game/economy/adverts/AdWatcher.h"
#include "game/economy/adverts/AdsService.h"
#include "game/economy/energy/EnergyService.h"
#include "game/economy/payment/PaymentMethodFactory.h"
#include "game/economy/playon/PlayOnService.h"
#include "game/economy/saving/GameAccountService.h"
#include "game/economy/shop/ShopService.h"
#include "game/progress/arenas/ArenaProgressionService.h"
#include "game/progress/rating/RateAppGameService.h"
#include "game/progress/telemetry/AnalyticsService.h"
#include "game/screens/popups/CurrencySpendConfirmationService.h"
#include "game/shell/AppExtensions.h"
#include "game/shell/DeferredServices.h"
#include "game/shell/GameLocalisationService.h"
#include "game/shell/OtherPhoneWatch.h"
#include "game/shell/QORVFileSystems.h"
#include "game/shell/RemoteSettingsDataModels.h"
#include "game/shell/content/GameContentService.h"
#include "game/shell/content/GameDLCService.h"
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
using Core::DLCService::DLCService;
using Core::Haptics::HapticFeedbackService;
using Core::RateUs::RateUsService;
using Core::RemoteSettingsService::RemoteSettingsService;
using Core::TimeService::TimeService;
using Framework::Consent::ConsentService;
using GameManager::GameManagerService;
using Locator = Core::Services::ServiceManager;
using Registry = Framework::Service::ServiceManager;
using Services::Analytics::AnalyticsService;
namespace Rules = Mirel::Game;

// Five minutes, handed to the content service below.
constexpr std::uint32_t k_contentRefreshCooldownSeconds = 300;
constexpr const char* k_eventsAcceptHeader = "";  // the game knows no kind of live event

// The manager is a local and ends with this call, once the three categories have been initialised
// in the order listed.
void CreateAndInitialisePluginManager() {
    using enum Framework::Plugins::PluginCategory;
    Framework::Plugins::PluginManager plugins;
    for (const auto category : {Social, Analytics, Debug}) plugins.Initialise(category);
}

/// Gives the remote settings, for those who share them.
std::shared_ptr<RemoteSettingsService> CreateQORVServices(const QORVFileSystems& files,
                                                          const Framework::Haptics::HapticConfigData& haptics) {
    // One config serves both the time service and the SDK, so the two work with the same game.
    const auto config = std::make_shared<GameManager::GMConfig>();
    const auto requests = std::make_shared<Core::CommunicationServices::Http::OrvaneHttpRequestProvider>();
    const auto connectivity = std::make_shared<ConnectivityService>(files.Unencrypted, files.Encrypted);
    // Done before anything below is handed the connectivity, so that they all start with the
    // override in place.
    connectivity->InitialiseDebugOverride();
    const auto time =
        std::make_shared<TimeService>(connectivity, config->GameCode(), requests, files.Unencrypted, files.Encrypted);

    const auto sdk =
        std::make_shared<GameManagerService>(config, connectivity, time, files.Unencrypted, files.Encrypted);
    const auto content =
        std::make_shared<ContentEngineService>(connectivity, time, sdk, k_eventsAcceptHeader,
                                               k_contentRefreshCooldownSeconds, files.Unencrypted, files.Encrypted);
    // A copy, so that the list in the extensions stays as it was. The extensions' models come
    // first and the game's are appended: two of theirs and three of the game's would give five,
    // with the game's from the third place on.
    auto models = Global<AppExtensions>().SettingsModels;
    std::ranges::copy(RemoteSettingsDataModels::DataModels(), std::back_inserter(models));
    const auto settings = std::make_shared<RemoteSettingsService>(content, models, "Settings/GameSettings");
    const auto downloads = std::make_shared<DLCService>(
        Core::DLCService::DlcManifestProviderFactory(sdk, content, files.Unencrypted),
        Framework::Content::CatalogUtils::PrePackedContentResourcesPath, /*useFileChecksum=*/false, files.Unencrypted);

    // The order of adding is not the order of making: the time service is made before the SDK,
    // which needs it, but is added after it.
    Locator::Add(std::make_shared<Performance::PerformanceTrackerService>());
    Locator::Add(sdk);
    Locator::Add(content);
    Locator::Add(settings);
    Locator::Add(downloads);
    Locator::Add(time);
    Locator::Add(connectivity);
    Locator::Add(std::make_shared<Core::CrashLoggingService>(std::make_shared<Core::BasicCrashLoggingProvider>()));
    // An empty function means that there are no commands. It is called here because the services
    // added above can then be found in the locator; the rating and haptic services cannot yet.
    if (const auto& createCommandService = Global<AppExtensions>().CreateCommandService) createCommandService(*sdk);
    Locator::Add(std::make_shared<RateUsService>(Global<AppExtensions>().Store, files.Unencrypted, files.Encrypted));
    Locator::Add(std::make_shared<HapticFeedbackService>(haptics.MaxConcurrentEffects, haptics.BufferSize));
    return settings;
}

/// An initialiser leaves the registry when it is done.
void RemoveWhenComplete(Registry& registry, BaseDeferredInitialiseService& initialiser) {
    // Removal may destroy the initialiser inside its own event. That works because the base moves
    // the event into a local before raising it, so the handlers still to come do not depend on the
    // initialiser. The registry is held by reference and must outlive the event.
    initialiser.DeferredCompletedEvent.Subscribe([&registry, &initialiser] { registry.RemoveService(&initialiser); });
}

// Makes the initialisers and chains them, but starts none. Every link hangs on an end and not on a
// success, so a failed connect still lets the content, the cloud and the commands begin.
void SetupDeferredServiceInitialisations(Registry& registry) {
    GameManagerService& sdk = *Locator::Get<GameManagerService>();
    auto& cloud = registry.AddNewService<DeferredOrvaneService>(Global<AppExtensions>().Cloud);
    auto& connect = registry.AddNewService<DeferredGameManagerService>(sdk, *Locator::Get<TimeService>());
    auto& content = registry.AddNewService<DeferredContentEngineService>(sdk, *Locator::Get<ContentEngineService>(),
                                                                         *Locator::Get<RemoteSettingsService>());
    // Dereferenced at once, so the game's services must already be in the registry.
    auto& arenas = *registry.GetService<Rules::ArenaProgressionService>();

    RemoveWhenComplete(registry, content);
    // Comes after the content and the remote settings have both had their turn, also when one of
    // them failed; the arenas then have to do with what is there.
    content.DeferredCompletedEvent.Subscribe(&arenas, &Rules::ArenaProgressionService::RetrieveDataFromRemote);
    connect.DeferredCompletedEvent.Subscribe(&content, &DeferredContentEngineService::Start);
    connect.DeferredCompletedEvent.Subscribe(&cloud, &DeferredOrvaneService::Start);
    if (const auto& createCommands = Global<AppExtensions>().CreateDeferredCommandService) {
        const std::shared_ptr commands = createCommands();
        // The registry shares ownership from here on. Without it the initialiser would end with
        // this block, and the connect would have nothing left to start.
        registry.AddService(commands);
        connect.DeferredCompletedEvent.Subscribe(commands.get(), &BaseDeferredInitialiseService::Start);
        RemoveWhenComplete(registry, *commands);
    }
    // The watch is made when the first connect has ended, not before, and so is missing from the
    // registry until then. The account and connectivity services are looked up at that moment,
    // while the SDK is held by reference from now.
    connect.DeferredCompletedEvent.Subscribe([&registry, &sdk] {
        registry.AddNewService<OtherPhoneWatch>(*registry.GetService<Rules::GameAccountService>(), sdk,
                                                *Locator::Get<ConnectivityService>());
    });
    RemoveWhenComplete(registry, connect);
    RemoveWhenComplete(registry, cloud);
}

// Gives a shared pointer because the application object and the registry both keep the same
// service.
std::shared_ptr<Framework::Audio::IAudioService> CreateAudioService() {
    namespace Audio = Framework::Audio;
    constexpr bool useUnscaledTime = true;
    return std::make_shared<Audio::AudioService>(std::make_shared<Audio::ResourcesAudioProvider>(),
                                                 std::make_shared<Audio::AudioModel>(), useUnscaledTime);
}

}  // namespace

/// What stands between the adverts and the offers, and is in no registry.
struct GameAppMono::Payments {
    // Members are initialised in the order of their declaration, not of this list. Methods is
    // handed AdWatcher, so AdWatcher must stay declared above it; it is then also destroyed after
    // it.
    Payments(Services::Ads::IAdsService& ads, Rules::IInventoryProvider& inventory,
             Rules::Shop::ICurrencySpendConfirmationRequester& confirmations)
        : AdWatcher(ads),
          AdRequester(ads),
          Methods(*Locator::Get<ConnectivityService>(), inventory, AdWatcher, confirmations) {}

    Services::Ads::AdWatcher AdWatcher;
    Services::Ads::AdRequester AdRequester;
    Rules::Shop::PaymentMethodFactory Methods;
};

// Constructor and destructor are defined here because Payments is complete only in this file, and
// the unique_ptr needs the whole type to delete it.
GameAppMono::GameAppMono() = default;
GameAppMono::~GameAppMono() = default;

void GameAppMono::Create() {
    Core::Debug::DebugManager::Initialise();
    AppMono::Create();

    // A local of this call, so no service may keep a reference to the object itself after Create
    // has returned.
    const QORVFileSystems fileSystems(Device::SaveFolder(), *Global<AppExtensions>().Disk);
    CreateAndInitialisePluginManager();
    // The inner call is an argument and so finishes first: the locator is full before the game's
    // services begin to read it.
    CreateGameServices(fileSystems, CreateQORVServices(fileSystems, *_hapticConfig));
    // Needs both the locator and the registry filled, as it takes services from each.
    SetupDeferredServiceInitialisations(ServiceManager());
    Global<AppExtensions>().OnServicesCreated.Raise();
}

// The data pointers start as null and are dereferenced here unchecked, so they must be set before
// Create runs.
void GameAppMono::CreateGameServices(const QORVFileSystems& files,
                                     const std::shared_ptr<RemoteSettingsService>& settings) {
    Registry& registry = ServiceManager();
    const AppExtensions& extensions = Global<AppExtensions>();
    GameManagerService& sdk = *Locator::Get<GameManagerService>();
    TimeService& time = *Locator::Get<TimeService>();

    // The player, his content and his account.
    const auto& consent = registry.AddNewService<ConsentService>(
        std::make_shared<Framework::Consent::GMConsentProvider>(sdk.ConsentService), *_settingsData);
    auto& content = registry.AddNewService<GameContentService>();
    registry.AddNewService<GameDLCService>(content, *Locator::Get<DLCService>(), content.BuildInfoProvider(),
                                           *settings);
    auto& playerState = registry.AddNewService<Rules::GamePlayerStateService>(sdk.PlayerStateService);
    registry.AddNewService<Framework::Service::GameQORVServiceRunner>();
    registry.AddNewService<GameLocalisationService>(files);
    auto& analytics = registry.AddNewService<AnalyticsService>(extensions.Attribution, extensions.ProductAnalytics);
    // The accounts need the analytics and the analytics need the accounts. The analytics are
    // therefore made first, without them, and are given the accounts at the end of this method.
    auto& accounts =
        registry.AddNewService<Rules::GameAccountService>(playerState, time, *_energyData, *_gearGlobalData, analytics);
    auto& confirmations = registry.AddNewService<Rules::Shop::CurrencySpendConfirmationService>();
    registry.AddNewService<Rules::RateAppGameService>(*Locator::Get<RateUsService>(), accounts, *_rateAppData, time,
                                                      analytics);
    registry.AddNewService<Rules::MaterialMapperService>();
    auto& haptics = registry.AddNewService<Framework::Haptics::HapticService>(*Locator::Get<HapticFeedbackService>());
    haptics.Initialise();

    // What he can buy.
    auto& ads = registry.AddNewService<Services::Ads::AdsService>(
        extensions.AdvertNetwork, *Locator::Get<ConnectivityService>(), *settings, analytics);
    // Must exist before the energy, shop and play-on services, which are all handed the same
    // Methods. It needs the adverts, the accounts and the confirmations, so it cannot be made
    // earlier.
    _payments = std::make_unique<Payments>(ads, accounts, confirmations);
    // The accounts are passed twice, as one object fills two of the service's parameters.
    registry.AddNewService<Rules::Energy::EnergyService>(*_energyData, accounts, time, accounts, settings.get(),
                                                         _payments->Methods);
    registry.AddNewService<Rules::Shop::ShopService>(*_shopData, *settings, time, accounts, _payments->Methods,
                                                     analytics);
    registry.AddNewService<Rules::PlayOn::PlayOnService>(*_playOnData, _payments->Methods, time, accounts,
                                                         _payments->AdRequester, settings.get());

    // What a run needs.
    registry.AddNewService<Rules::Services::TimeScaleService>();
    // Kept as a member for Audio() and added to the registry as the same object, so both ways lead
    // to one service.
    _audioService = CreateAudioService();
    registry.AddService(_audioService);
    // These are the same settings data that the consent service was given above, so the two work
    // on one object.
    registry.AddNewService<Rules::SettingsService>(*_audioService, &haptics, _settingsData);
    registry.AddNewService<Rules::ApplicationPauseService>();
    // The deferred chain looks this service up, so it has to be registered before that is set up.
    registry.AddNewService<Rules::ArenaProgressionService>(settings, *_arenaProgressionData);

    // Closes the circle left open above: until these two calls the analytics have neither consent
    // nor accounts, though other services already hold them. The QA flag is read once, here.
    analytics.SetConsentService(consent);
    analytics.SetGameAccountService(accounts, *_gearGlobalData, Rules::GameAccountService::IsFlaggedQA());
}

}  // namespace Veskar::Game
