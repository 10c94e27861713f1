#pragma once

#include "framework/plugins/PluginManager.h"
#include "player/adverts/MediationSettings.h"

namespace Veskar::Plugins {

/// Lists the advert network among the plug-ins. It is not started with them, but by the ad service, after consent.
struct MediationDefinition : Framework::Plugins::PluginDefinition {
    MediationDefinition() {
        Name = "Mediation";
        Category = Framework::Plugins::PluginCategory::Ads;
        PluginConfig = Core::AdService::MediationSettings::ResourcePath;
    }

    ORVANE_MEMBERS(MediationDefinition, (PluginDefinition))
};

}  // namespace Veskar::Plugins
