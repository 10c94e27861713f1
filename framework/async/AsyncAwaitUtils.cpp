#include "framework/async/AsyncAwaitUtils.h"

#include "engine/base/Log.h"

namespace Veskar::Framework::Utils::AsyncAwaitUtils {

namespace {

Task<> AwaitTask(AnyTask task) {
    try {
        co_await task;
    } catch (...) {
        if (task.HasFailed()) Log::Exception();
    }
}

}  // namespace

void ReportFailureOf(AnyTask task) {
    AwaitTask(std::move(task));
}

}  // namespace Veskar::Framework::Utils::AsyncAwaitUtils
