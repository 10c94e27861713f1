#include "game/screens/gear/GearMergeTargetDisplay.h"

#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/economy/gear/GearService.h"
#include "game/screens/gear/GearItemEffectDisplay.h"
#include "game/screens/widgets/GearItemDisplay.h"
#include "player/localisation/Translate.h"

namespace Veskar::Mirel::Game {

void GearMergeTargetDisplay::Initialise(const GearService& gearService) {
    _gearGlobalData = &gearService.GetGearGlobalData();
}

void GearMergeTargetDisplay::SetMergeTargetItem(const GearPiece& gearPiece) {
    GearPieceData& data = *gearPiece.Data;
    const GearQualityType current = gearPiece.State->Quality;
    const std::size_t nextIndex = static_cast<std::size_t>(current) + 1;
    const auto next = static_cast<GearQualityType>(nextIndex);
    const GearQualityDisplayData& nextLook = *_gearGlobalData->GetQualityDisplayData(next);

    _currentMaxLevelText->SetText(std::to_string(_gearGlobalData->GetQualityMaxLevel(current)));
    _nextMaxLevelText->SetText(std::to_string(_gearGlobalData->GetQualityMaxLevel(next)));
    _currentStatValueText->SetText(std::to_string(data.GetQualityBaseStatValue(current)));
    _nextStatValueText->SetText(std::to_string(data.GetQualityBaseStatValue(next)));
    _nextItemEffectDisplay->Initialise(data.GearQualitySettings.at(nextIndex).EffectDescription, nextLook, true);

    _gearItemBackground->SetSprite(nextLook.PopupBackgroundImage);
    _gearItemNameText->SetText(Translate(data.GearName));
    _gearItemDisplay->Initialise(GearPiece::Create(data, next, gearPiece.State->Level), nextLook, "", false,
                                 DisplayOnly::Yes);
}

}  // namespace Veskar::Mirel::Game
