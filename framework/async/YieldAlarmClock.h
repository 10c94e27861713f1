#pragma once

// Lets long work on the main thread give the frame back. Between units of work the job asks whether its slice of time
// is used up; if so it yields, and a new slice begins. No frame boundary begins one by itself. One clock serves one
// job.

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "engine/base/Clock.h"
#include "engine/base/Task.h"

namespace Veskar::Framework::Async {

class YieldAlarmClock : public Referable {
public:
    using VerboseLog = std::function<void(const std::string&)>;

    explicit YieldAlarmClock(std::int64_t thresholdMS, bool start = true, std::string name = {},
                             VerboseLog verboseLog = {});

    std::string Name() const { return _name.empty() ? "YieldAlarmClock" : _name; }
    /// Milliseconds that the clock has run, pauses left out.
    std::int64_t Total() const;

    void Start() { _timer.Start(); }
    void Stop() { _timer.Stop(); }

    bool ShouldYield(bool verbose = true) const;
    Task<> YieldIfDue();
    /// Ends in the next frame, where a new slice begins; at once while another yield is waiting.
    Task<> YieldNow();
    /// Begins a new slice for a job that has yielded by other means, such as returning from its update.
    void AcknowledgeYield();
    /// Stops the clock and tells the total.
    void Finish();

    /// Yields, where that is due, after each item. What `action` throws ends the walk and fails the task.
    template <class Item, class Action>
    Task<> IterateThroughYieldableCollection(std::vector<Item> items, Action action) {
        const Ref self(this);
        for (const Item& item : items) {
            action(item);
            if (ShouldYield()) co_await YieldNow();
            if (!self) co_return;
        }
    }

private:
    template <class... Times>
    void Tell(const char* text, Times... milliseconds) const;

    Stopwatch _timer;
    std::string _name;
    std::int64_t _thresholdMS;
    std::int64_t _nextYieldMS;
    VerboseLog _verboseLog;
    bool _yielding = false;
};

}  // namespace Veskar::Framework::Async
