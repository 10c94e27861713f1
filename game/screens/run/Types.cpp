/*
 * Makes the types behind the run's screens known to the type registry and names the members that
 * each of them needs. The members are given as strings, so the compiler does not notice when one
 * is renamed: the names here have to be kept in step with the classes by hand.
 */
#include "game/screens/run/Types.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/assets/Template.h"
#include "engine/reflect/TypeRegistry.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Label.h"
#include "framework/flow/views/FIButton.h"
#include "game/screens/choices/SkillDisplays.h"
#include "game/screens/choices/SquadLoadoutDisplay.h"
#include "game/screens/run/ArenaEntrancePopup.h"
#include "game/screens/run/ArenaOutro.h"
#include "game/screens/run/ConfirmationPopup.h"
#include "game/screens/run/EndScreens.h"
#include "game/screens/run/EndToast.h"
#include "game/screens/run/PausePopup.h"
#include "game/screens/run/PauseSettingsPopup.h"
#include "game/screens/run/PlayOnPopup.h"
#include "game/screens/run/TransitionScreen.h"
#include "game/screens/widgets/ArenaRewardsDisplay.h"
#include "player/animation/AnimationFSMMono.h"

namespace Veskar::Mirel::Game {

void RegisterRunScreensTypes(TypeRegistry& types) {
    types.Add<FMEndToast>().Needs({"InfoText"});
    types.Add<ConfirmationPopupData>();
    types.Add<FMArenaEntrancePopup>().Needs(
        {"EnterButton", "EnterButtonTextObject", "EnterButtonText", "CommanderText"});
    // The operation's name is a string of its own, so renaming the method does not change it.
    types.Add<FMArenaOutro>()
        .Needs({"CommanderNotification", "Animation"})
        .Operation("OutroComplete", &FMArenaOutro::OutroComplete);
    types.Add<FMConfirmationPopup>().Needs({"ConfirmationText", "AcceptText", "DecilineText"});
    types.Add<FMLoseScreen>().Needs({"ArenaRewardsDisplay", "TotalArenaTimeText"});
    // `PassiveSkillBackground` is not among the needs. The popup only passes it on as a pointer,
    // which is null for the active row in any case.
    types.Add<FMPausePopup>().Needs({"ActiveSkillDisplayPreset", "EvolutionSkillDisplayPreset",
                                     "ActiveSkillParentTransform", "EvolutionSkillParentTransform", "MenuButton",
                                     "ConfirmationPopupData", "SquadLoadoutDisplays"});
    types.Add<FMPauseSettingsPopup>().Needs({"Switches"});
    // All four buttons are needed, since the popup sets both of each pair whenever it opens.
    types.Add<UI::FMPlayOnPopup>().Needs({"AdAvailableButton", "AdUnavailableButton", "CurrencyAvailableButton",
                                          "CurrencyUnavailableButton", "CountdownText", "CurrencyAmountText",
                                          "CurrencyAmountUnavailableText"});
    // Needs nothing, as it declares no members of its own; its pause hold exists only while it
    // runs.
    types.Add<FMTransitionScreen>();
    types.Add<FMWinScreen>().Needs({"ArenaRewardsDisplay"});
}

}  // namespace Veskar::Mirel::Game
