/*
 * Fetches the build's asset by its fixed path, and asks the device for its system level.
 */
#include "services/buildmanager/BuildData.h"

#include "engine/assets/Require.h"
#include "engine/device/Device.h"

namespace Veskar::BuildManager {

BuildData& Build::Data() {
    return Assets::Require<BuildData>(BuildData::ResourcePath);
}

int AndroidVersion::SdkInt() {
    return Device::SystemLevel();
}

}  // namespace Veskar::BuildManager
