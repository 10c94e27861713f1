#pragma once

// The table from the game's placement names to the network's ad ids, for the store of this build. It is read from the
// remote settings when it is made, and again whenever they change.

#include "engine/base/Event.h"
#include "engine/base/OrderedMap.h"
#include "player/adverts/AdTypes.h"

namespace Veskar::Core::RemoteSettingsService {
struct IRemoteSettingsService;
}

namespace Veskar::Core::AdService {

struct IAdPlacementsProvider {
    virtual ~IAdPlacementsProvider() = default;

    /// Empty for a placement that is not mapped. `onSuccess` gets the ad id, `onFailure` the placement.
    virtual std::string GetAdIdFromPlacementId(const std::string& placement, const PlacementCallback& onSuccess = {},
                                               const PlacementCallback& onFailure = {}) const = 0;
    /// The first with that ad id, else empty.
    virtual std::string GetPlacementIdFromAdId(const std::string& adId) const = 0;
    virtual AdIds GetAdIdsArray() const = 0;

    Event<const AdIds&> OnPlacementsUpdate;
};

class AdPlacementsProvider final : public IAdPlacementsProvider, public Referable {
public:
    /// `onMappingFailure` hears of every placement that is asked for in vain.
    AdPlacementsProvider(RemoteSettingsService::IRemoteSettingsService& remoteSettingsService,
                         PlacementCallback onMappingFailure);

    std::string GetAdIdFromPlacementId(const std::string& placement, const PlacementCallback& onSuccess = {},
                                       const PlacementCallback& onFailure = {}) const override;
    std::string GetPlacementIdFromAdId(const std::string& adId) const override;
    AdIds GetAdIdsArray() const override { return _placements.Values(); }

private:
    void RefreshPlacements();

    RemoteSettingsService::IRemoteSettingsService& _remoteSettingsService;
    PlacementCallback _onMappingFailure;
    OrderedMap<std::string, std::string> _placements;
};

}  // namespace Veskar::Core::AdService
