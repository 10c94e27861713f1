#pragma once

// The widgets of the popup that shows one piece of gear, and the view that fills them.

#include <vector>

#include "game/economy/gear/GearService.h"
#include "player/ui/FMBaseUI.h"

namespace Orvane {
class ClipPlayer;
class Label;
class OneOf;
class Picture;
}  // namespace Orvane
namespace Veskar::Framework::Flow {
class FIButton;
}

namespace Veskar::Mirel::Game::Shop {
class BlueprintItemView;
}

namespace Veskar::Mirel::Game {

class GearItemEffectDisplay;
struct GearGlobalData;

class FMGearItemPopup final : public Framework::Flow::FMBaseUI {
public:
    using FIButton = Framework::Flow::FIButton;

    Ref<Label> QualityNameText;
    Ref<Label> GearItemNameText;
    Ref<Label> GearItemDescriptionText;
    Ref<Label> GearItemLevelText;
    Ref<Label> CurrentStatValueText;
    Ref<OneOf> StatIcon;  ///< has a child for each `GearModifierType`
    Ref<Picture> BannerBackgroundImage;
    Ref<Picture> PopupBackgroundImage;
    Ref<Picture> GearIconBackgroundImage;
    Ref<Picture> GearIconImage;
    Ref<ClipPlayer> TileAnimation;                                   ///< has the clips "NewLevel" and "Wear"
    std::vector<Ref<GearItemEffectDisplay>> GearItemEffectDisplays;  ///< one for each quality

    // Of the next level.
    Ref<SceneObject> UpgradeCostsHolder;
    Ref<Picture> CurrencyRequirementImage;
    Ref<Label> CurrencyRequirementText;
    Ref<Label> GearBlueprintRequirementText;
    Ref<Shop::BlueprintItemView> BlueprintItemViewDisplay;

    Ref<FIButton> EquipButton;
    Ref<FIButton> UnequipButton;
    Ref<FIButton> UpgradeButton;
    Ref<FIButton> MaxUpgradeButton;
    Ref<Label> MaxUpgradePriceText;
    Ref<FIButton> EnabledMergeButton;  ///< shown while merging is allowed, so it is the one that forbids it
    Ref<FIButton> DisabledMergeButton;

    std::shared_ptr<Framework::Flow::IFlowView> GetFlowView() override;

    ORVANE_MEMBERS(FMGearItemPopup, (FMBaseUI), QualityNameText, GearItemNameText, GearItemDescriptionText,
                   GearItemLevelText, CurrentStatValueText, StatIcon, BannerBackgroundImage, PopupBackgroundImage,
                   GearIconBackgroundImage, GearIconImage, TileAnimation, GearItemEffectDisplays, UpgradeCostsHolder,
                   CurrencyRequirementImage, CurrencyRequirementText, GearBlueprintRequirementText,
                   BlueprintItemViewDisplay, EquipButton, UnequipButton, UpgradeButton, MaxUpgradeButton,
                   MaxUpgradePriceText, EnabledMergeButton, DisabledMergeButton)
};

class FVGearItemPopup final : public Framework::Flow::FVBaseUI {
public:
    explicit FVGearItemPopup(FMGearItemPopup& popup) : FVBaseUI(popup), _fmGearItemPopup(popup) {}

    /// Shows the piece. Data and inventory last as long as the popup is open.
    void Setup(GearPiece piece, const GearGlobalData& gearGlobalData, const CurrencyInventory& currencyInventory);
    void Refresh();

    void SetUpgradeButtonStatus(bool isInteractable);
    void SetMaxLevelButtonStatus(bool isInteractable);
    /// What that button takes.
    void SetMaxLevelPrice(const GearService::Price& price);
    // These two hide the button that does not apply.
    void SetUnEquipButtonStatus(bool isInteractable);
    void SetEquipButtonStatus(bool isInteractable);
    void SetMergeButtonStatus(bool isMergeDisabled);

    void PlayNewLevelAnimation();
    void PlayWearAnimation();

    /// "ATK  +46" or "HP  +120", in the player's language.
    static std::string ModifierTypeString(GearModifierType modifierType, float value);

private:
    void ShowQuality();
    void ShowCosts(int maxLevel);
    void ShowEffects();

    Ref<FMGearItemPopup> _fmGearItemPopup;
    GearPiece _piece;
    const GearGlobalData* _gearGlobalData = nullptr;
    const CurrencyInventory* _currencyInventory = nullptr;
};

}  // namespace Veskar::Mirel::Game
