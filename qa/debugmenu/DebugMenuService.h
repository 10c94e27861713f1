#pragma once

// Makes the debug menu and the log console, and follows the remote model that says who may use them. Menu, access
// button and pages find it in the static locator, and do nothing without it. Main thread only.

#include "framework/locator/ServiceManager.h"
#include "qa/debugmenu/DebugMenuSettings.h"

namespace Veskar::Core::RemoteSettingsService {
class RemoteSettingsService;
}

namespace Veskar::DebugMenuFramework::Service {

class DebugMenuService final : public Core::Services::IService, public Referable {
public:
    /// Takes over a menu and a console that are there already. No options disable the console.
    DebugMenuService(const DebugMenuSettings& settings,
                     Core::RemoteSettingsService::RemoteSettingsService& remoteSettingsService,
                     std::optional<LogConsoleOptions> console = LogConsoleOptions());

    /// The one in the locator, or null.
    static DebugMenuService* Find() { return Core::Services::ServiceManager::Get<DebugMenuService>(); }

    void OnShowDebugMenu();
    void CloseDebugMenu();
    /// Leaves debug mode: hides menu and console, and forgets that the password was given.
    void OnHideDebug();
    void ShowConsole(bool show);

    const DebugMenuSettings& Settings() const { return _settings; }
    const Settings::DebugMenuOTASettings& RemoteSettings() const { return _remoteSettings; }
    bool ConsoleDisabled() const { return _disableConsole; }

    void HandleUpdate(float) override {}

private:
    void OnRemoteSettingsUpdated();

    const DebugMenuSettings& _settings;
    const bool _disableConsole;
    Settings::DebugMenuOTASettings _remoteSettings;
    Ref<UI::DebugMenu> _debugMenu;
    Ref<LogConsole> _console;
};

}  // namespace Veskar::DebugMenuFramework::Service
