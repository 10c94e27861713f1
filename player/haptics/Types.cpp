#include "player/haptics/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "player/haptics/HapticService.h"
#include "player/haptics/HapticTrigger.h"

namespace Veskar::Framework::Haptics {

void RegisterTypes(TypeRegistry& types) {
    types.Add<HapticConfigData>();
    types.Add<HapticData>();
    types.Add<HapticTrigger>()
        .Operation("TriggerHaptic", &HapticTrigger::TriggerHaptic)
        .Operation("TriggerHapticWithData", &HapticTrigger::TriggerHapticWithData);
}

}  // namespace Veskar::Framework::Haptics
