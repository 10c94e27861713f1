/*
 * Checks skill assets and words what their next star brings. Star texts go through `UpgradeAt`,
 * and an index without an upgrade ends as an empty text. Texts for unlocking come from the
 * language tables instead.
 */
#include "game/arena/skills/SkillData.h"

#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "engine/reflect/TypeRules.h"
#include "game/combat/pickups/DropFactory.h"
#include "player/localisation/Translate.h"

namespace Veskar::Mirel::Game {
namespace {

std::string LinesOf(const StarUpgrade* upgrade) {
    return upgrade ? Stats::StatExtensions::ToDisplayString(upgrade->Modifiers) : std::string();
}

}  // namespace

void SkillData::Describe(RulesOf<SkillData>& rules) {
    rules.Member(&SkillData::Name).Required();
    rules.Member(&SkillData::SkillIcon).Required();
}

const StarUpgrade* SkillData::UpgradeAt(int index) const {
    return index >= 0 && index < std::ssize(StarUpgrades) ? &StarUpgrades[index] : nullptr;
}

std::string PassiveSkillData::GetDescription(int level) const {
    return LinesOf(UpgradeAt(level));
}

// The first star gives the weapon and uses no upgrade, so level 1 reads upgrade 0. Level 0 asks
// for index -1 and gets an empty text.
std::string WeaponSkillData::GetDescription(int level) const {
    return LinesOf(UpgradeAt(level - 1));
}

std::string ActiveSkillData::GetDescription(int level) const {
    return level == 0 ? Translate(UnlockText) : WeaponSkillData::GetDescription(level);
}

std::string EvolutionSkillData::GetDescription(int) const {
    return Translate(UnlockText);
}

std::string LootSkillData::GetDescription(int) const {
    return Translate(UnlockText);
}

void LootSkillData::OnLoaded() {
    SkillData::OnLoaded();
    // An unset reference passes; only a set one that skills cannot give stops the load.
    if (LootCollectedData && !Drops::Builder::DropFactory::MayComeFromSkills(*LootCollectedData))
        throw Error(Format("No skill can give \"{0}\"", LootCollectedData->Name()));
}

}  // namespace Veskar::Mirel::Game
