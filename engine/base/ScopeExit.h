#pragma once

#include <utility>

#include "engine/base/Orvane.h"

namespace Orvane {

/// Does something on every way out of a scope: `ScopeExit done([&] { _busy = false; });`
template <class Action>
class [[nodiscard]] ScopeExit {
public:
    explicit ScopeExit(Action action) : _action(std::move(action)) {}
    ScopeExit(const ScopeExit&) = delete;
    ScopeExit& operator=(const ScopeExit&) = delete;
    ~ScopeExit() { _action(); }

private:
    Action _action;
};

}  // namespace Orvane
