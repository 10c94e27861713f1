#pragma once

// One step of a scripted session. A task's routine waits for the end of a frame or for scaled seconds, calls
// `CompleteTask` once and finishes. Its settings are its listed members, which a task list fills.

#include <memory>
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Routine.h"
#include "engine/reflect/Members.h"

namespace Veskar::AutoplayFramework {

enum class AutoplayTaskResult { Complete, Failed, Cancelled, Timeout, Skipped };
ORVANE_ENUM(AutoplayTaskResult, Complete, Failed, Cancelled, Timeout, Skipped)

struct IAutoplayTask {
    virtual ~IAutoplayTask() = default;

    virtual Event<AutoplayTaskResult>& OnCompleteTask() = 0;
    /// In scaled seconds; 0 or less is none.
    virtual float Timeout() const = 0;
    virtual void SetTimeout(float seconds) = 0;
    virtual Routine Execute() = 0;
    virtual void CompleteTask(AutoplayTaskResult result) = 0;
    /// One line, for reports.
    virtual std::string GetDescription() const = 0;
};

using AutoplayTaskList = std::vector<std::shared_ptr<IAutoplayTask>>;

class AutoplayTask : public IAutoplayTask {
public:
    Event<AutoplayTaskResult>& OnCompleteTask() override { return _onCompleteTask; }
    float Timeout() const override { return _timeout; }
    void SetTimeout(float seconds) override { _timeout = seconds; }
    void CompleteTask(AutoplayTaskResult result) override { _onCompleteTask.Raise(result); }

private:
    Event<AutoplayTaskResult> _onCompleteTask;
    float _timeout = 0;

    ORVANE_MEMBERS(AutoplayTask, (), _timeout)
};

}  // namespace Veskar::AutoplayFramework
