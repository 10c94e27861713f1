#pragma once

// Whether the program is in front, paused or on its way out. Whoever runs the frames (the window, an input script,
// a test) says so here; the world passes it on to components, and other classes subscribe.

#include "engine/base/Event.h"

namespace Orvane::Lifecycle {

/// While paused no frames run, but the clock goes on.
bool IsPaused();
bool HasFocus();
/// Each raises its event inside the call, and only on a change.
void SetPaused(bool paused);
void SetFocus(bool focused);
Event<bool>& OnPause();
Event<bool>& OnFocus();

/// Ends the run after this frame. Of several requests the first that tells of a failure gives the exit code.
void Quit(int exitCode = 0);
bool IsQuitRequested();
int ExitCode();

/// Frames a second that a window aims at, 60 at first; 0 or less leaves the pace to the display.
int FrameRateTarget();
void SetFrameRateTarget(int framesPerSecond);

}  // namespace Orvane::Lifecycle
