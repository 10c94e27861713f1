#pragma once

#include "gmsdk/remotesettings/SettingsTypes.h"

namespace Veskar::Game {

struct RemoteSettingsDataModels {
    /// Every settings model of the game. Each has its built-in values in "Settings/GameSettings".
    static Core::RemoteSettingsService::SettingsTypes DataModels();
};

}  // namespace Veskar::Game
