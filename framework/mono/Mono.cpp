/*
 * Registers the application and scene objects as they wake, and keeps both, with the scene event,
 * in one shared record. Each is registered before its `Create` runs, so that `Create` can already
 * reach the instance. Scene listeners hear of a scene only once its `Create` has succeeded.
 */
#include "framework/mono/Mono.h"

#include <cstdlib>

#include "engine/base/Global.h"
#include "engine/device/Lifecycle.h"
#include "engine/scene/Scenes.h"
#include "framework/logging/LogUtils.h"

namespace Veskar::Framework::Mono {

namespace {

struct Instances {
    Ref<BaseAppMono> App;
    Ref<BaseSceneMono> Scene;
    Event<BaseSceneMono*> SceneChanged;
};

}  // namespace

BaseAppMono* BaseAppMono::Instance() {
    return Global<Instances>().App.Get();
}

void BaseAppMono::OnWake() {
    // An instance that is already destroyed does not block its successor.
    if (Instance() && !Instance()->IsDestroyed()) {
        GetObject().Destroy();
        if (SuppressDuplicateInstanceErrors) return;
        Logging::LogUtils::ErrorLog("New instance of AppMono tried to register as static instance");
        return;
    }
    Global<Instances>().App = this;
    GetObject().SurviveSceneLoads();
    if (Guarded([this] { Create(); })) return;

    // Whatever woke after it would reach for services that were never made.
    for (SceneObject* root : Scenes::Roots()) root->Destroy();
    Lifecycle::Quit(EXIT_FAILURE);
}

BaseSceneMono* BaseSceneMono::Instance() {
    return Global<Instances>().Scene.Get();
}

Event<BaseSceneMono*>& BaseSceneMono::SceneMonoChangedEvent() {
    return Global<Instances>().SceneChanged;
}

void BaseSceneMono::OnWake() {
    if (Instance()) {
        Logging::LogUtils::ErrorLog("New instance of SceneMono tried to register as static instance");
        GetObject().Destroy();
        Create();
        return;
    }
    Global<Instances>().Scene = this;
    try {
        Create();
    } catch (...) {
        // Unregistered before the exception goes on, so the next scene can take the place.
        // Listeners were not told of this one.
        Global<Instances>().Scene = nullptr;
        throw;
    }
    SceneMonoChangedEvent().Raise(this);
}

void BaseSceneMono::OnLateFrame() {
    if (BaseAppMono* app = BaseAppMono::Instance()) app->VeryLateUpdate();
    VeryLateUpdate();
}

void BaseSceneMono::OnDestroyed() {
    // A rejected duplicate ends here too, and must not unregister the real instance or announce
    // its end.
    if (Instance() != this) return;
    Global<Instances>().Scene = nullptr;
    SceneMonoChangedEvent().Raise(nullptr);
}

}  // namespace Veskar::Framework::Mono
