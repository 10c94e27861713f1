/*
 * Turns changes of a component's flags into callbacks in two steps. UpdatePlay works out anew
 * whether the component is in play and tells the stage and the subclass at once; CatchUp then
 * calls the game for whatever differs from what it was last told. RemoveFromObject takes only the
 * first step, so OnDisabled does not come from inside it.
 */
#include "engine/scene/Component.h"

#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Stage.h"

namespace Orvane {

const std::string& Component::Name() const {
    static const std::string nameless;
    return _object ? _object->Name() : nameless;
}

void Component::SetEnabled(bool isEnabled) {
    if (_isEnabled == isEnabled) return;
    _isEnabled = isEnabled;
    if (!_object) return;
    UpdatePlay();
    CatchUp();
}

void Component::RemoveFromObject() {
    if (_isDestroyed || !_object) return;
    // Must be set before UpdatePlay, which reads it to find the component out of play.
    _isDestroyed = true;
    _object->HideFromSearches(*this);
    UpdatePlay();
    TheStage().RemoveLater(*this);
    StopRoutines();
}

RoutineHandle Component::StartRoutine(Routine routine) {
    if (!_isDestroyed && (!_object || _object->IsActive())) return _routines.Start(std::move(routine));

    Log::Warning("A routine cannot be started on the inactive object '" + Name() + "'.", _object);
    return {};
}

void Component::UpdatePlay() {
    const bool isInPlay = _isListed && _isEnabled && !_isDestroyed && _object->IsActive();
    if (_isInPlay == isInPlay) return;
    _isInPlay = isInPlay;
    TheStage().FollowPlay(*this);
    OnPlayChanged(isInPlay);
}

void Component::CatchUp() {
    if (_waking == Waking::NotYet && _isListed && !_isDestroyed && _object->IsActive()) {
        // A SetEnabled from within OnWake comes back here, wakes nothing twice and returns below;
        // this outer call then reports the final state. A component that disables itself in OnWake
        // thus hears neither OnEnabled nor OnDisabled.
        _waking = Waking::UnderWay;
        Call(&Component::OnWake);
        _waking = Waking::Done;
    }
    if (_waking != Waking::Done || _isDestroyed || _wasToldEnabled == _isInPlay) return;

    // Stored before the call, so a callback that switches the component back gets the opposite
    // callback nested inside it, not the same one again.
    _wasToldEnabled = _isInPlay;
    Call(_isInPlay ? &Component::OnEnabled : &Component::OnDisabled);
}

void Component::Call(void (Component::*callback)()) {
    try {
        (this->*callback)();
    } catch (...) {
        Log::Exception(std::current_exception(), _object);
    }
}

}  // namespace Orvane
