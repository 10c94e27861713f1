#include "framework/service/GameQORVServiceRunner.h"

#include "engine/base/Clock.h"
#include "framework/locator/ServiceManager.h"

namespace Veskar::Framework::Service {

void GameQORVServiceRunner::Update() {
    Core::Services::ServiceManager::Update(Clock::FrameTime());
}

}  // namespace Veskar::Framework::Service
