/*
 * Plays a script in two strands: timed lines go to an InputScript, and the others queue up as
 * steps, of which the front one is tried in each frame until it is met. Steps that are met at once
 * follow one another within a frame, but one that feeds input makes the queue rest. A failure
 * empties the script before it throws.
 */
#include "qa/script/Script.h"

#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/input/ScriptLine.h"
#include "qa/script/Sight.h"

namespace Veskar::Scripting {
namespace {

/// A finger or a key goes down in one frame and up in the next.
constexpr int k_framesAfterInput = 2;

}  // namespace

Script Script::Parse(std::string_view text) {
    Script script;
    for (ScriptLine& line : ScriptLine::AllOf(text)) {
        // `1.5 touch 0 began 360 200` is timed; `wait 3` is a step, since its first word is no
        // number.
        if (ParseDouble(line.Peek()))
            script._timed.Add(line);
        else
            script._steps.push_back(ReadStep(line));
    }
    return script;
}

const char* Script::Help() {
    return R"(Lines of an --input file run one after the other. NAME is an InputName or the end of a path,
in quotes if it has a space in it, as in tap "Memory Graphs".
A line that is not met within 10 seconds ends the run with code 1 and says what was on the screen.
  tap NAME                    touches its centre, once it can be pressed
  wait NAME [SECONDS]         until it is shown, or is the scene or the top flow state; may take that long
  wait SECONDS
  expect NAME TEXT            a text on it or below it, or a state: on, off, ready, grey, a slider's value
  wheel NAME NOTCHES          over it; below 0 scrolls down
  check                       fails on cut, overlapping, misplaced or unreachable texts and controls
  picture NAME                leaves NAME.png in the folder of --pictures, else in "pictures"
  dump                        prints scene, flow stack, and every label and control
  quit
These may also begin with the second at which they happen. Pixels are from the bottom left:
  key Escape                  also key down A, key up Left; a name or a code
  type TEXT
  1.5 touch 0 began 360 200   also moved, ended, cancelled
  2 mouse down 360 200        also move, up
  3 wheel -2                  where the mouse is
  4 axis Horizontal 0.5       also Vertical
  5 pause on                  also off
  6 focus off                 also on
)";
}

void Script::Play(double seconds, const Outlets& outlets) {
    _timed.PlayUntil(seconds);
    // After input the count is 2: the next call lowers it to 1 and returns, the one after reaches
    // 0 and goes on, so one frame is left out.
    if (_framesToRest > 0 && --_framesToRest > 0) return;

    while (!_steps.empty() && _framesToRest == 0) {
        const Step& step = _steps.front();
        if (!_begunAt) _begunAt = seconds;
        const double waited = seconds - *_begunAt;

        const Outcome outcome = step.Attempt({waited, outlets});
        // The attempt comes before the look at the clock, so even a patience of 0 allows one try.
        if (outcome.Is == Outcome::Waiting && waited < step.Patience) return;
        if (outcome.Is == Outcome::Waiting || outcome.Is == Outcome::Failed) Fail(outcome.Reason);

        _begunAt.reset();
        // Only now, because Fail quotes the step at the front.
        _steps.pop_front();
        if (outcome.Is == Outcome::Fed) _framesToRest = k_framesAfterInput;
        // Drops the timed lines too, and ends the loop, as no steps remain.
        if (outcome.Is == Outcome::Last) *this = {};
    }
}

void Script::ExpectNothingLeft() {
    if (!_steps.empty()) Fail("the run ended first");
}

void Script::Fail(const std::string& reason) {
    // Put together before the reset, which discards the step it quotes. The queue must not be
    // empty here.
    const ScriptFailure failure(Format("{0}: {1}\n{2}", _steps.front().Line, reason, TrimEnd(Sight().Dump())));
    *this = {};
    throw failure;
}

}  // namespace Veskar::Scripting
