/*
 * Describes an asset with one reflected string, the iOS App Store id, and the resource path
 * belonging to it.
 */
#pragma once

#include <string>

#include "engine/assets/Asset.h"
#include "engine/reflect/Members.h"

namespace Veskar::Core::RateUs {

struct RateUsSettings : Asset {
    static constexpr const char* ResourcePath = "VeskarPlugins/RateUsSettings";

    std::string IosAppStoreId;

    ORVANE_MEMBERS(RateUsSettings, (Asset), IosAppStoreId)
};

}  // namespace Veskar::Core::RateUs
