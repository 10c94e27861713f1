/*
 * Joins the player's stored haptics setting to the effect queue, and lets haptic data trigger
 * itself through the running app's service.
 */
#include "player/haptics/HapticService.h"

#include "engine/device/Preferences.h"
#include "framework/flow/mono/AppMono.h"
#include "player/haptics/HapticFeedbackService.h"

namespace Veskar::Framework::Haptics {
namespace {

constexpr const char* k_hapticId = "Haptic";

}  // namespace

void HapticData::TriggerHaptic() const {
    auto* app = Flow::Mono::AppMono::Instance();
    // Without an app or a registered service the trigger does nothing.
    if (auto* service = app ? app->ServiceManager().GetServiceImplementing<IHapticService>() : nullptr)
        service->Trigger(*this);
}

bool HapticService::Supported() const {
    return _queue.Supported();
}

void HapticService::Initialise() {
    // Without this the queue would drop every request, as it starts out disabled.
    _queue.SetEnabled(IsEnabled());
}

bool HapticService::IsEnabled() const {
    // On by default, for a player who has never chosen.
    return Preferences::GetInt(k_hapticId, 1) == 1;
}

void HapticService::SetEnabled(bool isEnabled) {
    Preferences::SetInt(k_hapticId, isEnabled ? 1 : 0);
    _queue.SetEnabled(isEnabled);
}

void HapticService::Request(HapticEffectType effect, std::uint16_t priority, float delay) {
    if (Supported()) _queue.QueueHapticEffect(effect, priority, delay);
}

}  // namespace Veskar::Framework::Haptics
