#pragma once

// A tester's notes, which the program follows for `--input` and a test for `Follows`:
//
//     tap PauseArena
//     tap Music
//     expect Music off
//     check
//     tap ResumePause
//
// Lines run one after the other, and each waits until it can be met; `Script::Help` lists their words. Lines that begin
// with a second are those of an `InputScript`, and run beside the others.

#include <deque>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Errors.h"
#include "engine/input/InputScript.h"
#include "qa/script/Steps.h"

namespace Veskar::Scripting {

/// Names the line, says why it was not met, and lists what was on the screen.
struct ScriptFailure : Error {
    using Error::Error;
};

class Script {
public:
    /// Throws an `Error` that names the first line it cannot read.
    static Script Parse(std::string_view text);
    static const char* Help();

    /// Before each frame, with the unscaled seconds since the script began. Throws a `ScriptFailure` when a line's time
    /// has run out, and is over from then on.
    void Play(double seconds, const Outlets& outlets);
    bool IsOver() const { return _steps.empty() && _framesToRest == 0 && _timed.IsOver(); }
    /// For the end of a run: throws a `ScriptFailure` if a line without a time is left.
    void ExpectNothingLeft();

private:
    [[noreturn]] void Fail(const std::string& reason);

    InputScript _timed;
    std::deque<Step> _steps;
    std::optional<double> _begunAt;  // the first of the steps
    int _framesToRest = 0;
};

}  // namespace Veskar::Scripting
