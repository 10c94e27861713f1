/*
 * `Cancel` sets the shared flag before it raises the event, so handlers already see the work as
 * cancelled; further calls do nothing.
 */
#include "engine/base/Cancellation.h"

#include "engine/base/Errors.h"

namespace Orvane {

void CancellationToken::ThrowIfCancelled() const {
    if (IsCancelled()) throw CancelledError();
}

void CancellationSource::Cancel() const {
    if (_state->IsCancelled.exchange(true)) return;
    const Event<> waiters = std::move(_state->Cancelled);
    waiters.Raise();
}

}  // namespace Orvane
