#include "framework/flow/mono/AppMono.h"

#include "engine/base/Clock.h"
#include "framework/flow/FlowService.h"
#include "framework/flow/FlowSpies.h"
#include "framework/flow/mono/InstanceAs.h"

namespace Veskar::Framework::Flow::Mono {

AppMono* AppMono::Instance() {
    return InstanceAs<AppMono>(BaseAppMono::Instance());
}

void AppMono::Create() {
    _serviceManager.AddNewService<FlowSpyService>();
    _serviceManager.AddNewService<FlowService>();
}

void AppMono::OnPhysicsStep() {
    _serviceManager.FixedUpdateServices();
}

void AppMono::OnFrame() {
    _serviceManager.UpdateServices();
    _serviceManager.CheckScheduledUpdateServices(Clock::UtcNow());
}

void AppMono::OnLateFrame() {
    _serviceManager.LateUpdateServices();
}

void AppMono::VeryLateUpdate() {
    _serviceManager.VeryLateUpdateServices();
}

void AppMono::OnPause(bool isPaused) {
    isPaused ? _serviceManager.AppPausedServices() : _serviceManager.AppResumedServices();
}

void AppMono::OnFocus(bool hasFocus) {
    hasFocus ? _serviceManager.AppGainedFocusServices() : _serviceManager.AppLostFocusServices();
}

void AppMono::OnQuit() {
    BaseAppMono::OnQuit();
    _serviceManager.AppQuitServices();
}

}  // namespace Veskar::Framework::Flow::Mono
