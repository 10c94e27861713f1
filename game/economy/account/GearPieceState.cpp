#include "game/economy/account/GearPieceState.h"

#include "engine/reflect/TypeOf.h"

namespace Veskar::Mirel::Game {

void GearPieceState::Describe(RulesOf<GearPieceState>& rules) {
    rules.Member(&GearPieceState::GearId).Named("gear_id");
    rules.Member(&GearPieceState::Quality).Named("quality");
    rules.Member(&GearPieceState::Level).Named("level");
    rules.Member(&GearPieceState::DisableMerge).Named("disable_merge");
    rules.Member(&GearPieceState::IsEquipped).Named("equipped");
    rules.Member(&GearPieceState::HasSeenDisplay).Named("displayed");
}

}  // namespace Veskar::Mirel::Game
