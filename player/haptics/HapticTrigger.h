#pragma once

#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"

namespace Veskar::Framework::Haptics {

struct HapticData;

/// Vibrates for clips and buttons. Without an effect each operation logs an error.
class HapticTrigger : public Component {
public:
    void TriggerHaptic() { Play(_hapticData, "TriggerHaptic"); }
    void TriggerHapticWithData(HapticData* data) { Play(data, "TriggerHapticWithData"); }

    void OnEnabled() override;

private:
    void Play(const HapticData* data, std::string_view operation);

    HapticData* _hapticData = nullptr;
    bool _triggerOnEnable = false;

    ORVANE_MEMBERS(HapticTrigger, (Component), _hapticData, _triggerOnEnable)
};

}  // namespace Veskar::Framework::Haptics
