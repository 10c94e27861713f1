/*
 * Makes the package's types known to the engine and its tasks known to the registry, from which
 * task lists are read.
 */
#include "qa/autoplay/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "qa/autoplay/AutoplayArguments.h"
#include "qa/autoplay/AutoplayTaskRegistry.h"
#include "qa/autoplay/GeneralTasks.h"
#include "qa/autoplay/TaskPlayerDebugView.h"

namespace Veskar::AutoplayFramework {

void RegisterTypes(TypeRegistry& types) {
    types.Add<AutoplayData>();
    // These are the member names listed in the view's ORVANE_MEMBERS. Init uses all six without a
    // null check, so each has to be set.
    types.Add<TaskPlayerDebugView>().Needs(
        {"CurrentTaskText", "LastTaskText", "LastTaskStatusText", "ClearTasksButton", "SkipTaskButton", "HideButton"});

    // The module is the second half of a task's "$type". Lists written under one name no longer
    // load once it is changed.
    constexpr const char* moduleName = "Veskar.AutoplayFramework";
    AutoplayTaskRegistry::Register<ClearClipboardTask>(moduleName);
    AutoplayTaskRegistry::Register<DelayTask>(moduleName);
    AutoplayTaskRegistry::Register<DeleteAllPlayerDataTask>(moduleName);
    AutoplayTaskRegistry::Register<LoadSceneAutoplayTask>(moduleName);
    AutoplayTaskRegistry::Register<LogAutoplayTask>(moduleName);
    AutoplayTaskRegistry::Register<WaitForSceneActiveAutoplayTask>(moduleName);
}

}  // namespace Veskar::AutoplayFramework
