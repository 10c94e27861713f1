#pragma once

// The root of the arena's scene. On its first frame it builds all that one run needs, from `GameTransitionData` and the
// objects of the scene. Then it waits for the pools, lifts the screen that covered the load, shows the entrance popup
// and the entry ceremony where the arena has them, starts the timeline and pushes `FSGame`. What it puts into the
// application's registry leaves with it.

#include <memory>

#include "framework/flow/mono/SceneMono.h"
#include "game/common/view/ViewBoundsController.h"
#include "game/progress/run/GameTransitionData.h"

namespace Orvane {
class Rectangle;
}
namespace Veskar::Core::Template::Joystick {
class InputHandler;
}
namespace Veskar::Framework::Animation {
class AnimationFSMMono;
}
namespace Veskar::Framework::Audio {
class AudioData;
}
namespace Veskar::Mirel::Services::Config {
struct GlobalPoolBehaviourConfig;
}
namespace Veskar::Mirel::Game::UI::Data {
struct DamageIndicatorData;
struct PriorityPopupOrderData;
}  // namespace Veskar::Mirel::Game::UI::Data
namespace Veskar::Mirel::Game::GameplaySequencing {
class GameplaySequencer;
struct GameplaySequenceItem;
}  // namespace Veskar::Mirel::Game::GameplaySequencing

namespace Veskar::Mirel::Game {

struct GameSceneServices;
class Player;

class GameSceneMono final : public Framework::Flow::Mono::SceneMono {
public:
    using InputHandler = Core::Template::Joystick::InputHandler;

    GameSceneMono();
    ~GameSceneMono() override;

    Player& GetPlayer() const { return *_player; }
    InputHandler& GetInputHandler() const { return *_inputHandler; }
    GameplaySequencing::GameplaySequencer& GetGameplaySequencer() const { return *_gameplaySequencer; }
    /// From its first frame on.
    const GameSceneServices& ScreenServices() const;

    void OnDestroyed() override;

protected:
    void Kickstart() override;

private:
    struct RunServices;

    GameplaySequencing::ArenaData& Arena() const { return *_gameTransitionData->ArenaData; }
    bool IsFtueArena() const;

    /// Back to the menu if the run cannot begin, which then costs nothing.
    Routine OrRefuse(Routine beginning);
    void SetServices();
    void SetLighting();
    void SetupSquadService();
    void SetSkillSystem();
    void SetScreenServices();
    void ConfigurePoolingService();
    void SetViewBoundsController();
    void SetInitialTelemetry();
    void SetSquadBeaconCriteria();

    Routine Run();
    Routine Begin();
    Routine PlayEntrySequence();
    void SetupGame();
    void ArenaSequenceSpawned(int index, float timerValue, const GameplaySequencing::GameplaySequenceItem* currentItem,
                              const GameplaySequencing::GameplaySequenceItem& nextItem);

    GameTransitionData* _gameTransitionData = nullptr;
    Ref<Player> _player;
    Ref<GameplaySequencing::GameplaySequencer> _gameplaySequencer;
    Ref<ViewBoundsController> _viewBoundsController;
    UI::Data::PriorityPopupOrderData* _priorityPopupOrderData = nullptr;
    Framework::Audio::AudioData* _backgroundMusic = nullptr;
    Ref<Camera> _camera;
    Ref<Rectangle> _indicatorsParent;
    Ref<InputHandler> _inputHandler;
    Mirel::Services::Config::GlobalPoolBehaviourConfig* _globalPoolBehaviourConfig = nullptr;
    UI::Data::DamageIndicatorData* _damageIndicatorData = nullptr;
    Ref<Framework::Animation::AnimationFSMMono> _hudAnimator;

    std::unique_ptr<RunServices> _run;  // null before the first frame

    ORVANE_MEMBERS(GameSceneMono, (SceneMono), _gameTransitionData, _player, _gameplaySequencer, _viewBoundsController,
                   _priorityPopupOrderData, _backgroundMusic, _camera, _indicatorsParent, _inputHandler,
                   _globalPoolBehaviourConfig, _damageIndicatorData, _hudAnimator)
};

}  // namespace Veskar::Mirel::Game
