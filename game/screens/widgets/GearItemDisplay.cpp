#include "game/screens/widgets/GearItemDisplay.h"

#include "engine/base/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "framework/flow/views/FIButton.h"
#include "game/screens/widgets/InteractiveOrGrey.h"
#include "player/localisation/Translate.h"

namespace Veskar::Mirel::Game {

void GearItemDisplay::Initialise(const GearPiece& piece, const GearQualityDisplayData& quality, std::string inputName,
                                 bool canUpgrade, DisplayOnly displayOnlyMode) {
    _backgroundImage->SetSprite(quality.IconBackgroundImage);
    _gearIconImage->SetSprite(piece.Data->GearIcon);
    _gearLevelText->SetText(Format(Translate("Lvl. {0}"), piece.State->Level));
    if (displayOnlyMode == DisplayOnly::Yes) return;

    _fiButton->InputName = std::move(inputName);
    _newBadgeObject->SetActive(!piece.State->HasSeenDisplay);
    _canUpgradeObject->SetActive(canUpgrade);
}

void GearItemDisplay::Cover(SceneObject& cover, bool isCovered) {
    _fiButton->SetLocalState(InteractiveOrGrey(!isCovered));
    cover.SetActive(isCovered);
}

}  // namespace Veskar::Mirel::Game
