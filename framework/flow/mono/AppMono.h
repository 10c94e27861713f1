#pragma once

// The application object. It owns the registry of the services that live for the whole run, and passes the engine's
// callbacks on to them, ahead of everything else in each phase. The game derives from it and adds its services in
// `Create`, behind the two that the framework adds: a `FlowSpyService` and a `FlowService`.

#include "framework/flow/mono/WithRegistry.h"

namespace Veskar::Framework::Flow::Mono {

class AppMono : public WithRegistry<AppMono, Framework::Mono::BaseAppMono> {
public:
    /// Lets go of the states on the application's stack while its services are still there.
    void OnDestroyed() override;

protected:
    void Create() override;

    ORVANE_MEMBERS(AppMono, (BaseAppMono))
};

}  // namespace Veskar::Framework::Flow::Mono

namespace Veskar {

/// The application's service of exactly this class. Null when it, or the application object, is not there.
template <class T>
T* AppService() {
    auto* app = Framework::Flow::Mono::AppMono::Instance();
    return app ? app->ServiceManager().GetService<T>() : nullptr;
}

}  // namespace Veskar
