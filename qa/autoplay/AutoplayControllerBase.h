#pragma once

// Runs queued tasks strictly one at a time, and starts at most one a frame. It survives the loading of scenes, so a
// task may load one. A recorded run also notes every result and every logged error, and writes its report whenever the
// queue has run empty.

#include <deque>
#include <optional>
#include <typeinfo>

#include "engine/scene/SceneObject.h"
#include "qa/autoplay/AutoplayArguments.h"
#include "qa/autoplay/AutoplayReporter.h"

namespace Orvane {
struct LogEntry;
}

namespace Veskar::AutoplayFramework {

class TaskPlayerDebugView;

class AutoplayControllerBase : public Component {
public:
    static constexpr const char* DebugViewPath = "Testing/AutoplayTaskDebugView";

    /// On an object of its own, with its panel hidden.
    template <std::derived_from<AutoplayControllerBase> T>
    static T& Create() {
        T& controller = CreateObject(typeid(T)).template AddComponent<T>();
        controller.AttachDebugView();
        return controller;
    }

    /// Raised after the task's first step: one that ends there is told complete before it is told started.
    Event<IAutoplayTask&> OnAutoplayTaskStart;
    Event<IAutoplayTask&, AutoplayTaskResult> OnAutoplayTaskComplete;

    void AddTask(std::shared_ptr<IAutoplayTask> task) { _taskQueue.push_back(std::move(task)); }
    void SkipCurrentTask();
    /// Drops the running task and the queued ones without a word.
    void ClearTasks();
    void SetDebugUI(bool isVisible);

    /// Begins a recorded run. False, and nothing has begun, when the task list cannot be read or is empty.
    [[nodiscard]] bool StartAutomatedTestingWithArguments(const AutoplayArguments& arguments, const AutoplayData* data);

    void OnFrame() override;
    /// A run whose exit code is its verdict fails when it is cut short.
    void OnQuit() override;

protected:
    virtual void HandleTaskComplete(AutoplayTaskResult result, IAutoplayTask& task);

private:
    struct Recording {
        AutoplayReporter Reporter;
        std::string OutputPath;
        bool ExitsOnComplete = false;
        bool HasVerdict = false;
    };

    static SceneObject& CreateObject(const std::type_info& type);
    void AttachDebugView();

    Routine RunTask(std::shared_ptr<IAutoplayTask> task);
    void OnTaskComplete(AutoplayTaskResult result);
    void OnLogMessageReceived(const LogEntry& entry);
    void OnRecordingComplete();

    std::deque<std::shared_ptr<IAutoplayTask>> _taskQueue;
    std::shared_ptr<IAutoplayTask> _currentTask;
    Ref<TaskPlayerDebugView> _autoplayDebugViewInstance;
    std::optional<Recording> _recording;
};

}  // namespace Veskar::AutoplayFramework
