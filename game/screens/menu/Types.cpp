#include "game/screens/menu/Types.h"

#include "engine/animation/Animator.h"
#include "engine/reflect/TypeRegistry.h"
#include "engine/ui/Picture.h"
#include "engine/ui/controls/Dropdown.h"
#include "engine/ui/controls/TextInput.h"
#include "framework/flow/views/FIButton.h"
#include "game/progress/run/GameTransitionData.h"
#include "game/screens/menu/ComingSoonPopup.h"
#include "game/screens/menu/EnergyDisplay.h"
#include "game/screens/menu/EnergyPopup.h"
#include "game/screens/menu/FMMainMenu.h"
#include "game/screens/menu/MainMenuDebugPanel.h"
#include "game/screens/menu/MainSceneCameraController.h"
#include "game/screens/menu/TroopersMultiSelectDropdown.h"
#include "game/screens/widgets/CurrencyDisplays.h"
#include "game/screens/widgets/ParticleTargets.h"
#include "player/animation/AnimationFSMMono.h"
#include "player/localisation/LocalisedLabels.h"

namespace Veskar::Mirel::Game {

void RegisterMenuTypes(TypeRegistry& types) {
    types.Add<ArenaSelectionDisplay>().Needs({"NextArenaButton", "PreviousArenaButton", "BannerImage", "BadgeImage",
                                              "FollowingBannerImage", "FollowingBadgeImage", "DisplayNameText",
                                              "AimText", "IsNewDisplay", "AnimationFsm", "PlayButton",
                                              "ComingSoonButton"});
    types.Add<Energy::EnergyDisplayView>().Needs({"AmountText", "TimerRoot", "TimerText", "ParticleTarget"});
    types.Add<Energy::EnergyOfferWithAdWatchView>().Needs({"QuantityText", "BannerResponseRoot",
                                                           "AdWatchesRemainingText", "CooldownTimeRemainingText",
                                                           "AdAvailableButton", "AdUnavailableButton"});
    types.Add<Energy::EnergyOfferWithCurrencyView>().Needs({"QuantityText", "BannerResponseRoot", "ButtonText"});
    types.Add<Energy::FMEnergyPopup>().Needs({"EnergyOfferWithCurrency", "EnergyOfferWithAdWatch"});
    types.Add<FMComingSoonPopup>();
    types.Add<FMMainMenu>().Needs({"ArenaSelectionDisplay", "EntryCostText", "RefusalRoot"});
    types.Add<MainMenuDebugPanel>().Needs({"GameTransitionData", "DebugParent", "ArenaDropDown", "PlayerDropDown",
                                           "WeaponDropDown", "TroopersMultiSelectDropdown", "WaveIndexInput",
                                           "BaseDamageInput"});
    types.Add<MainSceneCameraController>().Needs(
        {"3dEnvironmentAnimator", "HatchAnimator", "CharacterAnimator", "LightsAnimator"});
    types.Add<TabBadges>().Needs({"NewGearBadge", "NewShopItemBadge"});
    types.Add<TroopersMultiSelectDropdown>().Needs(
        {"EntryTemplate", "ScrollContent", "ScrollParent", "Label", "DropListButton"});
}

}  // namespace Veskar::Mirel::Game
