#pragma once

// The scene object: every scene holds exactly one, and the application object has woken before it. It owns the
// registry of the services that go with the scene, and the flow service on whose stack the scene's screens run. A
// scene's own class derives from it, and in `Kickstart` adds its services and pushes its first screen.
// The stack is the last thing to go, so the destructor of a state must leave the scene's services alone.

#include "framework/mono/Mono.h"
#include "framework/service/ServiceManager.h"

namespace Veskar::Framework::Flow {
class FlowService;
class FlowSpyService;
class FlowStack;
}  // namespace Veskar::Framework::Flow

namespace Veskar::Framework::Flow::Mono {

class SceneMono : public Framework::Mono::BaseSceneMono {
public:
    /// Null between two scenes.
    static SceneMono* Instance();

    Service::ServiceManager& ServiceManager() { return _serviceManager; }
    /// That of the scene's flow service, from `Create` on.
    FlowStack& Stack() const;

    void OnPhysicsStep() final;
    void OnFrame() final;
    void OnLateFrame() override;
    void VeryLateUpdate() override;
    void OnPause(bool isPaused) final;
    void OnFocus(bool hasFocus) final;
    void OnQuit() override;
    void OnDestroyed() override;

protected:
    void Create() override;

    Ref<FlowService> _flowService;

private:
    Service::ServiceManager _serviceManager;
    Ref<FlowSpyService> _flowSpyService;

    ORVANE_MEMBERS(SceneMono, (BaseSceneMono))
};

}  // namespace Veskar::Framework::Flow::Mono

namespace Veskar {

/// The present scene's service of exactly this class. Null when it, or the scene object, is not there.
template <class T>
T* SceneService() {
    auto* scene = Framework::Flow::Mono::SceneMono::Instance();
    return scene ? scene->ServiceManager().GetService<T>() : nullptr;
}

}  // namespace Veskar
