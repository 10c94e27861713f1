/*
 * Announces the debug dropdown and the tasks of automated play, so that they can be found by name.
 * The component goes into the registry that is passed in, the tasks into one reached through
 * static calls, so the function changes more than its argument.
 */
#include "qa/autoplayer/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "qa/autoplay/AutoplayTaskRegistry.h"
#include "qa/autoplayer/DebugSquadDropdown.h"
#include "qa/autoplayer/GameTasks.h"

namespace Veskar::Mirel::Game::Autobot {

void RegisterTypes(TypeRegistry& types) {
    // The strings repeat the names of members and of a method, and must follow when those are
    // renamed.
    types.Add<DebugSquadDropdown>()
        .Needs({"Dropdown", "TargetButton"})
        .Operation("SelectCurrentOption", &DebugSquadDropdown::SelectCurrentOption);

    namespace Tasks = TestAutomation::Tasks;
    using AutoplayFramework::AutoplayTaskRegistry;
    // One constant, so that the tasks cannot end up under different modules.
    constexpr const char* moduleName = "Game.Scripts";
    AutoplayTaskRegistry::Register<Tasks::CheckPlayerCanMoveTask>(moduleName);
    AutoplayTaskRegistry::Register<Tasks::HandleBootFlowIntoFirstLevel>(moduleName);
    AutoplayTaskRegistry::Register<Tasks::HandleBootFlowWithProgress>(moduleName);
    AutoplayTaskRegistry::Register<Tasks::LaunchAutobotTask>(moduleName);
    AutoplayTaskRegistry::Register<Tasks::NavigateMainMenuToSwitchToArenaTask>(moduleName);
    AutoplayTaskRegistry::Register<Tasks::PressFIButtonAutoplayTask>(moduleName);
    AutoplayTaskRegistry::Register<Tasks::SetEnergyValueTask>(moduleName);
    AutoplayTaskRegistry::Register<Tasks::SpawnEnemyAutoplayTask>(moduleName);
    AutoplayTaskRegistry::Register<Tasks::WaitForNamedFlowViewMonoActive>(moduleName);
    // From here on the classes stand outside the Tasks namespace, and task lists name them without
    // one.
    AutoplayTaskRegistry::Register<ConfirmGMIDOnClipboardTask>(moduleName);
    AutoplayTaskRegistry::Register<MarkGearTutorialCompleteTask>(moduleName);
    AutoplayTaskRegistry::Register<SetArenaIndexTask>(moduleName);
    AutoplayTaskRegistry::Register<SubstituteAutomationArenaTask>(moduleName);
    AutoplayTaskRegistry::Register<WaitForLoadingScreenRemoval>(moduleName);
    AutoplayTaskRegistry::Register<WaitForTransitionScreenRemoval>(moduleName);
}

}  // namespace Veskar::Mirel::Game::Autobot
