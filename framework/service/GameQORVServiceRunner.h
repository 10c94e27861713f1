#pragma once

#include "framework/service/IService.h"

namespace Veskar::Framework::Service {

/// Ticks the static locator once a frame with the scaled frame time, from its own place in a registry.
class GameQORVServiceRunner : public IService, public IUpdateSubscriber {
public:
    void Update() override;
};

}  // namespace Veskar::Framework::Service
