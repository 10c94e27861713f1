#include "framework/flow/mono/SceneMono.h"

#include "engine/base/Clock.h"
#include "framework/flow/FlowService.h"
#include "framework/flow/FlowSpies.h"
#include "framework/flow/mono/AppMono.h"
#include "framework/flow/mono/InstanceAs.h"

namespace Veskar::Framework::Flow::Mono {

SceneMono* SceneMono::Instance() {
    return InstanceAs<SceneMono>(BaseSceneMono::Instance());
}

void SceneMono::Create() {
    if (!AppMono::Instance()) throw InvalidOperationError("The application object has to wake before a scene object.");
    _flowService = _serviceManager.AddNewService<FlowService>();
    _flowSpyService = AppService<FlowSpyService>();
    if (_flowSpyService) _flowSpyService->RegisterWithFlowService(_flowService.Get());
}

void SceneMono::OnDestroyed() {
    if (_flowSpyService) _flowSpyService->DeregisterFromFlowService(_flowService.Get());
    BaseSceneMono::OnDestroyed();
}

FlowStack& SceneMono::Stack() const {
    return _flowService->Stack();
}

void SceneMono::OnPhysicsStep() {
    _serviceManager.FixedUpdateServices();
}

void SceneMono::OnFrame() {
    _serviceManager.UpdateServices();
    _serviceManager.CheckScheduledUpdateServices(Clock::UtcNow());
}

void SceneMono::OnLateFrame() {
    _serviceManager.LateUpdateServices();
    BaseSceneMono::OnLateFrame();
}

void SceneMono::VeryLateUpdate() {
    _serviceManager.VeryLateUpdateServices();
}

void SceneMono::OnPause(bool isPaused) {
    isPaused ? _serviceManager.AppPausedServices() : _serviceManager.AppResumedServices();
}

void SceneMono::OnFocus(bool hasFocus) {
    hasFocus ? _serviceManager.AppGainedFocusServices() : _serviceManager.AppLostFocusServices();
}

void SceneMono::OnQuit() {
    BaseSceneMono::OnQuit();
    _serviceManager.AppQuitServices();
}

}  // namespace Veskar::Framework::Flow::Mono
