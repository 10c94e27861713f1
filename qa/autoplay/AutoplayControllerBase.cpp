/*
 * Takes tasks from a queue and runs each in a routine, beside a second one that watches its time
 * limit. Completion, timeout and skipping all go through the task's completion event to
 * OnTaskComplete, which frees the slot for OnFrame and passes the result to HandleTaskComplete. In
 * a recorded run that result goes into the report, as do logged errors, and the report is saved
 * once a result finds the queue empty.
 */
#include "qa/autoplay/AutoplayControllerBase.h"

#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/device/Lifecycle.h"
#include "engine/reflect/TypeInfo.h"
#include "framework/debug/DebugManager.h"
#include "qa/autoplay/AutoplayTaskListSerialisation.h"
#include "qa/autoplay/TaskPlayerDebugView.h"

namespace Veskar::AutoplayFramework {
namespace {

const auto k_controllerLog = Core::Debug::DebugManager::GetDebug<AutoplayControllerBase>();

/// Keeps the task alive for as long as its routine runs, which is a little beyond its completion.
Routine Perform(std::shared_ptr<IAutoplayTask> task) {
    co_yield task->Execute();
}

}  // namespace

SceneObject& AutoplayControllerBase::CreateObject(const std::type_info& type) {
    SceneObject& object = SceneObject::Create(DottedName(type));
    object.SurviveSceneLoads();
    return object;
}

void AutoplayControllerBase::AttachDebugView() {
    const auto* original = Assets::Load<TaskPlayerDebugView>(DebugViewPath);
    if (!original) return;

    // Made inactive, so that Init gives the panel its controller before SetDebugUI can show it.
    SceneObject& panel = Instantiate(original->GetObject(), {.Parent = &GetObject(), .Active = false});
    _autoplayDebugViewInstance = panel.GetComponent<TaskPlayerDebugView>();
    _autoplayDebugViewInstance->Init(*this);
}

void AutoplayControllerBase::SetDebugUI(bool isVisible) {
    if (_autoplayDebugViewInstance) _autoplayDebugViewInstance->GetObject().SetActive(isVisible);
}

void AutoplayControllerBase::OnFrame() {
    if (_currentTask || _taskQueue.empty()) return;

    _currentTask = std::move(_taskQueue.front());
    _taskQueue.pop_front();
    // Subscribed before the routine starts, because a task may complete within its first step.
    _currentTask->OnCompleteTask().Subscribe(this, &AutoplayControllerBase::OnTaskComplete);
    StartRoutine(RunTask(_currentTask));
}

void AutoplayControllerBase::OnQuit() {
    // OnRecordingComplete sets HasVerdict before it quits, so a finished run is not turned into a
    // failure here.
    if (!_recording || !_recording->ExitsOnComplete || _recording->HasVerdict) return;

    Log::Error("The application ends before its task list has: there is no report.");
    Lifecycle::Quit(AutoplayConsts::EXIT_CODE_FAILED);
}

Routine AutoplayControllerBase::RunTask(std::shared_ptr<IAutoplayTask> task) {
    const RoutineHandle work = StartRoutine(Perform(task));
    OnAutoplayTaskStart.Raise(*task);
    // A timeout of zero or less means no limit.
    if (task->Timeout() <= 0) co_return;

    for (double elapsed = 0; elapsed < task->Timeout();) {
        elapsed += Clock::FrameTime();
        co_yield Wait::EndOfFrame();
        // Another task in the slot, or none, means this one has ended; its limit must not fire any
        // more.
        if (_currentTask != task) co_return;
    }
    // Stopped before the result is given, so that the task's routine does not run on beside the
    // next task.
    work.Stop();
    task->CompleteTask(AutoplayTaskResult::Timeout);
}

void AutoplayControllerBase::OnTaskComplete(AutoplayTaskResult result) {
    // Emptying the slot tells RunTask that the task has ended and lets OnFrame start another. The
    // local pointer keeps the task alive while the handlers still use it.
    const std::shared_ptr<IAutoplayTask> task = std::move(_currentTask);
    if (!task) return;

    task->OnCompleteTask().Unsubscribe(this, &AutoplayControllerBase::OnTaskComplete);
    HandleTaskComplete(result, *task);
}

void AutoplayControllerBase::HandleTaskComplete(AutoplayTaskResult result, IAutoplayTask& task) {
    OnAutoplayTaskComplete.Raise(task, result);
    k_controllerLog->InfoFormat("AutoplayController {0} result: {1}", DottedName(typeid(task)), result);
    if (!_recording) return;

    _recording->Reporter.AddTaskReport({ShortName(typeid(task)), task.GetDescription(), ToText(result)}, result);
    // Listeners have been told by now, so one that queued a further task in answer puts the report
    // off until that has ended too.
    if (_taskQueue.empty()) OnRecordingComplete();
}

void AutoplayControllerBase::SkipCurrentTask() {
    const std::shared_ptr<IAutoplayTask> task = _currentTask;
    if (!task) return;

    // Stops both the work and its time limit. The completion then takes the usual way, so a
    // skipped task is reported like others.
    StopRoutines();
    task->CompleteTask(AutoplayTaskResult::Skipped);
}

void AutoplayControllerBase::ClearTasks() {
    StopRoutines();
    _taskQueue.clear();
    // Without this, a late completion of the dropped task would be taken for that of its
    // successor.
    if (_currentTask) _currentTask->OnCompleteTask().Unsubscribe(this, &AutoplayControllerBase::OnTaskComplete);
    _currentTask.reset();
}

bool AutoplayControllerBase::StartAutomatedTestingWithArguments(const AutoplayArguments& arguments,
                                                                const AutoplayData* data) {
    SetDebugUI(arguments.EnableDebugView);
    const auto tasks = AutoplayTaskListSerialisation::LoadTasksFromResources(arguments.InputPathInResources);
    // Both refusals come before AddTask, so the queue and any earlier recording stay as they were.
    if (!tasks) return false;
    if (tasks->empty()) {
        Log::Error(Format("The task list \"{0}\" holds no task.", arguments.InputPathInResources));
        return false;
    }

    for (const auto& task : *tasks) AddTask(task);
    _recording = {{arguments.InputPathInResources, data ? data->ErrorsToIgnore : std::vector<std::string>()},
                  arguments.OutputFilePath,
                  arguments.ExitOnComplete};
    // A second run on the same controller would otherwise note each error twice.
    Log::OnWritten().UnsubscribeAll(this);
    Log::OnWritten().Subscribe(this, &AutoplayControllerBase::OnLogMessageReceived);
    return true;
}

// Relies on _recording being set: it is filled before the subscription and not reset afterwards.
void AutoplayControllerBase::OnLogMessageReceived(const LogEntry& entry) {
    if (entry.Level == LogLevel::Error || entry.Level == LogLevel::Exception)
        _recording->Reporter.AddErrorLog(entry.Trace);
}

void AutoplayControllerBase::OnRecordingComplete() {
    AutoplayReporter& reporter = _recording->Reporter;
    _recording->HasVerdict = true;
    reporter.SetExecutionTimeTotal(static_cast<float>(Clock::RunningTime()));
    reporter.SaveToFile(_recording->OutputPath);
    // Comes after the save, so that an error logged by a failed write can still reach the reporter
    // before Passed is read.
    Log::OnWritten().UnsubscribeAll(this);
    if (_recording->ExitsOnComplete) Lifecycle::Quit(reporter.Passed() ? 0 : AutoplayConsts::EXIT_CODE_FAILED);
}

}  // namespace Veskar::AutoplayFramework
