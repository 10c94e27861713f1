#include "engine/device/Lifecycle.h"

#include <optional>
#include <utility>

#include "engine/base/Global.h"

namespace Orvane {
namespace {

struct LifecycleState {
    Event<bool> OnPause;
    Event<bool> OnFocus;
    std::optional<int> ExitCode;
    int FrameRateTarget = 60;
    bool IsPaused = false;
    bool HasFocus = true;
};

LifecycleState& State() {
    return Global<LifecycleState>();
}

}  // namespace

bool Lifecycle::IsPaused() {
    return State().IsPaused;
}

bool Lifecycle::HasFocus() {
    return State().HasFocus;
}

void Lifecycle::SetPaused(bool paused) {
    if (std::exchange(State().IsPaused, paused) != paused) OnPause().Raise(paused);
}

void Lifecycle::SetFocus(bool focused) {
    if (std::exchange(State().HasFocus, focused) != focused) OnFocus().Raise(focused);
}

Event<bool>& Lifecycle::OnPause() {
    return State().OnPause;
}

Event<bool>& Lifecycle::OnFocus() {
    return State().OnFocus;
}

void Lifecycle::Quit(int exitCode) {
    if (ExitCode() == 0) State().ExitCode = exitCode;
}

bool Lifecycle::IsQuitRequested() {
    return State().ExitCode.has_value();
}

int Lifecycle::ExitCode() {
    return State().ExitCode.value_or(0);
}

int Lifecycle::FrameRateTarget() {
    return State().FrameRateTarget;
}

void Lifecycle::SetFrameRateTarget(int framesPerSecond) {
    State().FrameRateTarget = framesPerSecond;
}

}  // namespace Orvane
