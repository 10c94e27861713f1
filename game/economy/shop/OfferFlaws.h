#pragma once

#include <optional>
#include <string>

namespace Veskar::Mirel::Game::Shop {

struct ShopOfferModel;

/// What could go wrong with an offer after its price has been taken, in words for the log. None for a sound one.
[[nodiscard]] std::optional<std::string> FindFlaw(const ShopOfferModel& offer);

}  // namespace Veskar::Mirel::Game::Shop
