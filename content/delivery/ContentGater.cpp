/*
 * Moves a gate along and, while it stays shut, asks the content service's priority processor for a
 * bump and for retries.
 */
#include "content/delivery/ContentGater.h"

#include <algorithm>
#include <ranges>

#include "content/delivery/IContentDLCService.h"

namespace Veskar::Framework::Content {

void ContentGater::Init(std::string name, VirtualContentDependency vcd, bool allowBump) {
    _bumpAllowed = allowBump;
    _gate = std::make_shared<ContentGate>(std::move(name), std::move(vcd), _contentDLCService);
    UpdateGate();
}

void ContentGater::UpdateGate() {
    if (!_gate) return;

    _gate->ProgressGate();
    if (Resolved()) return;

    IContentGateBumpResponder& responder = _contentDLCService.ContentPriorityProcessor();
    if (_bumpAllowed && !std::exchange(_bumped, true)) responder.OnGateBumped(*_gate);
    // The stopwatch is not running at first, so the first retry is asked for at once.
    if (_sinceRetry.IsRunning() && _sinceRetry.Seconds() < _secondsUntilRetry) return;
    _sinceRetry.Restart();
    const auto errors = _gate->Status().GetErrorInformation();
    // The longer pause counts from this retry on: a costly error at the first one puts the next
    // after 60 seconds, and the one after that at 120 if the error is still there.
    if (std::ranges::any_of(errors | std::views::keys, IsCostly)) _secondsUntilRetry *= 2;
    responder.OnGateRetryRequested(*_gate);
}

void ContentGater::Cancel() {
    if (_gate) _gate->Cancel();
}

}  // namespace Veskar::Framework::Content
