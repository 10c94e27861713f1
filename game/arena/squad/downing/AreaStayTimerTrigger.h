#pragma once

#include "engine/base/Event.h"
#include "engine/physics/ContactListener.h"
#include "engine/scene/SceneObject.h"

namespace Veskar::Mirel::Game::Squads::Observers {

/// Beside a trigger. It waits, in physics steps, for somebody to stay inside without a break before its time is up.
class AreaStayTimerTrigger final : public Component, public IContactListener {
public:
    void Initialise(LayerMask layerMask, float totalDuration, float requiredDuration);

    void OnPhysicsStep() override;
    void OnContactEntered(Collider& other) override;
    void OnContactLeft(Collider& other) override;

    /// With the seconds that are left.
    Event<float> OnTick;
    /// With the share of the stay that is done; 0 when it is broken off.
    Event<float> OnProgressed;
    /// A stay that is done in the very last step raises both, this one first.
    Event<> OnFailed;
    Event<> OnFinished;

private:
    LayerMask _layerMask;
    float _totalDuration = 0;
    float _requiredDuration = 0;
    double _totalTimer = 0;
    double _requiredTimer = 0;
    bool _isInside = false;
    bool _isCompleted = false;

    ORVANE_MEMBERS(AreaStayTimerTrigger, ())
};

}  // namespace Veskar::Mirel::Game::Squads::Observers
