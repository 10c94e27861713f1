#pragma once

#include <atomic>
#include <memory>

#include "engine/base/Event.h"

namespace Orvane {

namespace Detail {
struct CancellationState {
    std::atomic<bool> IsCancelled = false;
    Event<> Cancelled;
};
}  // namespace Detail

/// Tells work that it is no longer wanted. The default token is never cancelled. Any thread may ask.
class CancellationToken {
public:
    CancellationToken() = default;

    bool IsCancelled() const { return _state && _state->IsCancelled; }
    void ThrowIfCancelled() const;

    /// Calls `handler` inside `Cancel`, at once if that was earlier, and not after `owner` is gone.
    template <class Handler>
    void WhenCancelled(const Referable* owner, Handler handler) const {
        if (IsCancelled())
            handler();
        else if (_state)
            _state->Cancelled.Subscribe(owner, std::move(handler));
    }

private:
    friend class CancellationSource;
    explicit CancellationToken(std::shared_ptr<Detail::CancellationState> state) : _state(std::move(state)) {}

    std::shared_ptr<Detail::CancellationState> _state;
};

/// Copies cancel the same tokens; assign `{}` to begin anew.
class CancellationSource {
public:
    CancellationToken Token() const { return CancellationToken(_state); }
    bool IsCancelled() const { return _state->IsCancelled; }

    /// Waits that were given its token end inside this call.
    void Cancel() const;

private:
    std::shared_ptr<Detail::CancellationState> _state = std::make_shared<Detail::CancellationState>();
};

}  // namespace Orvane
