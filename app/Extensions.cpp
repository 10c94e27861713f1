#include "app/Extensions.h"

#include <filesystem>

#include "analytics/diagnostics/MemoryGraphingService.h"
#include "engine/base/Global.h"
#include "engine/device/Device.h"
#include "engine/reflect/TypeOf.h"
#include "game/shell/AppExtensions.h"
#include "qa/commands/DeferredCommandService.h"
#include "qa/commands/WebsocketCommandService.h"
#include "qa/debugmenu/DebugMenuSettings.h"
#include "standins/adverts/AdvertNetwork.h"
#include "standins/cloud/FolderCloud.h"
#include "standins/sinks/AttributionSink.h"
#include "standins/sinks/ProductAnalyticsSink.h"
#include "standins/store/DeviceStore.h"

namespace Veskar::App {
namespace {

using Locator = Core::Services::ServiceManager;
using RemoteCommandService::WebsocketCommandService;

constexpr int k_commandConnectAttempts = 2;
constexpr int k_commandRetryMilliseconds = 5000;

/// Only the testers' switch enables it.
void CreateCommandService(GameManager::GameManagerService& sdk) {
    const auto commands = std::make_shared<WebsocketCommandService>(sdk, k_commandConnectAttempts,
                                                                    k_commandRetryMilliseconds, /*autoConnect=*/false);
    commands->Disable();
    Locator::Add(commands);
}

}  // namespace

void FillAppExtensions(std::optional<int> advertFailureCode, const std::string& liveOpsFolder) {
    Game::AppExtensions& extensions = Global<Game::AppExtensions>();
    extensions.Store = std::make_shared<StandIns::DeviceStore>();
    extensions.AdvertNetwork = std::make_shared<StandIns::AdvertNetwork>(advertFailureCode);
    const std::filesystem::path events = std::filesystem::path(Device::SaveFolder()).replace_filename("analytics");
    extensions.Attribution = std::make_shared<StandIns::AttributionSink>(events / "attribution.jsonl");
    extensions.ProductAnalytics = std::make_shared<StandIns::ProductAnalyticsSink>(events / "events.jsonl");
    extensions.Cloud = std::make_shared<StandIns::FolderCloud>(liveOpsFolder.empty() ? "" : liveOpsFolder + "/config",
                                                               Device::CacheFolder() + "/config");
    extensions.SettingsModels =
        Core::RemoteSettingsService::SettingsTypesOf<DebugMenuFramework::Settings::DebugMenuOTASettings,
                                                     MemoryGraphing::MemoryGraphingServiceOTASettings>();
    extensions.CreateCommandService = CreateCommandService;
    extensions.CreateDeferredCommandService = [] {
        return std::make_shared<Game::DeferredCommandService>(*Locator::Get<WebsocketCommandService>());
    };
}

}  // namespace Veskar::App
