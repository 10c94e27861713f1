#pragma once

// Work that waits. A task starts at once and runs inside the call up to its first real wait. Awaiting what has ended is
// no wait, and the end of a task resumes whoever awaits it within the same call. Tasks live on the main thread and keep
// their failure; one that nobody has looked at is logged when the last handle goes. A `CancelledError` that leaves a
// task ends it as cancelled.
//
// A task runs on whether or not its handle is kept. So it takes its parameters by value, is never a capturing lambda,
// and after a wait asks whether its object still lives: `const Ref self(this); co_await ...; if (!self) co_return;`

#include <coroutine>
#include <exception>
#include <memory>
#include <optional>
#include <type_traits>
#include <utility>

#include "engine/base/Errors.h"
#include "engine/base/Event.h"

namespace Orvane {

enum class TaskStatus { Running, Succeeded, Failed, Cancelled };

template <class T = void>
class Task;

namespace Detail {

struct TaskOutcome {
    TaskStatus Status = TaskStatus::Running;
    std::exception_ptr Failure;
    bool IsFailureSeen = false;
    Event<> Ended;

    ~TaskOutcome();
    /// Succeeded without a failure, cancelled for a `CancelledError`, else failed.
    void End(std::exception_ptr failure);
    void ThrowUnlessSucceeded();
};

template <class T>
struct TaskValue : TaskOutcome {
    std::optional<T> Value;
};
template <>
struct TaskValue<void> : TaskOutcome {};

/// Every task function under way is in one list, so that quitting can drop it.
class TaskFrame {
public:
    TaskFrame(const TaskFrame&) = delete;
    ~TaskFrame();

    struct Finish {
        bool await_ready() const noexcept { return false; }
        void await_suspend(std::coroutine_handle<>) const noexcept { Frame.Conclude(); }
        void await_resume() const noexcept {}
        TaskFrame& Frame;
    };

    std::suspend_never initial_suspend() noexcept { return {}; }
    Finish final_suspend() noexcept { return {*this}; }
    void unhandled_exception() { _failure = std::current_exception(); }

    static void DropAll();

protected:
    explicit TaskFrame(std::shared_ptr<TaskOutcome> outcome);

    std::shared_ptr<TaskOutcome> _outcome;
    std::coroutine_handle<> _coroutine;

private:
    void Conclude() noexcept;

    std::exception_ptr _failure;
    TaskFrame* _older;
    TaskFrame* _younger = nullptr;
};

template <class T>
struct TaskReturn : TaskFrame {
    TaskReturn() : TaskFrame(std::make_shared<TaskValue<T>>()) {}
    void return_value(T&& value) { static_cast<TaskValue<T>&>(*_outcome).Value.emplace(std::move(value)); }
    void return_value(const T& value) { static_cast<TaskValue<T>&>(*_outcome).Value.emplace(value); }
};
template <>
struct TaskReturn<void> : TaskFrame {
    TaskReturn() : TaskFrame(std::make_shared<TaskValue<void>>()) {}
    void return_void() {}
};

}  // namespace Detail

/// A task of any result, for those who only care how it ends. An empty one counts as succeeded.
class AnyTask {
public:
    // Out of line: every `co_await` compiles several of them.
    AnyTask();
    AnyTask(const AnyTask&);
    AnyTask(AnyTask&&) noexcept;
    AnyTask& operator=(const AnyTask&);
    AnyTask& operator=(AnyTask&&) noexcept;
    ~AnyTask();

    /// False for a handle that was never given a task.
    explicit operator bool() const { return _outcome != nullptr; }
    bool operator==(const AnyTask&) const = default;

    TaskStatus Status() const { return _outcome ? _outcome->Status : TaskStatus::Succeeded; }
    bool HasEnded() const { return Status() != TaskStatus::Running; }
    bool HasSucceeded() const { return Status() == TaskStatus::Succeeded; }
    bool HasFailed() const { return Status() == TaskStatus::Failed; }
    bool IsCancelled() const { return Status() == TaskStatus::Cancelled; }

    /// Null unless it failed or was cancelled. Whoever asks takes over the telling.
    std::exception_ptr Failure() const;
    /// Throws its failure, or an `InvalidOperationError` while it runs: nobody blocks.
    void ThrowUnlessSucceeded() const;

    /// Calls `handler` when the task ends in any way, at once if it has, and not after `owner` is gone.
    template <class Handler>
    void WhenEnded(const Referable* owner, Handler handler) const {
        if (HasEnded())
            handler();
        else
            _outcome->Ended.Subscribe(owner, std::move(handler));
    }

    auto operator co_await() const { return Awaiter<AnyTask>{*this}; }

protected:
    explicit AnyTask(std::shared_ptr<Detail::TaskOutcome> outcome);

    // Lies in the waiting task's frame: when that is dropped, its subscription ends.
    template <class Awaited>
    struct Awaiter {
        Awaited Handle;
        Referable Life;

        bool await_ready() const { return Handle.HasEnded(); }
        void await_suspend(std::coroutine_handle<> waiter) {
            Handle.WhenEnded(&Life, [waiter] { waiter.resume(); });
        }
        auto await_resume() const {
            if constexpr (std::is_same_v<Awaited, AnyTask>)
                Handle.ThrowUnlessSucceeded();
            else
                return Handle.Result();
        }
    };

    std::shared_ptr<Detail::TaskOutcome> _outcome;
};

/// Copies are handles to the same task; several may await it.
template <class T>
class Task : public AnyTask {
public:
    struct promise_type : Detail::TaskReturn<T> {
        Task get_return_object() {
            this->_coroutine = std::coroutine_handle<promise_type>::from_promise(*this);
            return Task(this->_outcome);
        }
    };

    Task() = default;

    /// Throws unless the task has succeeded. A result that cannot be copied is handed out once.
    T Result() const {
        ThrowUnlessSucceeded();
        if constexpr (!std::is_void_v<T>) {
            if (!_outcome) throw InvalidOperationError("An empty task has no result.");
            T& value = *static_cast<Detail::TaskValue<T>&>(*_outcome).Value;
            if constexpr (std::is_copy_constructible_v<T>)
                return value;
            else
                return std::move(value);
        }
    }

    auto operator co_await() const { return Awaiter<Task>{*this}; }

private:
    template <class>
    friend class TaskSource;
    using AnyTask::AnyTask;
};

/// A task that is ended by hand. The first ending counts, and resumes the waiters inside the call.
template <class T = void>
class TaskSource {
public:
    Task<T> GetTask() const { return Task<T>(_outcome); }
    bool HasEnded() const { return _outcome->Status != TaskStatus::Running; }

    template <class... Result>
    void Succeed(Result&&... result) const {
        if (HasEnded()) return;
        if constexpr (!std::is_void_v<T>) _outcome->Value.emplace(std::forward<Result>(result)...);
        End(nullptr);
    }
    void Fail(std::exception_ptr failure) const { End(std::move(failure)); }
    void Cancel() const { End(std::make_exception_ptr(CancelledError())); }

private:
    // Through a handle of its own: a waiter may destroy this source.
    void End(std::exception_ptr failure) const { std::shared_ptr(_outcome)->End(std::move(failure)); }

    std::shared_ptr<Detail::TaskValue<T>> _outcome = std::make_shared<Detail::TaskValue<T>>();
};

}  // namespace Orvane
