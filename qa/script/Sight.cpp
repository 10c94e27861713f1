/*
 * Takes one look at the screen when a Sight is made and answers from that list, so the pointers it
 * returns last no longer than the Sight. The names of scene and flow states are not part of that
 * look but are read at each call.
 */
#include "qa/script/Sight.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/scene/Scenes.h"
#include "framework/flow/FlowService.h"
#include "framework/flow/mono/AppMono.h"
#include "framework/flow/mono/SceneMono.h"
#include "framework/flow/views/FlowInput.h"

namespace Veskar::Scripting {
namespace {

using Framework::Flow::FlowService;
using Framework::Flow::FlowStack;

// Either service may be missing. The scene's stack comes first, so TopScreenName prefers a state
// of the application.
std::vector<const FlowStack*> FlowStacks() {
    std::vector<const FlowStack*> stacks;
    for (FlowService* flow : {SceneService<FlowService>(), AppService<FlowService>()}) {
        if (flow) stacks.push_back(&flow->Stack());
    }
    return stacks;
}

bool AnswersTo(const SceneObject& object, const std::string& name) {
    const auto* input = object.GetComponent<Framework::Flow::FlowInput>();
    // The added slashes let only whole parts of a path match: `Toggle` and `Music/Toggle` fit
    // `Panel/Music/Toggle`, `oggle` does not.
    return (input && input->Name() == name) || ('/' + object.Path()).ends_with('/' + name);
}

}  // namespace

std::vector<std::string> ScreenNames() {
    std::vector<std::string> names;
    for (const FlowStack* stack : FlowStacks()) {
        for (const auto& state : stack->States()) names.push_back(state->Name());
    }
    return names;
}

std::string TopScreenName() {
    const std::vector<std::string> names = ScreenNames();
    return names.empty() ? "" : names.back();
}

bool IsFlowBusy() {
    // Without any stack this is false, as all_of holds for an empty list.
    return !std::ranges::all_of(FlowStacks(), &FlowStack::ReadyForRequest);
}

std::vector<const ShownObject*> Sight::Named(const std::string& name) const {
    std::vector<const ShownObject*> found;
    for (auto it = _shown.rbegin(); it != _shown.rend(); ++it) {
        if (AnswersTo(*it->Object, name)) found.push_back(&*it);
    }
    return found;
}

std::vector<const ShownObject*> Sight::Within(const ShownObject& outer) const {
    std::vector<const ShownObject*> found;
    for (const ShownObject& it : _shown) {
        if (it.Object->IsWithin(*outer.Object)) found.push_back(&it);
    }
    return found;
}

const ShownObject& Sight::ControlOf(const ShownObject& named) const {
    std::vector<const ShownObject*> controls = Within(named);
    std::erase_if(controls, [](const ShownObject* it) { return !it->Input; });
    // A row with one toggle yields the toggle; with two controls or none, the row itself. Within
    // includes the named object, so a control that holds another stays the target.
    return controls.size() == 1 ? *controls.front() : named;
}

std::string Sight::Dump() const {
    return Format("scene: {0}\nflow stack: {1}\n{2}", Scenes::ActiveName(), Join(ScreenNames(), " > "),
                  Describe(_shown));
}

}  // namespace Veskar::Scripting
