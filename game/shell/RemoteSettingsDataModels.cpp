#include "game/shell/RemoteSettingsDataModels.h"

#include "engine/reflect/TypeOf.h"

namespace Veskar::Game {

Core::RemoteSettingsService::SettingsTypes RemoteSettingsDataModels::DataModels() {
    return Core::RemoteSettingsService::SettingsTypesOf<>();
}

}  // namespace Veskar::Game
