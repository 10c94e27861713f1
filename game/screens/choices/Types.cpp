/*
 * Registers the components of the choice screens with the type registry, and names for most of
 * them the members they need. The small displays come first, then the cards and rows, then the
 * popups that use them. The names are plain strings, which the compiler does not check against the
 * classes.
 */
#include "game/screens/choices/Types.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/reflect/TypeRegistry.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "framework/flow/views/FIButton.h"
#include "game/screens/choices/FMSkillLotteryPopup.h"
#include "game/screens/choices/FMSkillUpgradePopup.h"
#include "game/screens/choices/FMSquadSelectPopup.h"
#include "game/screens/choices/SkillDisplays.h"
#include "game/screens/choices/SquadLoadoutDisplay.h"

namespace Veskar::Mirel::Game {

void RegisterChoicesTypes(TypeRegistry& types) {
    // Each name is that of a reflected member without its underscore, so renaming a member means
    // changing it here too.
    types.Add<SkillLoadoutElement>().Needs({"SkillImage", "FilledSkillImage", "EmptySkillImage", "LockedImage"});
    types.Add<SkillPauseDisplay>().Needs({"LoadoutElement", "SkillTierDisplay", "SkillTiers", "EvolutionTier"});
    types.Add<SkillTierDisplay>().Needs({"AvailableImage", "UnlockedImage", "BackgroundImage"});
    types.Add<SquadLoadoutDisplay>().Needs({"Icon", "Backdrop"});

    // OfferCards reflects no members, so it has none to name.
    types.Add<OfferCards>();
    // NewDisplay is left out because a card may lack it, and Setup tests it for null. The first
    // four names belong to the base class, OfferButtonDisplay.
    types.Add<SkillButtonDisplay>().Needs(
        {"Name", "Description", "Icon", "DefaultButton", "SkillTierDisplay", "EvolutionIcon", "EvolutionDisplay"});
    types.Add<SkillLotteryRowDisplay>().Needs({"SkillImages", "Animation", "CanvasGroup"});
    types.Add<SkillRefreshDisplay>().Needs({"ButtonText", "RemainingText"});
    types.Add<SquadButtonDisplay>().Needs({"Name", "Description", "Icon", "DefaultButton"});

    types.Add<FMSkillLotteryPopup>().Needs({"Title", "Currency", "Stage", "SkillAnimRoot", "SkillLotteryRowDisplays",
                                            "SkillAnimDisplays", "SkipLotteryButton", "ResultDisplaysRoot",
                                            "SkillResultDisplays", "ResultAnimator", "ContinueButton"});
    types.Add<FMSkillUpgradePopup>().Needs({"LevelText", "Cards", "ActiveSkillPreset", "PassiveSkillPreset",
                                            "EvolutionSkillPreset", "LootSkillPreset", "ActiveSkillLoadOut",
                                            "PassiveSkillLoadOut", "SkillRefreshDisplay"});
    types.Add<Squads::FMSquadSelectPopup>().Needs({"Cards", "SquadLoadoutDisplays"});
}

}  // namespace Veskar::Mirel::Game
