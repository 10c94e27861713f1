#pragma once

namespace Orvane {

/// A `Global`. While they are on, letters are testers' shortcuts; otherwise W, A, S and D steer like the arrows.
struct DebugKeys {
    bool AreOn = false;
    bool IsGameCovered = false;  // by the debug menu: no key presses a button behind it
};

}  // namespace Orvane
