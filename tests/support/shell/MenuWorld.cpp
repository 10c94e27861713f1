/*
 * Brings a launched game into its main menu with an account that a test has prepared.
 * PastTheFirstArena adjusts the settings before the launch, and StartIntoTheMenu takes over
 * afterwards, from the loading screen on. MenuWorld joins the two, and DebugMenuWorld uses them
 * apart.
 */
#include "tests/support/shell/MenuWorld.h"

#include "engine/audio/AudioSource.h"
#include "engine/audio/SoundClip.h"
#include "framework/flow/FlowMessages.h"
#include "framework/flow/FlowStack.h"
#include "framework/flow/mono/SceneMono.h"
#include "game/economy/account/ArenaAccountProgression.h"
#include "game/economy/account/UnlockedFeaturesState.h"
#include "game/shell/StartupSettings.h"

namespace Veskar::Mirel::Game {

using Framework::Flow::Mono::SceneMono;

LaunchSettings PastTheFirstArena(LaunchSettings settings) {
    settings.HasMenu = true;
    settings.Arena = "Data/Arena/SeaFloor";
    return settings;
}

void StartIntoTheMenu(Launch& game, const std::function<void(GameAccount&)>& prepare) {
    EXPECT_TRUE(game.Reaches("FSLoadingScreen"));
    // The chosen arena has served its purpose once the loading screen is reached.
    Global<StartupSettings>().ArenaPath.clear();

    using enum FeatureType;
    game.Account().ArenaAccountProgression.CompleteArena(GameTransitionData::FirstArenaIndex);
    for (const FeatureType feature : {Gear, Merge, Shop, Joystick, Xp, SquadBeacon, SquadMeta})
        game.Account().UnlockedFeaturesState.SetFeatureState(feature, FeatureStatusType::Seen);
    // Comes after the defaults, so a test can still overrule them, for instance the state of a
    // feature.
    if (prepare) prepare(game.Account());

    // Unlike PlaysUntil this answers nothing, so whatever the menu opens with is still there for
    // the test.
    EXPECT_TRUE(game.RunUntil([&] { return Scenes::ActiveName() == MainSceneName && !game.TopState().empty(); }, 30));
}

MenuWorld::MenuWorld(const Phone& phone, const std::function<void(GameAccount&)>& prepare, LaunchSettings settings)
    : Launch(phone, PastTheFirstArena(std::move(settings))) {
    StartIntoTheMenu(*this, prepare);
}

void MenuWorld::Send(const std::string& message) {
    // The message goes to the top state, whichever that is, so a state has to be on the stack.
    SceneMono::Instance()->Stack().Top()->ReceiveMessage(std::make_shared<Framework::Flow::StringFlowMessage>(message));
}

std::vector<std::string> Heard(std::string_view ending) {
    std::vector<std::string> clips;
    for (const AudioSource* source : Scenes::FindComponents<AudioSource>()) {
        // Goes by source, so a clip that two sources play is listed twice.
        if (source->IsPlaying() && source->Clip()->Name().ends_with(ending)) clips.push_back(source->Clip()->Name());
    }
    return clips;
}

}  // namespace Veskar::Mirel::Game
