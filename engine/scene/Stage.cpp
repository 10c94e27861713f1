/*
 * Runs the phases of a frame over lists of components, kept by kind of call and by turn, and
 * removes what was destroyed. FollowPlay decides who is due: a component with a start to make must
 * pass StartDue before RunStep, RunFrame and RunLateFrame reach it. Destruction gathers in two
 * queues until RemoveDestroyed makes the closing calls and then frees. Changes of activity pass
 * through _concerned, which nested calls share as a stack.
 */
#include "engine/scene/Stage.h"

#include <algorithm>

#include "engine/base/Clock.h"

namespace Orvane {

void Stage::StartDue() {
    const auto order = [](const Ref<Component>& component) {
        return std::pair(component->TurnIndex(), component->_places[Component::k_everyone]);
    };

    // What a start brings into play starts in this phase too.
    while (!_waitingToStart.empty()) {
        // The swap leaves an empty list for those that get queued during a start, so the loop
        // below never walks a growing one.
        _starting.swap(_waitingToStart);
        // Must come before the sort, whose key reads through each Ref.
        std::erase(_starting, nullptr);
        std::ranges::sort(_starting, {}, order);
        for (const Ref<Component>& component : _starting) {
            // An earlier start may have taken this one out of play. Back at NotYet, it can be
            // queued again when it returns; at Done, FollowPlay makes it due.
            component->_starting = component->_isInPlay ? Component::Starting::Done : Component::Starting::NotYet;
            if (!component->_isInPlay) continue;
            FollowPlay(*component);
            component->Call(&Component::OnStart);
        }
        _starting.clear();
    }
}

void Stage::RunStep() {
    for (const CallList& list : _lists[Component::k_steps]) list.CallDue<&Component::OnPhysicsStep>();
}

void Stage::RunFrame() {
    for (const CallList& list : _lists[Component::k_frames]) list.CallDue<&Component::OnFrame>();
}

void Stage::RunLateFrame() {
    for (const CallList& list : _lists[Component::k_lateFrames]) list.CallDue<&Component::OnLateFrame>();
}

void Stage::RemoveDestroyed() {
    KeepAppointments();

    // Nothing is freed before the last callback is over, so each of them may still look at all the others.
    std::size_t closedObjects = 0, closedComponents = 0;
    // Callbacks may destroy more. The counters keep their place, so each further round closes only
    // what was added since.
    while (closedObjects < _destroyedObjects.size() || closedComponents < _destroyedComponents.size()) {
        Guarded([&] { OnRemoving.Raise(); });

        std::vector<Component*> closing;
        for (; closedComponents < _destroyedComponents.size(); ++closedComponents)
            if (Component* component = _destroyedComponents[closedComponents].Get()) closing.push_back(component);
        for (; closedObjects < _destroyedObjects.size(); ++closedObjects)
            _destroyedObjects[closedObjects]->ForEachInTree([&](SceneObject& object) {
                _objectCount -= object._isOnStage;
                for (const SceneObject::Part& part : object._parts) closing.push_back(part.Thing.get());
            });
        // A component destroyed alone may be in here twice if its object went too; Close clears
        // its marks before each call, so it is told once.
        Close(std::move(closing));
    }
    if (closedObjects + closedComponents == 0) return;

    // These go before the objects, since the erase reaches each one's list of parts through its
    // object.
    for (const Ref<Component>& component : std::exchange(_destroyedComponents, {})) {
        Component* gone = component.Get();
        if (!gone) continue;
        gone->EndLife();
        std::erase_if(gone->_object->_parts,
                      [gone](const SceneObject::Part& part) { return part.Thing.get() == gone; });
    }
    // The member is already empty when the destructors run, at the end of this statement.
    Objects().swap(_destroyedObjects);
    for (int kind = 0; kind < Component::k_listCount; ++kind)
        for (CallList& list : _lists[kind]) list.Tidy(kind);
}

void Stage::Close(std::vector<Component*> components) {
    // Stable, so within a turn the order of gathering holds. All OnDisabled calls come before the
    // first OnDestroyed.
    std::ranges::stable_sort(components, {}, &Component::TurnIndex);
    for (Component* component : components)
        if (std::exchange(component->_wasToldEnabled, false)) component->Call(&Component::OnDisabled);
    for (Component* component : components) {
        if (!component->_isListed) continue;
        Delist(*component);
        if (component->HasWoken()) component->Call(&Component::OnDestroyed);
    }
}

template <class Tell>
void Stage::TellWoken(const Tell& tell) {
    // The count is taken on reaching a list, so a component that a callback adds to that same list
    // is not told. Access goes by index because the list may grow.
    for (const CallList& list : _lists[Component::k_everyone])
        for (std::size_t index = 0, count = list.Members().size(); index < count; ++index) {
            Component* component = list.Members()[index];
            if (component && component->HasWoken() && !component->_isDestroyed) Guarded([&] { tell(*component); });
        }
}

void Stage::TellPause(bool isPaused) {
    TellWoken([&](Component& component) {
        if (component.GetObject().IsActive()) component.OnPause(isPaused);
    });
}

void Stage::TellFocus(bool hasFocus) {
    TellWoken([&](Component& component) {
        if (component.GetObject().IsActive()) component.OnFocus(hasFocus);
    });
}

void Stage::TellQuit() {
    // Unlike pause and focus, this also reaches woken components on inactive objects.
    TellWoken([](Component& component) { component.OnQuit(); });
}

void Stage::ClearScene() {
    Clear(_roots);
}

void Stage::ClearAll() {
    // Closing the survivors may create new scene roots, hence another round.
    do {
        Clear(_roots);
        Clear(_survivors);
    } while (!_roots.empty());
}

void Stage::Clear(Objects& roots) {
    // Closing callbacks may leave new objects behind, which go the same way.
    do {
        const std::size_t first = _concerned.size();
        for (std::unique_ptr<SceneObject>& root : std::exchange(roots, {})) {
            // The list it points to no longer holds this root, so a search there would fail.
            root->_siblings = nullptr;
            root->Doom();
            root->SpreadActivity(_concerned);
            RemoveLater(std::move(root));
        }
        TellConcerned(first);
        RemoveDestroyed();
    } while (!roots.empty());
}

void Stage::AddRoots(SceneObject& holder) {
    const std::size_t first = _concerned.size();
    for (std::unique_ptr<SceneObject>& tree : std::exchange(holder._children, {})) {
        SceneObject& root = SceneObject::Join(std::move(tree), nullptr, _roots);
        root.EnterStage();
        // Not Refresh, which would wake this root before the next has joined. All of them are on
        // stage when the first component catches up.
        root.SpreadActivity(_concerned);
    }
    TellConcerned(first);
}

std::vector<SceneObject*> Stage::SceneRoots() const {
    std::vector<SceneObject*> roots;
    for (const auto& root : _roots) roots.push_back(root.get());
    return roots;
}

std::vector<SceneObject*> Stage::AllRoots() const {
    std::vector<SceneObject*> roots = SceneRoots();
    for (const auto& survivor : _survivors) roots.push_back(survivor.get());
    return roots;
}

void Stage::Enlist(Component& component) {
    component._isListed = true;
    if (!component.Has(Component::k_starts)) component._starting = Component::Starting::Done;
    for (int kind = 0; kind < Component::k_listCount; ++kind)
        if (component.Has(kind)) _lists[kind][component.TurnIndex()].Add(component, kind);
}

void Stage::Delist(Component& component) {
    component._isListed = false;
    for (int kind = 0; kind < Component::k_listCount; ++kind)
        if (component.Has(kind)) _lists[kind][component.TurnIndex()].Remove(component, kind);
}

void Stage::FollowPlay(Component& component) {
    // Queued keeps a component from entering the list twice. One that has started before is at
    // Done and becomes due again as soon as it is back in play.
    if (component._isInPlay && component._starting == Component::Starting::NotYet) {
        component._starting = Component::Starting::Queued;
        _waitingToStart.emplace_back(component);
    }
    const bool isDue = component._isInPlay && component._starting == Component::Starting::Done;
    for (int kind = 0; kind < Component::k_everyone; ++kind)
        if (component.Has(kind)) _lists[kind][component.TurnIndex()].SetDue(component, kind, isDue);
}

void Stage::TellConcerned(std::size_t first) {
    const std::size_t end = _concerned.size();
    int firstTurn = k_turnCount;
    for (std::size_t index = first; index < end; ++index) {
        Component& component = *_concerned[index];
        if (!component._object->IsActive()) component.StopRoutines();
        firstTurn = std::min(firstTurn, component.TurnIndex());
    }
    // One pass for each turn spares a sort: turns 3, 1, 3 are visited as second, first, third.
    // Entries are read by index because nested calls may grow the list, though they cut it back to
    // where they began.
    for (int turn = firstTurn; turn < k_turnCount; ++turn)
        for (std::size_t index = first; index < end; ++index)
            if (_concerned[index]->TurnIndex() == turn) _concerned[index]->CatchUp();
    _concerned.resize(first);
}

void Stage::DestroyAfter(SceneObject& object, float scaledSeconds) {
    _appointments.push_back({object, Clock::GameTime() + scaledSeconds});
}

void Stage::KeepAppointments() {
    for (std::size_t index = 0; index < _appointments.size(); ++index) {
        // A copy, since Destroy makes callbacks that may add appointments and so move the list in
        // memory.
        const Appointment appointment = _appointments[index];
        if (appointment.Object && Clock::HasReached(Clock::GameTime(), appointment.GameTime))
            appointment.Object->Destroy();
    }
    std::erase_if(_appointments, [](const Appointment& it) { return !it.Object || it.Object->IsDestroyed(); });
}

}  // namespace Orvane
