#pragma once

#include <limits>

namespace Veskar::Mirel::Game {

/// For a count that comes from a save, and so may be anything: it stays at the top of its range.
constexpr int OneMore(int storedCount) {
    return storedCount < std::numeric_limits<int>::max() ? storedCount + 1 : storedCount;
}

}  // namespace Veskar::Mirel::Game
