#pragma once

// Work told frame by frame. A routine is a function that `co_yield`s what it waits for: a `Wait`, an inner routine, the
// handle of a running one, or a task, whose failure then appears in the routine.
//
//     Routine Door::Swing() {
//         co_yield Wait::Seconds(0.5f);
//         co_yield Creak();   // when it ends, this one goes on in the same call
//     }
//
// It does nothing until it is started, mostly on a component, or advanced by hand. A running routine may stop, hide or
// destroy its own owner: it still runs on to its next wait. Starting one allocates nothing once one like it has run.

#include <coroutine>
#include <exception>
#include <functional>
#include <utility>

#include "engine/base/BlockPool.h"
#include "engine/base/Ref.h"
#include "engine/base/Task.h"

namespace Orvane {

namespace Detail {
class RunningRoutine;
}

/// Leads to a routine that was started. An empty handle, like that of a routine which is over, is harmless.
class RoutineHandle {
public:
    RoutineHandle() = default;
    explicit RoutineHandle(Detail::RunningRoutine& routine);

    bool IsRunning() const;
    /// Its inner routines end with it; those that it has started do not.
    void Stop() const;

    bool operator==(const RoutineHandle&) const = default;

private:
    friend class Detail::RunningRoutine;
    Ref<Detail::RunningRoutine> _routine;
};

/// A value: it can be made once and yielded again and again.
class Wait {
public:
    Wait() = default;
    Wait(RoutineHandle routine) : _kind(Kind::Routine), _routine(routine) {}
    Wait(AnyTask task) : _kind(Kind::Task), _task(std::move(task)) {}

    static Wait NextFrame() { return {}; }
    /// Begun at the end of a frame, it lasts to the end of the next one.
    static Wait EndOfFrame() { return {Kind::EndOfFrame, 0}; }
    /// Both last into the next frame at least.
    static Wait Seconds(float scaled) { return {Kind::Seconds, scaled}; }
    static Wait UnscaledSeconds(float seconds) { return {Kind::UnscaledSeconds, seconds}; }
    /// Tested at once, then once a frame.
    static Wait Until(std::function<bool()> condition);

private:
    friend class Routine;
    friend class Detail::RunningRoutine;
    enum class Kind { NextFrame, EndOfFrame, Seconds, UnscaledSeconds, Condition, Routine, Task };

    Wait(Kind kind, float seconds) : _kind(kind), _seconds(seconds) {}

    Kind _kind = Kind::NextFrame;
    float _seconds = 0;
    std::function<bool()> _condition;
    RoutineHandle _routine;
    AnyTask _task;
};

class [[nodiscard]] Routine {
public:
    struct promise_type;

    /// An empty routine has ended already.
    Routine() = default;
    Routine(Routine&& other) noexcept : _coroutine(std::exchange(other._coroutine, nullptr)) {}
    Routine& operator=(Routine other) noexcept;
    ~Routine();

    bool HasEnded() const { return !_coroutine || _coroutine.done(); }

    /// Runs on to the next wait, through inner routines, whatever the last wait was for. False when it has ended
    /// instead. Its failure is thrown here.
    bool Advance();

private:
    friend class Detail::RunningRoutine;
    explicit Routine(std::coroutine_handle<promise_type> coroutine) : _coroutine(coroutine) {}

    const Wait& CurrentWait() const;

    std::coroutine_handle<promise_type> _coroutine;
};

struct Routine::promise_type : FromBlockPool {
    Wait Waiting;
    Routine Inner;
    std::exception_ptr Failure;  // its own when it has ended, else that of the inner routine, on its way in

    struct Pause : std::suspend_always {
        void await_resume() const { Promise.ThrowWhatWasAwaited(); }
        promise_type& Promise;
    };

    Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { Failure = std::current_exception(); }

    Pause yield_value(Wait wait);
    Pause yield_value(const AnyTask& task) { return yield_value(Wait(task)); }
    Pause yield_value(Routine inner);
    void ThrowWhatWasAwaited();
};

/// The routines that one owner has started. They end with it.
class RoutineSet {
public:
    RoutineSet() = default;
    RoutineSet(const RoutineSet&) = delete;
    RoutineSet& operator=(const RoutineSet&) = delete;
    ~RoutineSet() { StopAll(); }

    /// Runs the first stretch inside the call. A failure is logged and ends that routine.
    RoutineHandle Start(Routine routine);
    void StopAll() {
        while (_youngest) StopYoungest();
    }

private:
    friend class Detail::RunningRoutine;
    void StopYoungest();

    Detail::RunningRoutine* _youngest = nullptr;
};

/// For the world. Routines that wake together go on in the order in which they began to wait.
void ResumeRoutinesInFrame();
void ResumeRoutinesAtEndOfFrame();

}  // namespace Orvane
