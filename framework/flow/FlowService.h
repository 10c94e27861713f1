#pragma once

#include "framework/flow/FlowStack.h"
#include "framework/service/IService.h"

namespace Veskar::Framework::Flow {

/// Owns one stack and updates it once a frame. The application has one, and so has every scene.
class FlowService : public Service::IService, public Service::IUpdateSubscriber, public Referable {
public:
    FlowStack& Stack() { return _stack; }
    void Update() override { _stack.Update(); }

private:
    FlowStack _stack;
};

}  // namespace Veskar::Framework::Flow
