#pragma once

#include "engine/scene/Component.h"
#include "framework/flow/FlowStack.h"

namespace Veskar {

/// A flow stack that runs with the frames and goes with its object, without an application around it.
struct SceneStack final : Component {
    void OnFrame() override { Stack.Update(); }

    Framework::Flow::FlowStack Stack;
};

}  // namespace Veskar
