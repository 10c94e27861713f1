#pragma once

#include <string>

namespace Veskar::Mirel::Game {

struct CurrencyExtensions {
    /// "999", "1K", "2M": whole thousands and millions, rounded down.
    static std::string ToShortString(int amount);
};

}  // namespace Veskar::Mirel::Game
