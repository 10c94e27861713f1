#pragma once

// All game code runs on the main thread. Other threads may log, and hand work over with `Post`.

#include <functional>

#include "engine/base/Orvane.h"

namespace Orvane::MainThread {

bool IsCurrent();

/// From any thread. Work runs in order at the start of the next frame; what it posts itself waits one frame more.
void Post(std::function<void()> work);

/// Runs `work` on a thread of its own, then `whenDone` at the start of a frame. `work` must not throw; both are
/// destroyed on the main thread. The game uses `RunOnWorker`.
void StartWorker(std::function<void()> work, std::function<void()> whenDone);

/// Held, on any thread, while a web request or a websocket is open. It keeps virtual time from running away from
/// the world outside: post the result first, then let go.
class OpenConnection {
public:
    OpenConnection();
    OpenConnection(const OpenConnection&) = delete;
    OpenConnection& operator=(const OpenConnection&) = delete;
    ~OpenConnection();
};

/// Before a frame on the virtual clock: waits for all workers, and up to `seconds` for news of open connections.
void AwaitOutsideWorld(double seconds);

/// At the start of a frame: what was posted, then the ends of workers in the order in which they were started.
void RunPosted();

/// At quit: waits for the workers and forgets all that has not run.
void DropPending();

}  // namespace Orvane::MainThread
