#pragma once

// What the debug menu is made of, what the makers can change of it from afar, and what the device remembers.

#include <string>
#include <vector>

#include "engine/assets/Asset.h"
#include "gmsdk/remotesettings/GameSettingsDataModel.h"
#include "qa/debugmenu/DebugMenu.h"
#include "qa/debugmenu/LogConsole.h"

namespace Veskar::DebugMenuFramework {

class DebugMenuSettings : public Asset {
public:
    static constexpr const char* ResourcePath = "Settings/DebugMenuSettings";

    /// The root pages. Each names its own sub-pages.
    const std::vector<Implementation::DebugMenuPage*>& PagePrefabs() const { return _rootPagePrefabs; }
    Implementation::DebugMenuPageButton* ButtonPrefab() const { return _buttonPrefab; }
    LogConsole* DebugConsolePrefab() const { return _debugConsolePrefab; }
    UI::DebugMenu* DebugMenuPrefab() const { return _debugMenuPrefab; }

private:
    std::vector<Implementation::DebugMenuPage*> _rootPagePrefabs;
    Implementation::DebugMenuPageButton* _buttonPrefab = nullptr;
    LogConsole* _debugConsolePrefab = nullptr;
    UI::DebugMenu* _debugMenuPrefab = nullptr;

    ORVANE_MEMBERS(DebugMenuSettings, (Asset), _rootPagePrefabs, _buttonPrefab, _debugConsolePrefab, _debugMenuPrefab)
};

namespace Settings {

struct DebugMenuOTASettings : Core::RemoteSettingsService::SettingsModel<DebugMenuOTASettings> {
    static constexpr const char* Key = "tolvex.debugmenu-settings-model.v1";

    bool enabled = false;
    bool passwordRequired = true;
    std::string password;  // an empty one never matches
    int numClicksToOpen = 1;
    bool autoStartConsoleOnDevice = false;

    ORVANE_MEMBERS(DebugMenuOTASettings, (Core::RemoteSettingsService::GameSettingsDataModel), enabled,
                   passwordRequired, password, numClicksToOpen, autoStartConsoleOnDevice)
};

}  // namespace Settings

namespace Storage {

/// A debug player has given the password, and is not asked again.
struct DebugMenuStorage {
    static constexpr const char* KStorageKey = "Veskar_Debug_Player";

    static bool IsDebugPlayer();
    static void SetIsDebugPlayer(bool isDebugPlayer);
};

}  // namespace Storage
}  // namespace Veskar::DebugMenuFramework
