#include "engine/base/Task.h"

#include "engine/base/Log.h"

namespace Orvane {
namespace Detail {
namespace {

TaskFrame* g_youngestFrame = nullptr;

TaskStatus StatusAfter(const std::exception_ptr& failure) {
    if (!failure) return TaskStatus::Succeeded;
    try {
        std::rethrow_exception(failure);
    } catch (const CancelledError&) {
        return TaskStatus::Cancelled;
    } catch (...) {
        return TaskStatus::Failed;
    }
}

}  // namespace

TaskOutcome::~TaskOutcome() {
    if (Status == TaskStatus::Failed && !IsFailureSeen) Log::Exception(Failure);
}

void TaskOutcome::End(std::exception_ptr failure) {
    if (Status != TaskStatus::Running) return;
    Status = StatusAfter(failure);
    Failure = std::move(failure);
    Guarded([waiters = std::move(Ended)] { waiters.Raise(); });
}

void TaskOutcome::ThrowUnlessSucceeded() {
    if (Status == TaskStatus::Running) throw InvalidOperationError("The task has not ended yet.");
    IsFailureSeen = true;
    if (Failure) std::rethrow_exception(Failure);
}

TaskFrame::TaskFrame(std::shared_ptr<TaskOutcome> outcome)
    : _outcome(std::move(outcome)), _older(std::exchange(g_youngestFrame, this)) {
    if (_older) _older->_younger = this;
}

TaskFrame::~TaskFrame() {
    if (_older) _older->_younger = _younger;
    (_younger ? _younger->_older : g_youngestFrame) = _older;
}

void TaskFrame::Conclude() noexcept {
    // The frame goes first, so that waiters find all that the task held let go.
    const std::shared_ptr<TaskOutcome> outcome = std::move(_outcome);
    std::exception_ptr failure = std::move(_failure);
    _coroutine.destroy();
    outcome->End(std::move(failure));
}

void TaskFrame::DropAll() {
    // The youngest first: it may still point into the one that started it.
    while (g_youngestFrame) g_youngestFrame->_coroutine.destroy();
}

}  // namespace Detail

AnyTask::AnyTask() = default;
AnyTask::AnyTask(const AnyTask&) = default;
AnyTask::AnyTask(AnyTask&&) noexcept = default;
AnyTask& AnyTask::operator=(const AnyTask&) = default;
AnyTask& AnyTask::operator=(AnyTask&&) noexcept = default;
AnyTask::~AnyTask() = default;

AnyTask::AnyTask(std::shared_ptr<Detail::TaskOutcome> outcome) : _outcome(std::move(outcome)) {}

std::exception_ptr AnyTask::Failure() const {
    if (!HasEnded() || !_outcome) return nullptr;
    _outcome->IsFailureSeen = true;
    return _outcome->Failure;
}

void AnyTask::ThrowUnlessSucceeded() const {
    if (_outcome) _outcome->ThrowUnlessSucceeded();
}

}  // namespace Orvane
