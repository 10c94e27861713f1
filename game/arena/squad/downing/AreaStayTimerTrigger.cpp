#include "game/arena/squad/downing/AreaStayTimerTrigger.h"

#include "engine/base/Clock.h"
#include "engine/physics/Collider.h"

namespace Veskar::Mirel::Game::Squads::Observers {

void AreaStayTimerTrigger::Initialise(LayerMask layerMask, float totalDuration, float requiredDuration) {
    _layerMask = layerMask;
    _totalDuration = totalDuration;
    _requiredDuration = requiredDuration;
}

void AreaStayTimerTrigger::OnPhysicsStep() {
    if (_isCompleted) return;
    _totalTimer += Clock::StepLength;
    OnTick.Raise(static_cast<float>(_totalDuration - _totalTimer));
    if (Clock::HasReached(_totalTimer, _totalDuration)) {
        _isCompleted = true;
        OnFailed.Raise();
    }

    if (!_isInside) return;
    _requiredTimer += Clock::StepLength;
    OnProgressed.Raise(static_cast<float>(_requiredTimer / _requiredDuration));
    if (Clock::HasReached(_requiredTimer, _requiredDuration)) {
        _isCompleted = true;
        OnFinished.Raise();
    }
}

void AreaStayTimerTrigger::OnContactEntered(Collider& other) {
    if (!_layerMask.Contains(other.GetObject().Layer())) return;
    _isInside = true;
    _requiredTimer = 0;
}

void AreaStayTimerTrigger::OnContactLeft(Collider& other) {
    if (!_layerMask.Contains(other.GetObject().Layer())) return;
    _isInside = false;
    OnProgressed.Raise(0);
}

}  // namespace Veskar::Mirel::Game::Squads::Observers
