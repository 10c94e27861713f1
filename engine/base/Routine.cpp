#include "engine/base/Routine.h"

#include <vector>

#include "engine/base/Clock.h"
#include "engine/base/Global.h"
#include "engine/base/Log.h"

namespace Orvane {

Wait Wait::Until(std::function<bool()> condition) {
    Wait wait(Kind::Condition, 0);
    wait._condition = std::move(condition);
    return wait;
}

Routine::promise_type::Pause Routine::promise_type::yield_value(Wait wait) {
    Waiting = std::move(wait);
    return {{}, *this};
}

Routine::promise_type::Pause Routine::promise_type::yield_value(Routine inner) {
    Inner = inner._coroutine ? std::move(inner) : []() -> Routine { co_return; }();
    return {{}, *this};
}

void Routine::promise_type::ThrowWhatWasAwaited() {
    if (Failure) std::rethrow_exception(std::exchange(Failure, nullptr));
    if (const AnyTask task = std::exchange(Waiting._task, {}); task.HasEnded()) task.ThrowUnlessSucceeded();
}

Routine& Routine::operator=(Routine other) noexcept {
    std::swap(_coroutine, other._coroutine);
    return *this;
}

Routine::~Routine() {
    if (!_coroutine) return;
    _coroutine.promise().Inner = {};  // first, for it may refer to the locals of this one
    _coroutine.destroy();
}

bool Routine::Advance() {
    if (HasEnded()) return false;

    promise_type& promise = _coroutine.promise();
    do {
        try {
            if (promise.Inner.Advance()) return true;
        } catch (...) {
            promise.Failure = std::current_exception();
        }
        promise.Inner = {};
        _coroutine.resume();
    } while (promise.Inner._coroutine);

    if (promise.Failure) std::rethrow_exception(std::exchange(promise.Failure, nullptr));
    return !_coroutine.done();
}

const Wait& Routine::CurrentWait() const {
    const promise_type& promise = _coroutine.promise();
    return promise.Inner._coroutine ? promise.Inner.CurrentWait() : promise.Waiting;
}

namespace Detail {

/// The places of waiting routines, in the order in which they began to wait. A place is empty when its routine has
/// gone on or is over.
struct RoutineQueues {
    std::vector<Ref<RunningRoutine>> InFrame;
    std::vector<Ref<RunningRoutine>> AtEndOfFrame;
};

/// Deletes itself when it is over.
class RunningRoutine final : public Referable, public FromBlockPool {
public:
    RunningRoutine(RoutineSet& set, Routine routine)
        : _routine(std::move(routine)), _set(&set), _older(std::exchange(set._youngest, this)) {
        if (_older) _older->_younger = this;
    }

    bool IsStopped() const { return !_set; }

    void Stop() {
        LeaveSet();
        if (!_isExecuting) Delete();
    }

    /// Runs up to the next real wait.
    void Run() {
        bool waits = false;
        Execute([&] {
            while (_routine.Advance() && !IsStopped())
                if (!IsOverAtOnce(_routine.CurrentWait())) return void(waits = true);
        });
        if (waits && !IsStopped()) return BeginWait();

        const bool resumesOthers = _isAwaited && !IsStopped();
        const RoutineHandle self(*this);
        Stop();
        if (resumesOthers) ResumeThoseWaitingFor(self);
    }

    static void ResumeDue(std::vector<Ref<RunningRoutine>>& queue) {
        for (std::size_t index = 0, count = queue.size(); index < count; ++index) {
            if (!queue[index]) continue;
            RunningRoutine& routine = *queue[index];

            bool isDue = false;
            if (!routine.Execute([&] { isDue = routine.IsDue(); }) || routine.IsStopped()) {
                routine.Stop();
            } else if (isDue) {
                queue[index] = nullptr;
                routine.Run();
            }
        }
        std::erase(queue, nullptr);
    }

private:
    using Kind = Wait::Kind;

    template <class Call>
    bool Execute(Call call) {
        _isExecuting = true;
        const bool succeeded = Guarded(call);
        _isExecuting = false;
        return succeeded;
    }

    static bool IsOverAtOnce(const Wait& wait) {
        switch (wait._kind) {
            case Kind::Condition: return wait._condition();
            case Kind::Routine: return !wait._routine.IsRunning();
            case Kind::Task: return wait._task.HasEnded();
            default: return false;
        }
    }

    bool IsDue() const {
        if (_wait->_kind == Kind::EndOfFrame) return true;
        if (_waitBeganInFrame == Clock::FrameNumber()) return false;
        switch (_wait->_kind) {
            case Kind::NextFrame: return true;
            case Kind::Seconds: return Clock::HasReached(Clock::GameTime(), _waitEnds);
            case Kind::UnscaledSeconds: return Clock::HasReached(Clock::UnscaledTime(), _waitEnds);
            default: return IsOverAtOnce(*_wait);
        }
    }

    void BeginWait() {
        _wait = &_routine.CurrentWait();
        _waitBeganInFrame = Clock::FrameNumber();
        _waitEnds = (_wait->_kind == Kind::Seconds ? Clock::GameTime() : Clock::UnscaledTime()) + _wait->_seconds;
        if (RunningRoutine* awaited = _wait->_routine._routine.Get()) awaited->_isAwaited = true;

        auto& queues = Global<RoutineQueues>();
        (_wait->_kind == Kind::EndOfFrame ? queues.AtEndOfFrame : queues.InFrame).emplace_back(this);
    }

    static void ResumeThoseWaitingFor(const RoutineHandle& ended) {
        auto& queue = Global<RoutineQueues>().InFrame;
        for (std::size_t index = 0, count = queue.size(); index < count; ++index)
            if (queue[index] && queue[index]->_wait->_routine == ended) std::exchange(queue[index], nullptr)->Run();
    }

    void LeaveSet() {
        if (!_set) return;
        if (_older) _older->_younger = _younger;
        (_younger ? _younger->_older : _set->_youngest) = _older;
        _set = nullptr;
    }

    void Delete() {
        EndLife();  // before the routine's locals go, which may try to stop it once more
        delete this;
    }

    Routine _routine;
    RoutineSet* _set;
    RunningRoutine* _older;
    RunningRoutine* _younger = nullptr;
    const Wait* _wait = nullptr;
    std::int64_t _waitBeganInFrame = 0;
    double _waitEnds = 0;
    bool _isExecuting = false;
    bool _isAwaited = false;
};

}  // namespace Detail

RoutineHandle::RoutineHandle(Detail::RunningRoutine& routine) : _routine(routine) {}

bool RoutineHandle::IsRunning() const {
    return _routine && !_routine->IsStopped();
}

void RoutineHandle::Stop() const {
    if (_routine) _routine->Stop();
}

RoutineHandle RoutineSet::Start(Routine routine) {
    auto* running = new Detail::RunningRoutine(*this, std::move(routine));
    const RoutineHandle handle(*running);
    running->Run();
    return handle;
}

void RoutineSet::StopYoungest() {
    _youngest->Stop();
}

void ResumeRoutinesInFrame() {
    Detail::RunningRoutine::ResumeDue(Global<Detail::RoutineQueues>().InFrame);
}

void ResumeRoutinesAtEndOfFrame() {
    Detail::RunningRoutine::ResumeDue(Global<Detail::RoutineQueues>().AtEndOfFrame);
}

}  // namespace Orvane
