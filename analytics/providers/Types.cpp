/*
 * Adds the two settings assets of the analytics providers to the registry, so that authored data
 * can name them.
 */
#include "analytics/providers/Types.h"

#include "analytics/providers/AmazonAnalyticsSettings.h"
#include "analytics/providers/AppsFlyerSettings.h"
#include "engine/reflect/TypeRegistry.h"

namespace Veskar::Core::Analytics {

void RegisterTypes(TypeRegistry& types) {
    types.Add<AmazonAnalyticsSettings>();
    types.Add<AppsFlyerSettings>();
}

}  // namespace Veskar::Core::Analytics
