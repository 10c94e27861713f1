#pragma once

#include <string_view>
#include <vector>

#include "engine/ui/TextBlock.h"

namespace Orvane {

/// Reads the markup and measures the letters. The pieces come in reading order, each with the level of its direction.
/// Gives the names of the sprites that do not exist.
std::vector<std::string> CutIntoPieces(std::string_view text, const TextReading& reading,
                                       std::vector<TextPiece>& pieces);

}  // namespace Orvane
