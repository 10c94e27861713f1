#pragma once

// The scene object: every scene holds exactly one, and the application object has woken before it. It owns the
// registry of the services that go with the scene, and the flow service on whose stack the scene's screens run. A
// scene's own class derives from it, and in `Kickstart` adds its services and pushes its first screen.
// When the scene ends, the states go first and without running a hook; then the services, the youngest first.

#include "framework/flow/mono/WithRegistry.h"

namespace Veskar::Framework::Flow {
class FlowService;
class FlowSpyService;
class FlowStack;
}  // namespace Veskar::Framework::Flow

namespace Veskar::Framework::Flow::Mono {

class SceneMono : public WithRegistry<SceneMono, Framework::Mono::BaseSceneMono> {
public:
    /// That of the scene's flow service, from `Create` on.
    FlowStack& Stack() const;

    void OnDestroyed() override;

protected:
    void Create() override;

    Ref<FlowService> _flowService;

private:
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
