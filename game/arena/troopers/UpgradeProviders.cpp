/*
 * Produces the display text of upgrades: a stat upgrade builds it from its modifiers, while
 * ability and weapon upgrades translate their authored text.
 */
#include "game/arena/troopers/UpgradeProviders.h"

#include "player/localisation/Translate.h"

namespace Veskar::Mirel::Game::Squads {

std::string StatUpgradeProvider::GetDisplayText() const {
    return Stats::StatExtensions::ToDisplayString(Modifiers);
}

std::string AbilityUpgradeProvider::GetDisplayText() const {
    return Translate(DisplayText);
}

std::string WeaponUpgradeProvider::GetDisplayText() const {
    return Translate(DisplayText);
}

}  // namespace Veskar::Mirel::Game::Squads
