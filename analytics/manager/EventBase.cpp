/*
 * Picks the event's token by the store in the build data; a store other than Apple or Amazon gets
 * the `AdjustGpToken` one.
 */
#include "analytics/manager/EventBase.h"

#include "services/buildmanager/BuildData.h"

namespace Veskar::Core::Analytics {

std::string_view EventBase::GetAdjustToken() const {
    switch (BuildManager::Build::Data().StoreVendor) {
        case BuildManager::StoreVendor::Apple: return AdjustIosToken();
        case BuildManager::StoreVendor::Amazon: return AdjustAmazonToken();
        default: return AdjustGpToken();
    }
}

}  // namespace Veskar::Core::Analytics
