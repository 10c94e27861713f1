#pragma once

#include <vector>

#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"

namespace Veskar::Framework::ComponentBehaviours {

/// Components that are switched on and off together. It starts out believing that they are off.
class ComponentsToggle {
public:
    std::vector<Ref<Component>> Components;

    void SetActive(bool state) {
        if (state == _currentState) return;
        _currentState = state;
        for (const Ref<Component>& component : Components) {
            if (component) component->SetEnabled(state);
        }
    }

private:
    bool _currentState = false;
    ORVANE_MEMBERS(ComponentsToggle, (), Components, _currentState)
};

}  // namespace Veskar::Framework::ComponentBehaviours
