#include "game/screens/gear/GearItemEffectDisplay.h"

#include "engine/base/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/common/utils/TextFormats.h"
#include "game/economy/gear/GearGlobalData.h"
#include "player/localisation/Translate.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr const char* k_rarityUnavailableColour = "<color=#3B5794>";

}  // namespace

void GearItemEffectDisplay::Initialise(std::string_view effectDescription, const GearQualityDisplayData& quality,
                                       bool isUnlocked) {
    _effectText->SetText(Format("{0}{1} </color>(<color={2}>{3}</color>)", isUnlocked ? "" : k_rarityUnavailableColour,
                                Translate(effectDescription),
                                Mirel::Utils::ColorUtils::ToRGBHexString(quality.TextColor),
                                Translate(quality.DisplayName)));

    _effectLockedImage->SetSprite(quality.LockedEffectBackgroundImage);
    _effectLockedImage->GetObject().SetActive(!isUnlocked);
    _effectUnLockedImage->SetSprite(quality.UnlockedEffectBackgroundImage);
    _effectUnLockedImage->GetObject().SetActive(isUnlocked);
}

}  // namespace Veskar::Mirel::Game
