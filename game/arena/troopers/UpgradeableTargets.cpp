/*
 * Lets upgrade code read a hero's or a trooper's figures without knowing which it has. Each getter
 * forwards to the record behind the target and gives null or an empty string when there is none.
 */
#include "game/arena/troopers/UpgradeableTargets.h"

#include "game/arena/troopers/TrooperData.h"
#include "game/combat/hero/PlayerData.h"

namespace Veskar::Mirel::Game::Squads {

const Stats::CoreStat* PlayerDataUpgradeableTarget::GetBaseDamage() const {
    // Points into the record itself, so it is valid only as long as the record is.
    return PlayerData ? &PlayerData->BaseDamage : nullptr;
}

const Stat* PlayerDataUpgradeableTarget::GetMaxHealth() const {
    return PlayerData ? &PlayerData->MaxHealth : nullptr;
}

std::string TrooperDataUpgradeableTarget::GetDisplayName() const {
    // Returned by value, so the caller's text does not depend on the record.
    return TrooperData ? TrooperData->DisplayName : "";
}

std::string TrooperDataUpgradeableTarget::GetDescription() const {
    return TrooperData ? TrooperData->Description : "";
}

Sprite* TrooperDataUpgradeableTarget::GetDisplayIcon() const {
    return TrooperData ? TrooperData->DisplayIcon : nullptr;
}

const Stats::CoreStat* TrooperDataUpgradeableTarget::GetBaseDamage() const {
    return TrooperData ? &TrooperData->Damage : nullptr;
}

const Stat* TrooperDataUpgradeableTarget::GetMaxHealth() const {
    return TrooperData ? &TrooperData->MaxHealth : nullptr;
}

}  // namespace Veskar::Mirel::Game::Squads
