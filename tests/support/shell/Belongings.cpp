/*
 * Writes the lasting state of an account as lines of text, so that two states can be compared as
 * plain lists. Arena and rating come first, then currencies, gear, squad members and features,
 * each read from its own part of the account.
 */
#include "tests/support/shell/Belongings.h"

#include "engine/assets/Require.h"
#include "engine/base/Format.h"
#include "game/economy/account/ArenaAccountProgression.h"
#include "game/economy/account/GearAccountInventory.h"
#include "game/economy/account/RateAppAccountState.h"
#include "game/economy/account/SquadUpgradeState.h"
#include "game/economy/account/UnlockedFeaturesState.h"
#include "game/progress/upgrades/SquadUpgradeService.h"

namespace Veskar::Mirel::Game {

std::vector<std::string> BelongingsOf(GameAccount& account) {
    std::vector<std::string> lines{Format("arena {0}", account.ArenaAccountProgression.GetMaxUnlockedArena()),
                                   Format("rated {0}", account.RateAppAccountState.PopupShownCounter())};
    // Going through the enum gives a line even to a currency of which nothing is held, so the
    // number of lines stays the same.
    for (const CurrencyType currency : EnumValues<CurrencyType>()) {
        if (currency != CurrencyType::Energy)
            lines.push_back(Format("{0} {1}", currency, account.Inventory.GetQuantity(currency)));
    }
    // The marks bring their own leading blank, as the format has none before them: a piece with
    // both ends in " worn kept", one with neither ends at its level.
    for (const auto& piece : account.GearAccountInventory.LoadAccountGear())
        lines.push_back(Format("{0} {1} {2}{3}{4}", piece->GearId, piece->Quality, piece->Level,
                               piece->IsEquipped ? " worn" : "", piece->DisableMerge ? " kept" : ""));
    // The members come from the global data and not from the account, so one without a stored
    // level is listed too, with the default.
    for (const auto* member :
         Assets::Require<SquadUpgradeGlobalData>(SquadUpgradeGlobalData::ResourcePath).SquadMemberUpgrades)
        lines.push_back(Format("{0} level {1}", member->SquadId,
                               account.SquadUpgradeState.GetSquadIdLevelOrDefault(member->SquadId)));
    for (const FeatureType feature : EnumValues<FeatureType>())
        lines.push_back(Format("{0} {1}", feature, account.UnlockedFeaturesState.GetFeatureState(feature)));
    return lines;
}

}  // namespace Veskar::Mirel::Game
