#pragma once

#include <optional>

#include "engine/base/OrderedMap.h"
#include "gmsdk/remotesettings/GameSettingsDataModel.h"

namespace Veskar::Core::AdService {

/// The network's ad ids of one placement, by store.
struct AdPlacementDataModel {
    std::string iosAdId;
    std::string googlePlayAdId;
    std::string amazonAdId;
    ORVANE_MEMBERS(AdPlacementDataModel, (), iosAdId, googlePlayAdId, amazonAdId)
};

struct AdPlacementsDataModel {
    std::optional<Orvane::OrderedMap<std::string, AdPlacementDataModel>> placements{std::in_place};
    ORVANE_MEMBERS(AdPlacementsDataModel, (), placements)
};

/// A remote model with null for its data or its placements maps nothing.
struct AdServiceSettingsDataModel : RemoteSettingsService::SettingsModel<AdServiceSettingsDataModel> {
    static constexpr const char* Key = "tolvex.adservice-settings-model.v1";

    std::optional<AdPlacementsDataModel> data{std::in_place};
    ORVANE_MEMBERS(AdServiceSettingsDataModel, (GameSettingsDataModel), data)
};

}  // namespace Veskar::Core::AdService
