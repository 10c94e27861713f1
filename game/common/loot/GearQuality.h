#pragma once

#include <string>
#include <string_view>

#include "engine/reflect/Members.h"

namespace Veskar::Mirel::Game {

/// The higher the better. Saves hold the numbers.
enum class GearQualityType { Grey, Green, Blue, Purple };
ORVANE_ENUM(GearQualityType, Grey, Green, Blue, Purple)

/// Each is empty for a value that is no quality.
struct GearQualityExtension {
    /// An opening colour tag.
    static std::string_view ToRichTextHexColour(GearQualityType quality);
    static std::string_view ToRarityName(GearQualityType quality);
    /// The tag is left open.
    static std::string ToRarityTextWithColour(GearQualityType quality);
};

}  // namespace Veskar::Mirel::Game
