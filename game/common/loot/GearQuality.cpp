#include "game/common/loot/GearQuality.h"

#include "player/localisation/Translate.h"

namespace Veskar::Mirel::Game {

namespace {

struct Rarity {
    std::string_view ColourTag;
    std::string_view Text;
};

Rarity RarityOf(GearQualityType quality) {
    switch (quality) {
        case GearQualityType::Grey: return {"<color=#81a4c9>", "COMMON"};
        case GearQualityType::Green: return {"<color=#00FF0D>", "UNCOMMON"};
        case GearQualityType::Blue: return {"<color=#00E7FC>", "RARE"};
        case GearQualityType::Purple: return {"<color=#FF00FF>", "EPIC"};
    }
    return {};
}

}  // namespace

std::string_view GearQualityExtension::ToRichTextHexColour(GearQualityType quality) {
    return RarityOf(quality).ColourTag;
}

std::string_view GearQualityExtension::ToRarityName(GearQualityType quality) {
    return RarityOf(quality).Text;
}

std::string GearQualityExtension::ToRarityTextWithColour(GearQualityType quality) {
    return std::string(ToRichTextHexColour(quality)).append(Translate(ToRarityName(quality)));
}

}  // namespace Veskar::Mirel::Game
