#include "game/shell/RemoteSettingsDataModels.h"

#include "content/dlc/DLCSettingsModels.h"
#include "engine/reflect/TypeOf.h"
#include "game/economy/energy/EnergyData.h"
#include "game/economy/playon/PlayOnData.h"
#include "game/economy/shop/ShopData.h"
#include "game/progress/arenas/ArenaProgressionData.h"
#include "player/adverts/AdServiceSettingsDataModel.h"

namespace Veskar::Game {

Core::RemoteSettingsService::SettingsTypes RemoteSettingsDataModels::DataModels() {
    return Core::RemoteSettingsService::SettingsTypesOf<
        Core::AdService::AdServiceSettingsDataModel, Mirel::Game::Shop::ShopSettingsDataModel,
        Mirel::Game::PlayOn::PlayOnSettingsDataModel, Mirel::Game::Energy::EnergySettingsDataModel,
        Mirel::Game::ArenaProgressionSettingsDataModel, Core::DLCService::DLCServiceSettingsModel,
        Core::DLCService::GameContentManifestSettingsModel, Core::DLCService::OTAContentManifestSettingsModel>();
}

}  // namespace Veskar::Game
