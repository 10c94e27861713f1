#include "qa/debugmenu/DebugMenuService.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/scene/Scenes.h"
#include "gmsdk/remotesettings/RemoteSettingsService.h"

namespace Veskar::DebugMenuFramework::Service {

using Core::RemoteSettingsService::RemoteSettingsService;

DebugMenuService::DebugMenuService(const DebugMenuSettings& settings, RemoteSettingsService& remoteSettingsService,
                                   std::optional<LogConsoleOptions> console)
    : _settings(settings), _disableConsole(!console) {
    if (console) {
        _console = LogConsole::Instance();
        if (!_console) _console = Instantiate(*settings.DebugConsolePrefab(), {.Active = false});
        _console->GetObject().SetActive(false);
        _console->Initialise(*console);
    }

    _debugMenu = Scenes::FindComponent<UI::DebugMenu>(Include::Inactive);
    if (!_debugMenu) {
        _debugMenu = Instantiate(*settings.DebugMenuPrefab(), {.Active = false});
        _debugMenu->Init(settings);
        _debugMenu->GetObject().SurviveSceneLoads();
    }

    OnRemoteSettingsUpdated();
    remoteSettingsService.OnRemoteSettingsUpdated.Subscribe(this, &DebugMenuService::OnRemoteSettingsUpdated);
}

void DebugMenuService::OnShowDebugMenu() {
    if (_debugMenu) _debugMenu->Show();
}

void DebugMenuService::CloseDebugMenu() {
    if (_debugMenu) _debugMenu->Close();
}

void DebugMenuService::OnHideDebug() {
    Storage::DebugMenuStorage::SetIsDebugPlayer(false);
    CloseDebugMenu();
    ShowConsole(false);
}

void DebugMenuService::ShowConsole(bool show) {
    if (_console) _console->GetObject().SetActive(show);
}

void DebugMenuService::OnRemoteSettingsUpdated() {
    const auto* service = Core::Services::ServiceManager::Get<RemoteSettingsService>();
    if (!service) return Log::Error(Format("Could not find {0}", DottedName(typeid(RemoteSettingsService))));
    if (const auto model = service->GetDataModelCopy<Settings::DebugMenuOTASettings>()) _remoteSettings = *model;

    if (!_remoteSettings.enabled)
        OnHideDebug();
    else if (_remoteSettings.autoStartConsoleOnDevice)
        ShowConsole(true);
}

}  // namespace Veskar::DebugMenuFramework::Service
