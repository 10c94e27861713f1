#pragma once

// Vibration as the game asks for it. The player's switch is kept in the device's preferences, and is on at first.
// On a device without a vibrator every request is ignored.

#include <cstdint>

#include "engine/assets/Asset.h"
#include "framework/service/IService.h"
#include "player/haptics/HapticsAdapters.h"

namespace Veskar::Core::Haptics {
class HapticFeedbackService;
}

namespace Veskar::Framework::Haptics {

using Core::Haptics::HapticEffectType;

struct HapticConfigData : Asset {
    int MaxConcurrentEffects = 1;
    int BufferSize = 4;

    ORVANE_MEMBERS(HapticConfigData, (Asset), MaxConcurrentEffects, BufferSize)
};

struct HapticData : Asset {
    HapticEffectType EffectType = HapticEffectType::Selection;
    std::uint16_t Priority = 1;  // the larger plays first
    float Delay = 0;             // game seconds

    /// Through the application's haptic service; nothing while there is none.
    void TriggerHaptic() const;

    ORVANE_MEMBERS(HapticData, (Asset), EffectType, Priority, Delay)
};

struct IHapticService : virtual Service::IService {
    virtual bool Supported() const = 0;
    /// Makes the queue follow the stored switch.
    virtual void Initialise() = 0;
    virtual bool IsEnabled() const = 0;
    virtual void SetEnabled(bool isEnabled) = 0;
    virtual void Request(HapticEffectType effect, std::uint16_t priority, float delay) = 0;

    void TriggerSelection(std::uint16_t priority = 1, float delay = 0) {
        Request(HapticEffectType::Selection, priority, delay);
    }
    void TriggerLight(std::uint16_t priority = 1, float delay = 0) {
        Request(HapticEffectType::ImpactLight, priority, delay);
    }
    void TriggerMedium(std::uint16_t priority = 1, float delay = 0) {
        Request(HapticEffectType::ImpactMedium, priority, delay);
    }
    void TriggerHard(std::uint16_t priority = 1, float delay = 0) {
        Request(HapticEffectType::ImpactHard, priority, delay);
    }
    void Trigger(const HapticData& data) { Request(data.EffectType, data.Priority, data.Delay); }
};

class HapticService final : public IHapticService {
public:
    explicit HapticService(Core::Haptics::HapticFeedbackService& queue) : _queue(queue) {}

    bool Supported() const override;
    void Initialise() override;
    bool IsEnabled() const override;
    void SetEnabled(bool isEnabled) override;
    void Request(HapticEffectType effect, std::uint16_t priority, float delay) override;

private:
    Core::Haptics::HapticFeedbackService& _queue;
};

}  // namespace Veskar::Framework::Haptics
