#pragma once

// What a provider tells of an advert that began to show.

#include <string>

#include "engine/base/Orvane.h"
#include "engine/json/JsonValue.h"

namespace Veskar::Core::AdService {

struct IAdImpressionData {
    virtual ~IAdImpressionData() = default;

    virtual std::string NetworkInstanceId() const = 0;
    /// A JSON object.
    virtual JsonValue Details() const = 0;
    /// The game's name for the placement, which the ad service writes.
    virtual std::string GamePlacementId() const = 0;
    virtual void SetGamePlacementId(const std::string& placement) = 0;
    /// The network's ad id.
    virtual std::string ProviderPlacementId() const = 0;
};

/// Keeps all that it knows in its details.
class ImpressionData : public IAdImpressionData {
public:
    ImpressionData(const std::string& providerPlacementId, const std::string& impressionId,
                   const std::string& providerName);

    std::string NetworkInstanceId() const override { return ""; }
    JsonValue Details() const override { return _details; }
    std::string GamePlacementId() const override { return _details["game_placement_id"].Text(); }
    void SetGamePlacementId(const std::string& placement) override { _details.Set("game_placement_id", placement); }
    std::string ProviderPlacementId() const override { return _details["provider_placement_id"].Text(); }

    /// A line "key: value" for each detail.
    std::string ToString() const;

protected:
    JsonValue _details;
};

}  // namespace Veskar::Core::AdService
