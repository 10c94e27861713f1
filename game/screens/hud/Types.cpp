#include "game/screens/hud/Types.h"

#include "engine/assets/Template.h"
#include "engine/reflect/TypeRegistry.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/combat/hero/ExperienceFormulaData.h"
#include "game/combat/hero/Player.h"
#include "game/screens/hud/FMGame.h"
#include "game/screens/hud/HeroFeedback.h"
#include "game/screens/hud/HudDisplays.h"
#include "game/screens/hud/ObjectiveMessageDisplay.h"
#include "player/animation/AnimationFSMMono.h"
#include "player/audio/AudioData.h"
#include "player/joystick/InputVariable.h"

namespace Veskar::Mirel::Game {

void RegisterHudTypes(TypeRegistry& types) {
    types.Add<FMGame>().Needs({"ToastDisplay", "CommanderWithAdvantageToastDisplay", "Toasts", "FullScreenWarning",
                               "CurrencyRewardArenaDisplay", "Timer", "SquadCounter", "GameUI", "ObjectiveUI"});
    types.Add<HurtEdge>().Needs({"Health", "Edge"});
    types.Add<LevelUpFanfare>().Needs({"PlayerLevel", "Players", "Ring", "Sound", "Badge"});
    types.Add<ObjectiveMessageDisplay>();
    types.Add<SteeringHint>().Needs({"InputVariable", "Group"});
    types.Add<TimerDisplay>().Needs({"TimerVariable", "TimerText", "GoalText"});
    types.Add<XPDisplay>().Needs(
        {"ExperienceVariable", "FormulaData", "PlayerLevel", "ExperienceFillImage", "LevelText"});
}

}  // namespace Veskar::Mirel::Game
