#include "game/screens/squad/Types.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/reflect/TypeRegistry.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "framework/flow/views/FIButton.h"
#include "game/screens/squad/SquadMemberPopup.h"
#include "game/screens/squad/SquadMemberPopupDisplay.h"
#include "game/screens/squad/SquadMembersDisplay.h"
#include "game/screens/squad/SquadUpgradeScreen.h"
#include "game/screens/squad/SquadUpgradeTrackDisplay.h"

namespace Veskar::Mirel::Game {

using namespace Squads;

void RegisterSquadScreenTypes(TypeRegistry& types) {
    types.Add<FMSquadMemberPopup>().Needs({"SquadMemberPopupDisplay", "SquadUpgradeTrackDisplay"});
    types.Add<FMSquadUpgradeScreen>().Needs({"SquadMembersDisplay"});
    types.Add<SquadMemberPopupDisplay>().Needs({"DescriptionText", "DescriptionButton", "AdvantagesPanel"});
    types.Add<SquadMemberSummary>().Needs(
        {"PortraitImage", "PortraitBackgroundImage", "NameText", "DamageText", "HealthText", "TokenIcon"});
    types.Add<SquadMembersDisplay>().Needs({"EntryTemplate", "EntriesParent", "LeaderEntry"});
    types.Add<SquadTopic>().Needs({"Button"});
    types.Add<SquadUpgradeAbilityDisplay>().Needs({"Button", "Image"});
    types.Add<SquadUpgradeAdvantageDisplay>().Needs({"Button", "AdvantageIcon", "BaseIcon"});
    types.Add<SquadUpgradeConditionDisplay>().Needs({"LockedConditionText", "Lock", "Tick"});
    types.Add<SquadUpgradeEntry>().Needs({"TokenRequirementText", "TokenProgressBar", "NextLevelIcon", "NextLevelText",
                                          "RewardIcon", "RewardAmountText", "RewardParent", "UpgradeButtonText",
                                          "UpgradeButton", "LockedOverlay", "LockedConditionText", "Details",
                                          "UpgradeAnimation"});
    types.Add<SquadUpgradeLevelDisplay>().Needs({"LevelImage", "LevelText", "ActiveTrack", "InactiveTrack"});
    types.Add<SquadUpgradeTrackDisplay>().Needs({"LevelTemplate", "ConditionDisplay", "ScrollView", "LevelsParent"});
}

}  // namespace Veskar::Mirel::Game
