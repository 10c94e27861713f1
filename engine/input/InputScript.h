#pragma once

// A player in a text file: one event a line, its unscaled second first, pixels from the bottom left.
//
//     1.5 touch 0 began 360 200      also moved, ended, cancelled
//     2 mouse down 360 200           also move, up
//     2.5 wheel -3                   notches, where the mouse is
//     3 key Escape                   also "key down" and "key up"; the names and codes are those of `Key`
//     3.5 type Old Salt
//     4 axis Horizontal 0.5          also Vertical
//     5 pause on                     also off
//     6 focus off                    also on
//
// Empty lines, and what follows a "#", are passed over. Events of the same second keep their order.

#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/input/InputEvents.h"

namespace Orvane {

class ScriptLine;

class InputScript {
public:
    struct Pause {
        bool IsOn = false;
    };
    struct Focus {
        bool IsOn = false;
    };
    using Events = std::vector<InputEvent>;
    using Action = std::variant<Events, Pause, Focus>;

    /// Throws an `Error` that names the first line it cannot read.
    static InputScript Parse(std::string_view text);
    /// Before it is played.
    void Add(ScriptLine& line);

    /// What follows the second. A refusal lists `otherWords` too, which the caller has tried.
    static Action ReadAction(ScriptLine& line, std::string otherWords = "");
    static void Play(const Action& action);

    /// Plays what is due by that second and has not been played yet.
    void PlayUntil(double seconds);
    bool IsOver() const { return _next == _cues.size(); }

private:
    struct Cue {
        double Second = 0;
        Action What;
    };

    std::vector<Cue> _cues;
    size_t _next = 0;
};

}  // namespace Orvane
