#pragma once

// A long proof is one test with a size: small as a rule, and whole with `SOAK=1 ./test NAME`.
// Only its body may ask: tests are listed when their program is linked.

#include <cstdlib>

namespace Orvane {

inline bool IsSoaking() {
    return std::getenv("SOAK") != nullptr;
}

inline int SoakSize(int usual, int whole) {
    return IsSoaking() ? whole : usual;
}

}  // namespace Orvane
