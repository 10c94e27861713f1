#include "game/screens/choices/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "engine/render/Sprite.h"
#include "game/screens/choices/SkillDisplays.h"
#include "game/screens/choices/SquadLoadoutDisplay.h"

namespace Veskar::Mirel::Game {

void RegisterChoicesTypes(TypeRegistry& types) {
    types.Add<SkillLoadoutElement>().Needs({"SkillImage", "FilledSkillImage", "EmptySkillImage", "LockedImage"});
    types.Add<SkillPauseDisplay>().Needs({"LoadoutElement", "SkillTierDisplay", "SkillTiers", "EvolutionTier"});
    types.Add<SkillTierDisplay>().Needs({"AvailableImage", "UnlockedImage", "BackgroundImage"});
    types.Add<SquadLoadoutDisplay>().Needs({"Icon", "Backdrop"});
}

}  // namespace Veskar::Mirel::Game
