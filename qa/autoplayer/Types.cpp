#include "qa/autoplayer/Types.h"

#include "qa/autoplay/AutoplayTaskRegistry.h"
#include "qa/autoplayer/GameTasks.h"

namespace Veskar::Mirel::Game::Autobot {

void RegisterTypes(TypeRegistry&) {
    using AutoplayFramework::AutoplayTaskRegistry;
    constexpr const char* moduleName = "Game.Scripts";
    AutoplayTaskRegistry::Register<TestAutomation::Tasks::LaunchAutobotTask>(moduleName);
    AutoplayTaskRegistry::Register<SubstituteAutomationArenaTask>(moduleName);
}

}  // namespace Veskar::Mirel::Game::Autobot
