#pragma once

// How every screen writes a price: with the icon of the currency that is taken, and to the last coin. Red marks what is
// missing; red and green are read on Night only.

#include <cstdint>
#include <string>
#include <string_view>

#include "game/common/loot/Currency.h"

namespace Veskar::Mirel::Game {

/// "<sprite name=Gold> 1250".
std::string PriceText(CurrencyType currency, std::int64_t price);
/// "<sprite name=Gold> <color=green>5912</color>/1250": what it is paid from goes before it, to the last coin too.
std::string PriceText(CurrencyType currency, std::int64_t price, std::int64_t held);
/// The same without the icon.
std::string HeldOfPriceText(std::int64_t held, std::int64_t price);
/// Marks a text as missing.
std::string MissingText(std::string_view text);

}  // namespace Veskar::Mirel::Game
