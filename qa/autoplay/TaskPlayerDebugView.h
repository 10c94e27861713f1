#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"

namespace Veskar::AutoplayFramework {

class AutoplayControllerBase;

/// The controller's panel: what runs, how the last task ended, and buttons to skip, clear and hide.
class TaskPlayerDebugView final : public Component {
public:
    void Init(AutoplayControllerBase& controller);

    Ref<Label> CurrentTaskText;
    Ref<Label> LastTaskText;
    Ref<Label> LastTaskStatusText;
    Ref<Button> ClearTasksButton;
    Ref<Button> SkipTaskButton;
    Ref<Button> HideButton;

    ORVANE_MEMBERS(TaskPlayerDebugView, (), CurrentTaskText, LastTaskText, LastTaskStatusText, ClearTasksButton,
                   SkipTaskButton, HideButton)
};

}  // namespace Veskar::AutoplayFramework
