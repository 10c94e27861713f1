#pragma once

namespace Orvane {

/// A `Global`. While they are on, letters are testers' shortcuts; otherwise W, A, S and D steer like the arrows.
struct DebugKeys {
    bool AreOn = false;
};

}  // namespace Orvane
