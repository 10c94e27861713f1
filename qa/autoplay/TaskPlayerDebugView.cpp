/*
 * Connects the panel to a controller: the controller's events fill the labels, and two of the
 * buttons call back into it.
 */
#include "qa/autoplay/TaskPlayerDebugView.h"

#include "engine/base/Format.h"
#include "engine/reflect/TypeInfo.h"
#include "qa/autoplay/AutoplayControllerBase.h"

namespace Veskar::AutoplayFramework {

void TaskPlayerDebugView::Init(AutoplayControllerBase& controller) {
    // The labels stay blank until the first task starts.
    for (const Ref<Label>& label : {CurrentTaskText, LastTaskText, LastTaskStatusText}) label->SetText("");

    controller.OnAutoplayTaskStart.Subscribe(
        this, [this](IAutoplayTask& task) { CurrentTaskText->SetText(ShortName(typeid(task))); });
    // When a task ends, its type name moves from the current label to the last one, with the
    // result beside it. The current label stays empty until another task starts.
    controller.OnAutoplayTaskComplete.Subscribe(this, [this](IAutoplayTask& task, AutoplayTaskResult result) {
        CurrentTaskText->SetText("");
        LastTaskText->SetText(ShortName(typeid(task)));
        LastTaskStatusText->SetText(ToText(result));
    });

    // Clearing and skipping are left to the controller; the labels change only when its events say
    // so.
    ClearTasksButton->OnClick().Subscribe(&controller, &AutoplayControllerBase::ClearTasks);
    SkipTaskButton->OnClick().Subscribe(&controller, &AutoplayControllerBase::SkipCurrentTask);
    HideButton->OnClick().Subscribe(this, [this] { GetObject().SetActive(false); });
}

}  // namespace Veskar::AutoplayFramework
