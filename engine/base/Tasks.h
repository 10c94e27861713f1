#pragma once

// What tasks wait for: frames, time, each other, other threads.

#include <deque>
#include <vector>

#include "engine/base/Cancellation.h"
#include "engine/base/MainThread.h"
#include "engine/base/Task.h"

namespace Orvane {

Task<> CompletedTask();

template <class T>
Task<T> CompletedTask(T result) {
    co_return std::move(result);
}

/// Ends at the start of the next frame.
Task<> NextFrame();

/// In unscaled time; ends at the start of a frame. Zero or less is no wait.
Task<> Delay(double seconds, CancellationToken token = {});

/// Ends when all have ended. Fails with the first failure in the list; else it is cancelled if one of them was.
Task<> WhenAll(std::vector<AnyTask> tasks);

/// The index of the first to end, in whatever way. The others run on, and no failure is raised.
Task<int> WhenAny(std::vector<AnyTask> tasks);

/// Runs `work` on another thread, where it may log and post but must leave the game alone.
template <class Work, class Result = std::invoke_result_t<Work&>>
Task<Result> RunOnWorker(Work work) {
    struct Job {
        Work Run;
        std::optional<std::conditional_t<std::is_void_v<Result>, bool, Result>> Value;
        std::exception_ptr Failure;
    };
    const auto job = std::make_shared<Job>(Job{std::move(work)});
    const TaskSource<Result> source;
    MainThread::StartWorker(
        [job] {
            try {
                if constexpr (std::is_void_v<Result>)
                    job->Run(), job->Value = true;
                else
                    job->Value.emplace(job->Run());
            } catch (...) {
                job->Failure = std::current_exception();
            }
        },
        [job, source] { job->Failure ? source.Fail(job->Failure) : source.Succeed(std::move(*job->Value)); });
    return source.GetTask();
}

/// Lets tasks through one at a time, in the order they came: `const auto pass = co_await gate.Enter();`
class TaskGate : public Referable {
public:
    /// Opens the gate again when it goes, on every way out.
    class Pass {
    public:
        explicit Pass(TaskGate& gate) : _gate(gate) {}
        Pass(Pass&& other) noexcept : _gate(std::exchange(other._gate, nullptr)) {}
        ~Pass();

    private:
        Ref<TaskGate> _gate;
    };

    Task<Pass> Enter();

private:
    bool _isTaken = false;
    std::deque<TaskSource<Pass>> _queue;
};

/// An event whose handlers return tasks. All are started in order, and the last one's task stands for the raise.
template <class... Args>
class TaskEvent {
public:
    template <class Handler>
    Subscription Subscribe(const Referable* owner, Handler handler) {
        return _event.Subscribe(owner, [handler](Task<>& last, const Args&... args) { last = handler(args...); });
    }

    Task<> Raise(Args... args) const {
        Task<> last;
        _event.Raise(last, args...);
        return last;
    }

private:
    Event<Task<>&, Args...> _event;
};

/// At the start of a frame: ends the waits for frames and time that are due, in the order in which they began.
void ResumeDueTasks();

/// At quit: every waiting task is dropped where it stands, and none resumes.
void DropWaitingTasks();

}  // namespace Orvane
