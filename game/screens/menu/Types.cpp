#include "game/screens/menu/Types.h"

#include "engine/animation/Animator.h"
#include "engine/reflect/TypeRegistry.h"
#include "engine/ui/Picture.h"
#include "framework/flow/views/FIButton.h"
#include "game/screens/menu/ComingSoonPopup.h"
#include "game/screens/menu/FMMainMenu.h"
#include "game/screens/menu/MainSceneCameraController.h"
#include "game/screens/widgets/CurrencyDisplays.h"
#include "player/animation/AnimationFSMMono.h"
#include "player/localisation/LocalisedLabels.h"

namespace Veskar::Mirel::Game {

void RegisterMenuTypes(TypeRegistry& types) {
    types.Add<ArenaSelectionDisplay>().Needs({"NextArenaButton", "PreviousArenaButton", "BannerImage", "BadgeImage",
                                              "FollowingBannerImage", "FollowingBadgeImage", "DisplayNameText",
                                              "AimText", "IsNewDisplay", "AnimationFsm", "PlayButton",
                                              "ComingSoonButton"});
    types.Add<FMComingSoonPopup>();
    types.Add<FMMainMenu>().Needs({"ArenaSelectionDisplay", "CurrencyAmountDisplay"});
    types.Add<MainSceneCameraController>().Needs(
        {"3dEnvironmentAnimator", "HatchAnimator", "CharacterAnimator", "LightsAnimator"});
    types.Add<TabBadges>().Needs({"NewGearBadge", "NewShopItemBadge"});
}

}  // namespace Veskar::Mirel::Game
