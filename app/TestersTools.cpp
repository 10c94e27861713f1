/*
 * Turns on the debug keys at once, but leaves the other tools to subscriptions on the event that
 * the services are created. The debug menu and the memory grapher take the remote settings from
 * the locator, so they cannot be made earlier. Each tool has its own subscription and relies on
 * none of the others.
 */
#include "app/TestersTools.h"

#include "analytics/diagnostics/MemoryGraphingService.h"
#include "engine/assets/Require.h"
#include "engine/base/Global.h"
#include "engine/input/DebugKeys.h"
#include "game/shell/AppExtensions.h"
#include "gmsdk/remotesettings/RemoteSettingsService.h"
#include "qa/commands/WebsocketCommandService.h"
#include "qa/debugmenu/DebugMenuService.h"

namespace Veskar::App {
namespace {

using Core::RemoteSettingsService::RemoteSettingsService;
using Locator = Core::Services::ServiceManager;

void AddDebugMenu() {
    namespace Menu = DebugMenuFramework;
    RemoteSettingsService& settings = *Locator::Get<RemoteSettingsService>();
    Menu::Settings::DebugMenuOTASettings openToAll;
    openToAll.enabled = true;
    openToAll.passwordRequired = false;
    // Comes before the menu's service is made, which is handed this same settings object.
    settings.ReplaceEmbeddedModel(openToAll);

    Locator::Add(
        std::make_shared<Menu::Service::DebugMenuService>(Assets::Require<Menu::DebugMenuSettings>(), settings));
    Instantiate(Assets::Require<SceneObject>("Prefabs/Debug/AccessButton"));
}

void AddMemoryGrapher() {
    Locator::Add(std::make_shared<MemoryGraphing::MemoryGraphingService>(*Locator::Get<RemoteSettingsService>()));
}

}  // namespace

void EnableTestersTools() {
    Global<DebugKeys>().AreOn = true;

    // A line for each tool.
    Event<>& onServicesCreated = Global<Game::AppExtensions>().OnServicesCreated;
    onServicesCreated.Subscribe([] { AddDebugMenu(); });
    onServicesCreated.Subscribe([] { AddMemoryGrapher(); });
    // This service is only fetched and enabled, not added here, so it must be registered by the
    // time the event is raised.
    onServicesCreated.Subscribe([] { Locator::Get<RemoteCommandService::WebsocketCommandService>()->Enable(); });
}

}  // namespace Veskar::App
