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

void RegisterSquadScreenTypes(TypeRegistry& types) {
    types.Add<Squads::FMSquadMemberPopup>().Needs({"SquadMemberPopupDisplay", "SquadUpgradeTrackDisplay"});
    types.Add<Squads::FMSquadUpgradeScreen>().Needs({"SquadMembersDisplay"});
    types.Add<Squads::SquadMemberPopupDisplay>().Needs({"DescriptionText", "DescriptionButton", "AdvantagesPanel"});
    types.Add<Squads::SquadMemberSummary>().Needs(
        {"PortraitImage", "PortraitBackgroundImage", "NameText", "DamageText", "HealthText", "TokenIcon"});
    types.Add<Squads::SquadMembersDisplay>().Needs({"EntryTemplate", "EntriesParent", "LeaderEntry"});
    types.Add<Squads::SquadTopic>().Needs({"Button"});
    types.Add<Squads::SquadUpgradeAbilityDisplay>().Needs({"Button", "Image"});
    types.Add<Squads::SquadUpgradeAdvantageDisplay>().Needs({"Button", "AdvantageIcon", "BaseIcon"});
    types.Add<Squads::SquadUpgradeConditionDisplay>().Needs({"LockedConditionText", "Lock", "Tick"});
    types.Add<Squads::SquadUpgradeEntry>().Needs({"TokenRequirementText", "TokenProgressBar", "NextLevelIcon",
                                                  "NextLevelText", "RewardIcon", "RewardAmountText", "RewardParent",
                                                  "UpgradeButtonText", "UpgradeButton", "LockedOverlay",
                                                  "LockedConditionText", "Details", "UpgradeAnimation"});
    types.Add<Squads::SquadUpgradeLevelDisplay>().Needs({"LevelImage", "LevelText", "ActiveTrack", "InactiveTrack"});
    types.Add<Squads::SquadUpgradeTrackDisplay>().Needs(
        {"LevelTemplate", "ConditionDisplay", "ScrollView", "LevelsParent"});
}

}  // namespace Veskar::Mirel::Game
