/*
 * Puts the spy service and the flow service into the application's registry at creation, and has
 * the flow stack release its states at destruction.
 */
#include "framework/flow/mono/AppMono.h"

#include "framework/flow/FlowService.h"
#include "framework/flow/FlowSpies.h"

namespace Veskar::Framework::Flow::Mono {

void AppMono::Create() {
    ServiceManager().AddNewService<FlowSpyService>();
    ServiceManager().AddNewService<FlowService>();
}

void AppMono::OnDestroyed() {
    // A duplicate has no services.
    if (auto* flow = ServiceManager().GetService<FlowService>()) flow->Stack().ReleaseStates();
}

}  // namespace Veskar::Framework::Flow::Mono
