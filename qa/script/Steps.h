#pragma once

// What each word of a script does. A step is attempted before every frame until it is met.

#include <functional>
#include <string>

#include "engine/base/Orvane.h"

namespace Orvane {
class ScriptLine;
}

namespace Veskar::Scripting {

/// Where "dump" and "picture" go.
struct Outlets {
    std::function<void(const std::string& text)> Print;
    std::function<void(const std::string& name)> TakePicture;
};

struct Outcome {
    enum Kind {
        Met,
        Fed,   ///< met, and the game needs its frames to take the input
        Last,  ///< met, and nothing follows
        Waiting,
        Failed,
    };

    Kind Is = Met;
    std::string Reason;  ///< why it waits or has failed
};

struct Step {
    struct Moment {
        double Waited = 0;  ///< unscaled seconds since the first attempt
        const Outlets& Out;
    };

    std::function<Outcome(const Moment&)> Attempt;
    double Patience = 10;  ///< unscaled seconds
    std::string Line;
};

/// Throws an `Error` that says what was expected.
Step ReadStep(ScriptLine& line);

}  // namespace Veskar::Scripting
