#pragma once

// All objects that are in play or may come into it: the loaded scene and the survivors of earlier ones. The world
// drives it through the phases of a frame; the game speaks to `SceneObject` and `Scenes` instead.

#include <memory>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Global.h"
#include "engine/scene/CallList.h"

namespace Orvane {

class Stage {
public:
    void StartDue();
    void RunStep();
    void RunFrame();
    void RunLateFrame();
    /// Makes the closing callbacks of all that was destroyed, also meanwhile, and then lets it go.
    void RemoveDestroyed();

    void TellPause(bool isPaused);
    void TellFocus(bool hasFocus);
    void TellQuit();

    /// Takes down the scene's objects; survivors stay.
    void ClearScene();
    /// Takes down everything, the survivors last.
    void ClearAll();
    /// Makes the children of `holder`, a tree off stage, roots of the scene, and wakes them together.
    void AddRoots(SceneObject& holder);

    std::vector<SceneObject*> SceneRoots() const;
    /// Those of the scene, then the survivors.
    std::vector<SceneObject*> AllRoots() const;
    int ObjectCount() const { return _objectCount; }

    /// Raised before destroyed things get their closing callbacks: the last moment to tell others of them.
    Event<> OnRemoving;

private:
    friend class Component;
    friend class SceneObject;
    using Objects = std::vector<std::unique_ptr<SceneObject>>;

    struct Appointment {
        Ref<SceneObject> Object;
        double GameTime;
    };

    static constexpr int k_turnCount = 3;

    void Enlist(Component& component);
    void Delist(Component& component);
    void FollowPlay(Component& component);
    void TellConcerned(std::size_t first);

    void RemoveLater(std::unique_ptr<SceneObject> object) { _destroyedObjects.push_back(std::move(object)); }
    void RemoveLater(Component& component) { _destroyedComponents.emplace_back(component); }
    void DestroyAfter(SceneObject& object, float scaledSeconds);
    void KeepAppointments();
    void Close(std::vector<Component*> components);
    void Clear(Objects& roots);

    template <class Tell>
    void TellWoken(const Tell& tell);

    CallList _lists[Component::k_listCount][k_turnCount];
    std::vector<Ref<Component>> _waitingToStart, _starting;
    std::vector<Component*> _concerned;  // a stack: callbacks show and hide further objects
    std::vector<Appointment> _appointments;
    std::vector<Ref<Component>> _destroyedComponents;
    Objects _destroyedObjects;
    Objects _survivors;
    Objects _roots;
    int _objectCount = 0;
};

inline Stage& TheStage() {
    return Global<Stage>();
}

}  // namespace Orvane
