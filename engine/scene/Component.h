#pragma once

// A piece of behaviour on a scene object. It has an empty constructor and overrides the callbacks it wants:
//
//   OnWake         once, at the first moment its object is active, even if the component is disabled
//   OnEnabled      each time object and component are both on
//   OnStart        once, before the first step or frame it takes part in
//   OnPhysicsStep, OnFrame, OnLateFrame
//   OnDisabled     each time one of the two goes off; after `RemoveFromObject`, at the end of the frame
//   OnDestroyed    at the end of the frame, unless it never woke
//
// Waking and enabling happen inside the call that adds the component or activates the object. An exception that
// leaves a callback is logged and ends that one call. Destructors only free memory: goodbyes belong in `OnDestroyed`.

#include <concepts>
#include <cstdint>
#include <string>

#include "engine/base/BlockPool.h"
#include "engine/base/Ref.h"
#include "engine/base/Routine.h"
#include "engine/scene/Transform.h"

namespace Orvane {

class SceneObject;

/// Who is called first in every phase. Within a turn, components come as they were created.
enum class CallTurn : std::uint8_t { Application, Scene, Ordinary };

class Component : public Referable, public FromBlockPool {
public:
    /// A class takes an earlier turn by declaring this anew.
    static constexpr CallTurn Turn = CallTurn::Ordinary;

    Component() = default;
    Component(const Component&) = delete;
    Component& operator=(const Component&) = delete;
    virtual ~Component() = default;

    virtual void OnWake() {}
    virtual void OnEnabled() {}
    virtual void OnStart() {}
    virtual void OnPhysicsStep() {}
    virtual void OnFrame() {}
    virtual void OnLateFrame() {}
    virtual void OnDisabled() {}
    virtual void OnDestroyed() {}
    /// These two reach the components of active objects, `OnQuit` all that have woken.
    virtual void OnPause(bool /*isPaused*/) {}
    virtual void OnFocus(bool /*hasFocus*/) {}
    virtual void OnQuit() {}

    /// For kinds that come in thousands, a few turns before `OnPhysicsStep`: asks for the memory that the step will
    /// read outside the component itself. It changes nothing.
    virtual void PrefetchForStep() const {}

    /// False for one that was made on its own. It can be called, but has no object or transform and gets no callbacks.
    bool HasObject() const { return _object != nullptr; }
    SceneObject& GetObject() const { return *_object; }
    Transform& GetTransform() const { return *_transform; }
    /// Of its object.
    const std::string& Name() const;

    /// Short for `GetObject().GetComponent<T>()`.
    template <class T, class Object = SceneObject>
    T* GetComponent() const {
        return static_cast<Object*>(_object)->template GetComponent<T>();
    }

    /// A disabled component gets no step and no frame; its operations, routines and contacts go on.
    bool IsEnabled() const { return _isEnabled; }
    void SetEnabled(bool isEnabled);
    /// Enabled, on an active object, and not destroyed.
    bool IsInPlay() const { return _isInPlay; }
    bool HasWoken() const { return _waking != Waking::NotYet; }

    /// Takes this component alone out of play at once; it goes at the end of the frame. Twice is harmless.
    void RemoveFromObject();
    bool IsDestroyed() const { return _isDestroyed; }

    /// Runs the first stretch inside the call. The routine ends when the object is hidden or the component destroyed;
    /// on an inactive object it is refused with a warning.
    RoutineHandle StartRoutine(Routine routine);
    void StopRoutines() { _routines.StopAll(); }

    /// What the frame loops need to know of a class: its turn, and which of their callbacks it has.
    template <class T>
    static constexpr std::uint32_t TraitsOf() {
        using Inherited = void (Component::*)();
        return static_cast<std::uint32_t>(T::Turn) << k_turnShift | (requires {
                   { &T::OnPhysicsStep } -> std::same_as<Inherited>;
               } ? 0 : 1 << k_steps) | (requires {
                   { &T::OnFrame } -> std::same_as<Inherited>;
               } ? 0 : 1 << k_frames) | (requires {
                   { &T::OnLateFrame } -> std::same_as<Inherited>;
               } ? 0 : 1 << k_lateFrames) | (requires {
                   { &T::OnStart } -> std::same_as<Inherited>;
               } ? 0 : 1 << k_starts);
    }

protected:
    /// For components that the engine's systems keep lists of. Told at once, by `RemoveFromObject` too, and before any
    /// callback of the same change, `OnWake` included. It must not throw, nor change any object.
    virtual void OnPlayChanged(bool /*isInPlay*/) {}

private:
    friend class SceneObject;
    friend class Stage;
    friend class CallList;

    enum class Waking : std::uint8_t { NotYet, UnderWay, Done };
    enum class Starting : std::uint8_t { NotYet, Queued, Done };

    // The lists of the stage, and at the same time the bits of the traits.
    static constexpr int k_steps = 0, k_frames = 1, k_lateFrames = 2, k_everyone = 3, k_listCount = 4;
    static constexpr int k_starts = 4, k_turnShift = 5;

    bool Has(int trait) const { return trait == k_everyone || (_traits >> trait & 1) != 0; }
    int TurnIndex() const { return _traits >> k_turnShift; }

    /// Brings `_isInPlay` and the stage's lists up to date, without calling the game.
    void UpdatePlay();
    /// Makes the callbacks that the changes so far call for. Harmless when they have been made.
    void CatchUp();
    void Call(void (Component::*callback)());

    SceneObject* _object = nullptr;
    Transform* _transform = nullptr;
    RoutineSet _routines;
    std::uint32_t _places[k_listCount] = {};
    std::uint8_t _traits = 0;
    Waking _waking = Waking::NotYet;
    Starting _starting = Starting::NotYet;
    bool _isEnabled = true;
    bool _isInPlay = false;
    bool _isDestroyed = false;
    bool _wasToldEnabled = false;
    bool _isListed = false;
};

}  // namespace Orvane
