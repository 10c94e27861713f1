#pragma once

#include <vector>

#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/Operations.h"

namespace Veskar::Game::Scene::Animations {

/// Passes a clip's event or a timeline's signal on: to authored calls first, then to listeners of the code.
class OrvaneEventAnimationTimelineListener : public Component {
public:
    std::vector<OperationCall> Event;

    void TriggerEvent() {
        for (const OperationCall& call : Event) call.Invoke();
        _listeners.Raise();
    }

    /// Takes what `Event::Subscribe` takes.
    template <class Owner, class Handler>
    Subscription AddListener(Owner* owner, Handler handler) {
        return _listeners.Subscribe(owner, std::move(handler));
    }
    void RemoveListener(Subscription subscription) { _listeners.Unsubscribe(subscription); }

private:
    Orvane::Event<> _listeners;

    ORVANE_MEMBERS(OrvaneEventAnimationTimelineListener, (Component), Event)
};

}  // namespace Veskar::Game::Scene::Animations
