#include "engine/base/Tasks.h"

#include <list>

#include "engine/base/Clock.h"
#include "engine/base/Global.h"

namespace Orvane {
namespace {

struct TimedWait : Referable {
    TaskSource<> Source;
    std::int64_t BeganInFrame = Clock::FrameNumber();
    double Until = 0;
};

struct TimedWaits {
    std::list<TimedWait> All;
    bool IsDropping = false;
};

Task<> Ended(AnyTask task) {
    const TaskSource<> ended;
    const Referable life;
    task.WhenEnded(&life, [ended] { ended.Succeed(); });
    co_await ended.GetTask();
}

}  // namespace

Task<> CompletedTask() {
    co_return;
}

Task<> NextFrame() {
    return Global<TimedWaits>().All.emplace_back().Source.GetTask();
}

Task<> Delay(double seconds, CancellationToken token) {
    if (!(seconds > 0) && !token.IsCancelled()) return CompletedTask();

    TimedWait& wait = Global<TimedWaits>().All.emplace_back();
    wait.Until = Clock::RunningTime() + seconds;
    token.WhenCancelled(&wait, [&wait] { wait.Source.Cancel(); });
    return wait.Source.GetTask();
}

Task<> WhenAll(std::vector<AnyTask> tasks) {
    for (const AnyTask& task : tasks) co_await Ended(task);

    for (const AnyTask& task : tasks)
        if (task.HasFailed()) task.ThrowUnlessSucceeded();
    for (const AnyTask& task : tasks) task.ThrowUnlessSucceeded();
}

Task<int> WhenAny(std::vector<AnyTask> tasks) {
    if (tasks.empty()) throw ArgumentError("tasks", "There is no task to wait for.");

    const TaskSource<int> first;
    const Referable life;
    for (int index = 0; index < std::ssize(tasks); ++index)
        tasks[index].WhenEnded(&life, [&first, index] { first.Succeed(index); });
    co_return co_await first.GetTask();
}

TaskGate::Pass::~Pass() {
    TaskGate* gate = _gate.Get();
    if (!gate) return;

    const auto* waits = GlobalIfMade<TimedWaits>();
    gate->_isTaken = !gate->_queue.empty() && !(waits && waits->IsDropping);
    if (!gate->_isTaken) return;

    const TaskSource<Pass> next = gate->_queue.front();
    gate->_queue.pop_front();
    next.Succeed(*gate);
}

Task<TaskGate::Pass> TaskGate::Enter() {
    const TaskSource<Pass> entry;
    if (std::exchange(_isTaken, true))
        _queue.push_back(entry);
    else
        entry.Succeed(*this);
    return entry.GetTask();
}

void ResumeDueTasks() {
    std::list<TimedWait>& waits = Global<TimedWaits>().All;
    for (auto wait = waits.begin(); wait != waits.end() && wait->BeganInFrame < Clock::FrameNumber();) {
        if (Clock::HasReached(Clock::UnscaledTime(), wait->Until)) wait->Source.Succeed();
        wait = wait->Source.HasEnded() ? waits.erase(wait) : std::next(wait);
    }
}

void DropWaitingTasks() {
    TimedWaits& waits = Global<TimedWaits>();
    waits.IsDropping = true;
    Detail::TaskFrame::DropAll();
    waits.All.clear();
    waits.IsDropping = false;
}

}  // namespace Orvane
