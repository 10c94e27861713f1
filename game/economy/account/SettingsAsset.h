#pragma once

// A feature's tuning is one record, authored in an asset, which the remote settings may override:
//
//     struct ChestSettingsDataModel : SettingsModel<ChestSettingsDataModel, MirelSettingsDataModel<ChestDataModel>> {
//         static constexpr const char* Key = "corvale.chest-settings-model.v1";
//         ORVANE_MEMBERS(ChestSettingsDataModel, (MirelSettingsDataModel<ChestDataModel>))
//     };
//     struct ChestData : SettingsAsset<ChestSettingsDataModel, ChestDataModel> { ... };
//
//     if (const auto remote = ChestData::RemoteDataModel(settings)) _data.ApplyOverride(*remote);

#include <optional>

#include "engine/assets/Asset.h"
#include "gmsdk/remotesettings/IRemoteSettingsService.h"

namespace Veskar::Mirel::Game {

using Core::RemoteSettingsService::SettingsModel;

template <class T>
struct MirelSettingsDataModel : Core::RemoteSettingsService::GameSettingsDataModel {
    /// Null in "Settings/GameSettings", or it would override the asset.
    std::optional<T> DataModel;
    ORVANE_MEMBERS(MirelSettingsDataModel, (Core::RemoteSettingsService::GameSettingsDataModel), DataModel)
};

template <class TSettingsDataModel, class TDataModel>
struct SettingsAsset : Asset {
    /// None while the remote settings hold no override.
    static std::optional<TDataModel> RemoteDataModel(
        const Core::RemoteSettingsService::IRemoteSettingsService& settings) {
        const auto model = settings.TryGetDataModelCopy<TSettingsDataModel>();
        return model ? std::move(model->DataModel) : std::nullopt;
    }

    TDataModel DataModel;
    ORVANE_MEMBERS(SettingsAsset, (Asset), DataModel)
};

}  // namespace Veskar::Mirel::Game
