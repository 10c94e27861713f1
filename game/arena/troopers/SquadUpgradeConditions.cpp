/*
 * Words the conditions for the player and tests the one on a member's level.
 */
#include "game/arena/troopers/SquadUpgradeConditions.h"

#include "engine/base/Format.h"
#include "game/arena/troopers/SquadUpgradeData.h"
#include "game/common/utils/TextFormats.h"
#include "player/localisation/Translate.h"

namespace Veskar::Mirel::Game::Squads {

std::string RequiredArenaIndexCondition::GetConditionText() const {
    // The index counts from 0: index 2 reads as arena 3.
    return Format(Translate("Unlock Arena #{0}"), RequiredArenaIndex + 1);
}

std::string SquadMemberLevelCondition::GetConditionText() const {
    if (!SquadMember) return {};
    return Format(Translate("Requires {0} <color={1}>LVL {2}</color>"), Translate(SquadMember->DisplayName),
                  Mirel::Utils::ColorUtils::ToRGBHexString(SquadMember->LevelTextColor), RequiredLevel + 1);
}

bool SquadMemberLevelCondition::IsConditionMet(std::string_view squadId, int squadLevel) const {
    // A condition without a member is never met. Both levels count purchases, so a `RequiredLevel`
    // of 4 is met at 4, though the text says 5.
    return SquadMember && SquadMember->SquadId == squadId && squadLevel >= RequiredLevel;
}

}  // namespace Veskar::Mirel::Game::Squads
