#pragma once

#include <string_view>
#include <vector>

#include "engine/ui/TextBlock.h"

namespace Orvane {

/// Reads the markup and measures the letters. The pieces come in reading order, each with the level of its direction.
void CutIntoPieces(std::string_view text, const TextReading& reading, std::vector<TextPiece>& pieces);

}  // namespace Orvane
