#pragma once

#include <optional>
#include <string_view>

#include "engine/base/Text.h"

namespace Veskar::Mirel::Game {

/// The place that a tile's message names after its action: 12 for "equip12", and 0 where no number follows. None for
/// the message of another action.
inline std::optional<int> TilePlaceIn(std::string_view message, std::string_view action) {
    if (!message.starts_with(action)) return std::nullopt;
    return ParseInt(message.substr(action.size())).value_or(0);
}

}  // namespace Veskar::Mirel::Game
