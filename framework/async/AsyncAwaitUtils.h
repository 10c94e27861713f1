#pragma once

#include "engine/base/Task.h"

namespace Veskar::Framework::Utils::AsyncAwaitUtils {

/// Logs the task's failure when it happens, whoever else holds or awaits the task. Cancellation is no failure.
void ReportFailureOf(AnyTask task);

/// For a task that is started and perhaps never awaited. Returns it as it is.
template <class T>
Task<T> EnsureErrorReport(Task<T> task) {
    ReportFailureOf(task);
    return task;
}

}  // namespace Veskar::Framework::Utils::AsyncAwaitUtils
