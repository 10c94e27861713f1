#include "game/shell/RemoteSettingsDataModels.h"

#include "engine/reflect/TypeOf.h"
#include "player/adverts/AdServiceSettingsDataModel.h"

namespace Veskar::Game {

Core::RemoteSettingsService::SettingsTypes RemoteSettingsDataModels::DataModels() {
    return Core::RemoteSettingsService::SettingsTypesOf<Core::AdService::AdServiceSettingsDataModel>();
}

}  // namespace Veskar::Game
