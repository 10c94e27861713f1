/*
 * Writes a member's pictures, name, level and strength into the widgets of a row or popup.
 * Everything comes from the data and its upgrade target; `level` affects only the number beside
 * the name.
 */
#include "game/screens/squad/SquadMemberSummary.h"

#include "engine/base/Format.h"
#include "engine/base/Maths.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/arena/troopers/SquadUpgradeData.h"
#include "game/common/utils/TextFormats.h"
#include "player/localisation/Translate.h"

namespace Veskar::Mirel::Game::Squads {

void SquadMemberSummary::Show(const SquadMemberUpgradeData& data, int level) const {
    const IUpgradeableTarget& target = *data.UpgradeTarget;
    PortraitImage->SetSprite(target.GetDisplayIcon());
    PortraitBackgroundImage->SetSprite(data.PortraitBackgroundSprite);
    TokenIcon->SetSprite(data.SquadCurrencyToken ? data.SquadCurrencyToken->Icon : nullptr);
    // The pattern is translated before its places are filled, so a language can reorder them. With
    // no levels bought the player reads "LVL 1".
    NameText->SetText(Format(Translate("{0} <color={1}>LVL {2}</color>"), Translate(data.DisplayName),
                             Mirel::Utils::ColorUtils::ToRGBHexString(data.LevelTextColor), level + 1));

    // Either stat may be missing and then reads 0. Damage is initialised before its value is
    // taken.
    const Stats::CoreStat* damage = target.GetBaseDamage();
    const Stat* health = target.GetMaxHealth();
    if (damage) damage->Initialise();
    DamageText->SetText(std::to_string(damage ? RoundToInt(damage->GetValue()) : 0));
    HealthText->SetText(std::to_string(health ? RoundToInt(health->GetValue()) : 0));
}

}  // namespace Veskar::Mirel::Game::Squads
