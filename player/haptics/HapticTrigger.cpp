#include "player/haptics/HapticTrigger.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "player/haptics/HapticService.h"

namespace Veskar::Framework::Haptics {

void HapticTrigger::OnEnabled() {
    if (_triggerOnEnable) TriggerHaptic();
}

void HapticTrigger::Play(const HapticData* data, std::string_view operation) {
    if (data) return data->TriggerHaptic();

    Log::Error(Format("{0} was called but no HapticData was provided on object `{1}`", operation, Name()), this);
}

}  // namespace Veskar::Framework::Haptics
