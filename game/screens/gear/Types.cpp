#include "game/screens/gear/Types.h"

#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/assets/Template.h"
#include "engine/reflect/TypeRegistry.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/Picture.h"
#include "framework/flow/views/FIButton.h"
#include "game/screens/gear/FMGearItemPopup.h"
#include "game/screens/gear/FMGearScreen.h"
#include "game/screens/gear/FMMergeScreen.h"
#include "game/screens/gear/GearItemEffectDisplay.h"
#include "game/screens/gear/GearMergeTargetDisplay.h"
#include "game/screens/gear/GearSlotDisplays.h"
#include "game/screens/gear/PlayerGearScreenWeaponDisplay.h"
#include "game/screens/widgets/GearInventoryDisplay.h"
#include "game/screens/widgets/PayoutItemViews.h"

namespace Veskar::Mirel::Game {

void RegisterGearScreensTypes(TypeRegistry& types) {
    types.Add<FMGearItemPopup>().Needs({"QualityNameText",
                                        "GearItemNameText",
                                        "GearItemDescriptionText",
                                        "GearItemLevelText",
                                        "CurrentStatValueText",
                                        "StatIcon",
                                        "BannerBackgroundImage",
                                        "PopupBackgroundImage",
                                        "GearIconBackgroundImage",
                                        "GearIconImage",
                                        "TileAnimation",
                                        "GearItemEffectDisplays",
                                        "UpgradeCostsHolder",
                                        "CurrencyRequirementImage",
                                        "CurrencyRequirementText",
                                        "GearBlueprintRequirementText",
                                        "BlueprintItemViewDisplay",
                                        "EquipButton",
                                        "UnequipButton",
                                        "UpgradeButton",
                                        "MaxUpgradeButton",
                                        "MaxUpgradePriceText",
                                        "EnabledMergeButton",
                                        "DisabledMergeButton"});
    types.Add<FMGearScreen>().Needs(
        {"GearEquipmentSlotDisplays", "GearInventoryDisplay", "AttackStatText", "HealthStatText"});
    types.Add<FMMergeScreen>().Needs({"GearMergeSlotDisplays", "GearInventoryDisplay", "EmptyNote", "MergeSelection",
                                      "MergeAll", "MergeTargetItemDisplay", "GateAnimator", "LoadOutAnimator",
                                      "EquippedAnimator"});
    types.Add<GearEquipmentSlotDisplay>().Needs({"GearItemDisplay"});
    types.Add<GearItemEffectDisplay>().Needs({"EffectLockedImage", "EffectUnLockedImage", "EffectText"});
    types.Add<GearMergeSlotDisplay>().Needs({"GearItemDisplay"});
    types.Add<GearMergeTargetDisplay>().Needs({"GearItemDisplay", "GearItemNameText", "GearItemBackground",
                                               "CurrentStatValueText", "CurrentMaxLevelText", "NextStatValueText",
                                               "NextMaxLevelText", "NextItemEffectDisplay"});
    types.Add<PlayerGearScreenWeaponDisplay>().Needs({"WeaponHolder", "DefaultWeapon"});
}

}  // namespace Veskar::Mirel::Game
