/*
 * Gives a scene its own flow service and, where the application has a spy service, keeps the two
 * registered with each other until the scene object is destroyed.
 */
#include "framework/flow/mono/SceneMono.h"

#include "framework/flow/FlowService.h"
#include "framework/flow/FlowSpies.h"
#include "framework/flow/mono/AppMono.h"

namespace Veskar::Framework::Flow::Mono {

void SceneMono::Create() {
    // Without this check `AppService` would just give null, and the scene would run on unspied.
    if (!AppMono::Instance()) throw InvalidOperationError("The application object has to wake before a scene object.");
    _flowService = ServiceManager().AddNewService<FlowService>();
    _flowSpyService = AppService<FlowSpyService>();
    if (_flowSpyService) _flowSpyService->RegisterWithFlowService(_flowService.Get());
}

void SceneMono::OnDestroyed() {
    if (_flowSpyService) _flowSpyService->DeregisterFromFlowService(_flowService.Get());
    if (_flowService) Stack().ReleaseStates();
    BaseSceneMono::OnDestroyed();
}

FlowStack& SceneMono::Stack() const {
    return _flowService->Stack();
}

}  // namespace Veskar::Framework::Flow::Mono
