/*
 * Keeps a table from placements to ad ids, rebuilt from the remote settings at construction and on
 * each update. Lookups in both directions read that table, and a rebuild ends by raising an event
 * with the current ad ids.
 */
#include "player/adverts/AdPlacementsProvider.h"

#include "gmsdk/remotesettings/IRemoteSettingsService.h"
#include "player/adverts/AdServiceSettingsDataModel.h"
#include "player/adverts/VendorIdsSettings.h"

namespace Veskar::Core::AdService {

AdPlacementsProvider::AdPlacementsProvider(RemoteSettingsService::IRemoteSettingsService& remoteSettingsService,
                                           PlacementCallback onMappingFailure)
    : _remoteSettingsService(remoteSettingsService), _onMappingFailure(std::move(onMappingFailure)) {
    _remoteSettingsService.OnRemoteSettingsUpdated.Subscribe(this, &AdPlacementsProvider::RefreshPlacements);
    // Its event is raised before anyone can have subscribed to this object, so users must fetch
    // the first ids with `GetAdIdsArray`.
    RefreshPlacements();
}

std::string AdPlacementsProvider::GetAdIdFromPlacementId(const std::string& placement,
                                                         const PlacementCallback& onSuccess,
                                                         const PlacementCallback& onFailure) const {
    if (!_placements.contains(placement)) {
        Notify(_onMappingFailure, placement);
        Notify(onFailure, placement);
        return "";
    }
    // A copy, because `onSuccess` might lead to a refresh, which empties the table.
    std::string adId = _placements.at(placement);
    Notify(onSuccess, adId);
    return adId;
}

std::string AdPlacementsProvider::GetPlacementIdFromAdId(const std::string& adId) const {
    // Placements may share an ad id; the first in the table's order wins.
    for (const auto& [placement, id] : _placements) {
        if (id == adId) return placement;
    }
    return "";
}

void AdPlacementsProvider::RefreshPlacements() {
    // Cleared before the settings are read, so missing settings leave an empty table, not an
    // outdated one, and subscribers are told so.
    _placements.clear();
    const auto model = _remoteSettingsService.TryGetDataModelCopy<AdServiceSettingsDataModel>();
    if (model && model->data && model->data->placements) {
        for (const auto& [placement, ids] : *model->data->placements) {
            const VendorIdsSettings byStore{ids.googlePlayAdId, ids.amazonAdId, ids.iosAdId};
            // A placement without an id for this store is left out, so asking for it takes the
            // failure path.
            if (const auto adId = byStore.IdFor(BuildManager::Build::Data().StoreVendor))
                _placements.emplace(placement, *adId);
        }
    }
    OnPlacementsUpdate.Raise(GetAdIdsArray());
}

}  // namespace Veskar::Core::AdService
