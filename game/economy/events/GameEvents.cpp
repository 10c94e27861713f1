#include "game/economy/events/GameEvents.h"

namespace Veskar::Game::Services::Analytics {

GameEvent::GameEvent(SampledName name, PropertyTable properties) : NamedEvent(name) {
    EventProperties = std::move(properties);
    EventProperties.Set("sampling_rate", SamplingRate);
    ShouldSendToAppsFlyer = true;
}

RateAppEvent::RateAppEvent(std::string_view result) : GameEvent(EventName) {
    EventProperties.Set("result_action", result);
}

}  // namespace Veskar::Game::Services::Analytics
